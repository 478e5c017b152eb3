/*
 * Keeps nine birds around the entity, each with a Flight between 0 on the ground and 1 in the
 * circle. OnStarted must have filled the array before OnFrame runs. Each frame measures how far
 * the child is from the flock's centre, sets until when the birds stay afraid, moves every Flight
 * up or down, and lets Place turn it into a pose and one of three shared meshes.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Pigeons that peck on a square. They fly up before a child who runs at them, circle, and come back.</summary>
internal sealed class TownFlock : Component
{
    private const int Count = 9;
    /// <summary>
    /// Between the two distances a child does not scare sitting birds but keeps frightened ones up.
    /// Without that gap they would waver at a single border.
    /// </summary>
    private const float FrightDistance = 4.5f, PeaceDistance = 9, Reach = 55;

    private readonly Bird[] _birds = new Bird[Count];
    private PawnMotor? _child;
    /// <summary>
    /// The birds are afraid until this time; it starts at 0, so they begin calm.
    /// </summary>
    private double _calmAt;

    private sealed class Bird(MeshRenderer renderer, Vector3 home, float chance)
    {
        public readonly MeshRenderer Renderer = renderer;
        public readonly Vector3 Home = home;

        /// <summary>Between 0 and 1; no two birds do the same.</summary>
        public readonly float Chance = chance;

        /// <summary>0 on the ground, 1 up in the circle.</summary>
        public float Flight;
    }

    protected override void OnStarted()
    {
        var stock = GameLoop.Current.Get<Stock>();
        // Seeded by the place, so a flock looks the same at each visit: x 10.7 and z -3.2 give 10
        // * 31 - 3 = 307.
        var dice = new Random((int)Transform.Position.X * 31 + (int)Transform.Position.Z);
        for (var i = 0; i < Count; i++)
        {
            // 2.4 radians is close to the golden angle; with the root of i below it spreads the
            // birds evenly, without rows. Bird 0 stands 0.5 to 0.8 from the middle, bird 8 about
            // 2.25 to 2.55.
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            var away = 0.5f + 0.62f * MathF.Sqrt(i) + 0.3f * dice.NextSingle();
            var renderer = new Entity("Pigeon", Transform).Add<MeshRenderer>();
            (renderer.Mesh, renderer.Reach) = (stock.Sitting, Reach);
            _birds[i] = new(renderer, new(away * cosine, 0, away * sine), dice.NextSingle());
        }
    }

    protected override void OnFrame()
    {
        // Out of sight the birds stop where they are, and the search for the child is spared as
        // well.
        if (Camera.Main is not { } camera || Vector3.DistanceSquared(camera.Transform.Position, Transform.Position) > Reach * Reach)
            return;
        if (!Alive(_child))
            _child = FindFirst<PawnMotor>();
        // With no child the distance is as large as can be, so nothing scares them.
        var distance = _child == null ? float.MaxValue : Vector3.Distance(_child.Transform.Position, Transform.Position);
        // A child at 6 only renews a fright that is still on. Once the child is beyond 9, they
        // stay up for four more seconds.
        if (distance < FrightDistance || distance < PeaceDistance && _calmAt > Time.Now)
            _calmAt = Time.Now + 4;
        var isAfraid = _calmAt > Time.Now;
        var stock = GameLoop.Current.Get<Stock>();
        foreach (var bird in _birds)
        {
            // Up in a rush, one after the other; down in a long glide.
            var pace = isAfraid ? 0.9f + bird.Chance * 0.5f : -0.3f - bird.Chance * 0.12f;
            // Rising takes about 0.7 to 1.1 seconds, coming down 2.4 to 3.3. The clamp ends at
            // exactly 0, which Place needs to see a bird as landed.
            bird.Flight = Math.Clamp(bird.Flight + pace * Time.Delta, 0, 1);
            // Wrapped to an hour before the cast, because a float of a large time would be too
            // coarse for smooth movement.
            Place(bird, (float)(Time.Now % 3600), stock);
        }
    }

    private static void Place(Bird bird, float time, Stock stock)
    {
        var transform = bird.Renderer.Transform;
        if (bird.Flight <= 0)
        {
            // Peck, peck, look up, turn.
            var beat = time * (0.5f + bird.Chance * 0.3f) + bird.Chance * 9;
            // Only the upper half of the wave bends the bird down; the slower second wave switches
            // the pecking off for a while, so that it looks up.
            var peck = MathF.Max(0, MathF.Sin(beat * MathF.Tau * 2)) * (MathF.Sin(beat * 1.3f) > 0 ? 1 : 0);
            transform.LocalPosition = bird.Home;
            // The heading jumps by 70 degrees at each whole beat, where the peck is at zero, so a
            // bird turns with its head up.
            transform.LocalRotation = Angles.ToRotation(peck * 42, bird.Chance * 360 + MathF.Floor(beat) * 70, 0);
            bird.Renderer.Mesh = stock.Sitting;
            return;
        }
        // Eases at both ends: a Flight of 0.25 gives about 0.16, 0.5 gives 0.5. It scales the
        // whole circle, so the path starts and ends at Home.
        var up = bird.Flight * bird.Flight * (3 - 2 * bird.Flight);
        var angle = time * (1.1f + bird.Chance * 0.25f) + bird.Chance * 5;
        var (sine, cosine) = MathF.SinCos(angle);
        var circle = new Vector3((5 + bird.Chance * 4) * cosine, 5.5f + bird.Chance * 3, (5 + bird.Chance * 4) * sine);
        transform.LocalPosition = bird.Home + circle * new Vector3(up, up, up);
        // (-sine, cosine) is the direction of travel along the circle. Low down the nose points
        // up; higher up this goes and the bird leans up to 18 degrees.
        transform.LocalRotation = Angles.Facing(new(-sine, 0.25f * (1 - up), cosine), Vector3.UnitY) * Angles.ToRotation(0, 0, 18 * up);
        bird.Renderer.Mesh = (int)(time * 9 + bird.Chance * 2) % 2 == 0 ? stock.WingsUp : stock.WingsDown;
    }

    /// <summary>
    /// The number is how far the wing tips lie above the shoulders at 0.2, so 0.24 puts them at
    /// 0.44. NaN stands for folded wings, as 0 would be a valid height.
    /// </summary>
    private static Mesh Shape(float wings)
    {
        var bird = new MeshBuilder { LeastOccluder = float.PositiveInfinity };
        bird.Blob(new(0, 0.16f, 0), new(0.1f, 0.1f, 0.19f), 0, 0xd8dce8, 0x8f9cb8, 1, 0);
        bird.Blob(new(0, 0.31f, 0.14f), new(0.06f), 0, 0x5f9a9c, 0x7a86a8, 1, -1);
        bird.Box(0, 0.3f, 0.22f, 0.03f, 0.03f, 0.07f, 0, TownColors.Gold);
        bird.Box(0, 0.17f, -0.24f, 0.1f, 0.025f, 0.16f, 0, 0x6a7490);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            if (!float.IsNaN(wings))
            {
                bird.Paint = 0xaab4cc;
                bird.Leaf(new(side * 0.07f, 0.2f, 0.1f), new(side * 0.07f, 0.2f, -0.12f), new(side * 0.46f, 0.2f + wings, -0.06f), Vector3.UnitY);
                // In flight the legs and folded wings below are left out.
                continue;
            }
            bird.Box(side * 0.04f, 0.04f, 0.01f, 0.02f, 0.09f, 0.02f, 0, 0xe8705a);
            bird.Box(side * 0.095f, 0.18f, -0.04f, 0.03f, 0.1f, 0.25f, 0, 0x7f8aa8);
        }
        return bird.Build("Pigeon");
    }

    /// <summary>What all of them share.</summary>
    private sealed class Stock
    {
        public Mesh Sitting { get; } = Shape(float.NaN);
        public Mesh WingsUp { get; } = Shape(0.24f);
        public Mesh WingsDown { get; } = Shape(-0.16f);
    }
}
