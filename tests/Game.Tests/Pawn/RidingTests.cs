/*
 * Checks what a child on a vehicle can do: hit and jump on a goon, eat, and be heard and seen on
 * different grounds. Each test makes the authored child, switches it to TransitMode.Vehicle and
 * mostly rides along +Z under one held input. Frames passes a fixed time, while Until passes
 * frames until something is true and fails if it stays false for too long. The loop belongs to the
 * test object and so exists before any pawn.
 */
namespace Vorn.Project.Tests;

/// <summary>The authored child on wheels, and somebody in its way.</summary>
public sealed class RidingTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData("Scooter")]
    [InlineData("Skateboard")]
    [InlineData("KickSledge")]
    public void WhoRidesHitsWithBrushAndFeet(string vehicle)
    {
        var pawn = AuthoredChild.Make(vehicle);
        Assert.Equal(vehicle, pawn.Graphics!.PawnModel.LoadedVehicleConfig!.ItemId);
        // The goon stands 1.4 m beside the line of travel, so the brush has to reach it in
        // passing.
        var goon = Instantiate(Content.Current.Get<Entity>("characters/goons/Wump"), new(1.4f, 0, 30), Quaternion.Identity);
        var (hits, landings) = (0, 0);
        pawn.PawnAttack.OnAttackedOther += _ => hits++;
        pawn.PawnAttack.OnJumpAttack += _ => landings++;
        pawn.TransitMode = TransitMode.Vehicle;
        pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = Vector3.UnitZ, IsMaxThrottle = true, InControl = true });
        // The blow starts 2.8 m before the goon. At more than 12 m/s the ten frames that follow
        // cover at least 2.4 m, which brings the pawn level with it.
        Until(() => pawn.WorldPosition.Z > 27.2f);
        Assert.True(pawn.Motor.Velocity.Z > 12);
        pawn.PawnAttack.Interact(hasValidArMarkerTarget: false);
        Frames(10);
        Assert.Equal((1, TransitMode.Vehicle), (hits, pawn.TransitMode));

        pawn.Motor.UpdateInput(new() { InControl = true });
        pawn.Teleport(goon.Transform.Position + new Vector3(0, 5, 0), Quaternion.Identity);
        // Without this the speed of the ride would carry the pawn past the goon instead of down
        // onto it.
        pawn.Motor.KillVelocity();
        Until(() => landings > 0);
        // The landing throws the pawn up again, still on its vehicle.
        Until(() => pawn.Motor.Velocity.Y > 4);
        Assert.Equal(TransitMode.Vehicle, pawn.TransitMode);
    }

    [Theory]
    [InlineData("Scooter")]
    [InlineData("Skateboard")]
    [InlineData("KickSledge")]
    public void WhoRidesTastesWhatItHasBought(string vehicle)
    {
        var pawn = AuthoredChild.Make(vehicle);
        pawn.TransitMode = TransitMode.Vehicle;
        Frames(20);
        var forearm = pawn.Graphics!.GetAllInChildren<Transform>().First(static bone => bone.Name == "HandR");
        Assert.True(forearm.Up.Y > 0);
        pawn.Graphics.PurchaseFood();
        Frames(20);
        // The bone's up axis points downwards while the child eats, and 80 frames, or 1.6 s, later
        // the riding pose must be back.
        Assert.True(forearm.Up.Y < -0.5f);
        Frames(80);
        Assert.True(forearm.Up.Y > 0);
    }

    [Fact]
    public void WheelsAreHeardOnTheWayIntoSandAndOut()
    {
        var pawn = AuthoredChild.Make("Scooter");
        GroundModifier.DefaultConfig = Content.Current.Get<GroundModifierId>("Default");
        var sand = new Entity("Sand");
        // The top of the sand is at Y = 0.01 and it covers Z = 9 to 19, so the ride to 22 goes
        // both into it and out again.
        sand.Transform.Position = new(0, -0.49f, 14);
        sand.Add<BoxCollider>().Size = new(8, 1, 10);
        sand.Add<GroundModifier>().SetUp(Content.Current.Get<GroundModifierId>("Sand"));
        pawn.TransitMode = TransitMode.Vehicle;
        pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = Vector3.UnitZ, IsMaxThrottle = true, InControl = true });
        var heard = new List<string>();
        Until(() =>
        {
            // The last two characters of a clip's name are cut off, so clips that differ only
            // there count as one sound. The list keeps the order in which the sounds were first
            // heard.
            foreach (var clip in pawn.GetAllInChildren<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip?.Name ?? ""))
                if (clip.StartsWith("onto_", StringComparison.Ordinal) && !heard.Contains(clip[..^2]))
                    heard.Add(clip[..^2]);
            return pawn.WorldPosition.Z > 22;
        });
        Assert.Equal(["onto_loose", "onto_hard"], heard);
    }

    [Theory]
    [InlineData("Dirt", "StepEarth")]
    [InlineData("Grass", "StepGrass")]
    public void WheelsRaiseTheGroundThatSlowsThem(string ground, string cloud)
    {
        var pawn = AuthoredChild.Make("Scooter");
        // The modifier goes onto the collider already in the scene, so the pawn is on this ground
        // from the start.
        FindFirst<BoxCollider>()!.Entity.Add<GroundModifier>().SetUp(Content.Current.Get<GroundModifierId>(ground));
        var clouds = pawn.GetAllInChildren<ParticleSystem>().Find(particles => particles.Name == cloud)!;
        pawn.TransitMode = TransitMode.Vehicle;
        pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = Vector3.UnitZ, IsMaxThrottle = true, InControl = true });
        Until(() => clouds.Count > 0);
    }

    private void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            _loop.Frame(0.02f);
    }

    private void Until(Func<bool> isSo)
    {
        // Gives up after 300 frames, or 6 s. The condition is asked before each frame and once
        // more in the assertion, so it must bear being repeated and still hold then.
        for (var i = 0; i < 300 && !isSo(); i++)
            _loop.Frame(0.02f);
        Assert.True(isSo());
    }
}
