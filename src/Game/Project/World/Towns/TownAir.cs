/*
 * Drives one looping particle system that OnCreated sets up once; OnFrame then keeps it ahead of
 * the main camera and picks its look by how dark it is.
 */
namespace Vorn.Project;

/// <summary>What floats in the air around the child: petals by day, fireflies at night.</summary>
internal sealed class TownAir : Component
{
    private static readonly List<Color> Petals = [Color.Hex(0xffffff), Color.Hex(0xffc8d8), Color.Hex(0xffe9a0)];
    private static readonly List<Color> Fireflies = [Color.Hex(0xfff27a), Color.Hex(0xd8ff8a)];

    private ParticleSystem _air = null!;

    protected override void OnCreated()
    {
        // Five a second that live five to seven seconds make 25 to 35 at once, so MaxCount 34 cuts
        // in only at the fullest.
        _air = Entity.Add<ParticleSystem>();
        (_air.Loops, _air.Duration, _air.Rate, _air.MaxCount, _air.Lifetime) = (true, 10, 5, 34, new(5, 7));
        (_air.Shape, _air.Box, _air.Speed, _air.Spin) = (ParticleShape.Box, new(22, 5, 22), new(-0.25f, 0.05f), new(-120, 120));
        // Fades each one in over the first fifth of its life and out over the last, so that none
        // pops in or out.
        _air.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.2f, Color.White), (0.8f, Color.White), (1, Color.White.WithAlpha(0)));
    }

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        Transform.Position = camera.Transform.Position + camera.Transform.Forward * 16;
        var isNight = Surroundings.Mood.Night > 0.6f;
        (_air.Colors, _air.Picture, _air.Glow) = isNight ? (Fireflies, ParticlePicture.Glow, 1) : (Petals, ParticlePicture.Dot, 0.3f);
        _air.Size = isNight ? new(0.12f, 0.22f) : new(0.05f, 0.09f);
        _air.Force = isNight ? new(0, 0.03f, 0) : new(0.12f, -0.05f, 0.1f);
    }
}
