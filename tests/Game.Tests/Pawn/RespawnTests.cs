/*
 * Checks where a pawn comes back to after a fall, a death or a failed rescue, and when the player
 * regains control. The constructor joins a PawnStage, an input controller, a screen fader, a
 * PawnTeleporter and a PawnDeathHandler. A death goes from the handler through the teleporter,
 * which keeps a newest candidate and an older safe place, and ends at the safe place or at
 * SpawnLocation. All of this takes time, so each test lets frames pass before it looks at the
 * result.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

public sealed class RespawnTests : IDisposable
{
    private readonly PawnStage _stage = new();
    private readonly PawnInputController _input;
    private readonly PawnTeleporter _teleporter;
    private readonly PawnDeathHandler _deaths;

    public RespawnTests()
    {
        var entity = new Entity("Input");
        // The entity is inactive while its private field is filled in, so that nothing which runs
        // on activation meets an empty motor. The fader below is put together in the same way.
        entity.SetActive(false);
        _input = entity.Add<PawnInputController>();
        PawnStage.Set(_input, "_motor", _stage.Motor);
        entity.SetActive(true);
        _input.InControl = true;

        var screen = new Entity("Fader");
        screen.SetActive(false);
        screen.Add<UiRect>();
        var fader = screen.Add<ScreenFaderView>();
        PawnStage.Set(fader, "_image", screen.Add<Image>());
        screen.SetActive(true);
        // The zone's start is at X = -20, far from the safe place at the origin, so the position
        // alone tells which of the two a return has chosen.
        _teleporter = new(_stage.Pawn, _input, fader) { SpawnLocation = new(new(-20, 0, 0), Quaternion.Identity) };
        _stage.Motor.Teleporter = _teleporter;
        _stage.Pawn.DeathHandler = _deaths = new(_stage.Pawn, _input, _teleporter, null, new());
        // Comes after the teleporter is attached, because a teleport of the motor also changes
        // what the teleporter remembers.
        _stage.Motor.Teleport(default, Quaternion.Identity);
    }

    public void Dispose() => _stage.Dispose();

    private void Frames(float seconds)
    {
        // Fifty frames make a second, so 0.5 gives 25 frames.
        for (var i = 0; i < seconds * 50; i++)
            _stage.Loop.Frame(0.02f);
    }

    /// <summary>Runs some way with the stick held, frame by frame.</summary>
    private void Run(Vector3 direction, float seconds)
    {
        for (var i = 0; i < seconds * 50; i++)
        {
            // The stick state is given anew for each frame. The world's Z becomes the stick's
            // second axis.
            _input.SetInputState(new() { IsDown = true, Direction = new(direction.X, direction.Z), InMaxZone = true, IsOutsideDeadZone = true });
            _stage.Loop.Frame(0.02f);
        }
        Frames(0.6f);
    }

    [Fact]
    public void AFallLeadsBackToTheSafePlaceBeforeTheLast()
    {
        Run(Vector3.UnitZ, 1.2f);
        // The first run is too short to yield a new candidate; the next one brings it, a little
        // over 10 m from the start.
        Assert.Equal(default, _teleporter.NextSafeRespawnCandidate.Position);
        Run(Vector3.UnitZ, 1);
        var first = _teleporter.NextSafeRespawnCandidate.Position;
        Assert.InRange(first.Z, 10, 10.5f);
        Run(Vector3.UnitZ, 1.6f);
        Assert.True(_teleporter.NextSafeRespawnCandidate.Position.Z > 20);
        // A newer candidate past 20 m pushes the previous one into SafeRespawn. The death below
        // must lead to that older place, not to the latest.
        Assert.Equal(first, _teleporter.SafeRespawn.Position);

        _deaths.Death(DeathHandlerConfig.PawnDeathType.DeathDefault, zoneSpawnPoint: false);
        Frames(0.1f);
        Assert.True(_deaths.IsDead && !_input.InControl);
        Frames(0.8f);
        Assert.True(!_deaths.IsDead && _input.InControl);
        Assert.True(Vector3.Distance(first, _stage.Position) < 0.1f);

        _teleporter.SafeRespawnCamera = new(Angles.ToRotation(0, 90, 0), 0.2f);
        _stage.Motor.Teleport(new(50, 0, 50), Quaternion.Identity);
        // A plain teleport must forget the camera that belonged to the old safe place.
        Assert.Equal(default, _teleporter.SafeRespawnCamera);
    }

    [Fact]
    public void NobodyComesBackToAPlankThatFallsAway()
    {
        TownMachines.Build(new("drop", "planks", [new(new(30, 3, 0), TownSide.North)], "3 x 3", ""), new Entity("Town").Transform);
        // The top of this firm block is at Y = 3, the same height as the plank, so only the kind
        // of ground differs between the two rounds.
        _stage.Block(new(60, 2.5f, 0), new(3, 1, 3));
        foreach (var (x, isSafe) in new[] { (30, false), (60, true) })
        {
            // The body is moved directly, since Motor.Teleport would itself affect the places
            // remembered.
            _stage.Motor.Rigidbody.Position = new(x, 3.05f, 0);
            Frames(0.5f);
            // The pawn stands in both rounds. On the plank the candidate stays near the origin,
            // and 0 > 29 is false; on the block it moves to about 60.
            Assert.Equal((true, isSafe), (_stage.Motor.Grounded, _teleporter.NextSafeRespawnCandidate.Position.X > x - 1));
        }
    }

    [Fact]
    public void ADeathDuringAMessageWaitsForControl()
    {
        _input.InControl = false;
        _deaths.Death(DeathHandlerConfig.PawnDeathType.DeathDefault, zoneSpawnPoint: true);
        Frames(1);
        // A full second is enough for an ordinary return, so still being dead here shows that the
        // handler waits for control.
        Assert.True(_deaths.IsDead);
        _input.InControl = true;
        Frames(1);
        Assert.False(_deaths.IsDead);
        Assert.Equal(-20, _stage.Position.X, 0.1f);
    }

    [Fact]
    public void QuickDeathsAtTheSafePlaceEndAtTheZonesStart()
    {
        for (var i = 0; i < 4; i++)
        {
            // Runs before each death, so the first three returns must end at the origin. Only the
            // fourth may go to the zone's start.
            Assert.InRange(_stage.Position.X, -1, 1);
            _deaths.Death(DeathHandlerConfig.PawnDeathType.DeathByWater, zoneSpawnPoint: false);
            // A second death while the first is under way must be ignored. If it counted, the pawn
            // would be at -20 after the first round and the range check would fail in the next.
            _deaths.Death(DeathHandlerConfig.PawnDeathType.DeathByWater, zoneSpawnPoint: true);
            Frames(1);
        }
        Assert.Equal(-20, _stage.Position.X, 0.1f);
        Assert.False(_stage.Motor.Rigidbody.IsKinematic);
    }

    /// <summary>Between two steep walls it neither stands nor falls, and the safe place lies right there.</summary>
    [Fact]
    public void RescuesToABadPlaceEndAtTheZonesStart()
    {
        // The walls lean 25 degrees in opposite directions and leave a narrow gap around X = 30.
        // No death is called here: the rescue has to start by itself.
        _stage.Block(new(29.2f, 2, 0), new(1, 6, 4), new(0, 0, 25));
        _stage.Block(new(30.8f, 2, 0), new(1, 6, 4), new(0, 0, -25));
        _stage.Motor.Teleport(new(30, 2.5f, 0), Quaternion.Identity);
        Frames(4);
        Assert.Equal(30, _stage.Position.X, 1f);
        Frames(8);
        Assert.Equal(-20, _stage.Position.X, 0.1f);
    }

    [Fact]
    public void WhoFallsIntoWaterComesBackToLand()
    {
        var water = new Entity("Water");
        water.SetActive(false);
        var volume = water.Add<BoxCollider>();
        (volume.IsTrigger, volume.Size, volume.Center) = (true, new(10, 2, 10), new(0, 0, 15));
        var death = water.Add<DeathCollision>();
        death.Listen(water.Add<TriggerSystem.Trigger>());
        death.DeathType = DeathHandlerConfig.PawnDeathType.DeathByWater;
        water.SetActive(true);
        _stage.Motor.Rigidbody.Position = new(0, 2, 15);
        Frames(0.5f);
        Assert.True(_deaths.IsDead && !_input.InControl);
        Frames(1);
        Assert.True(!_deaths.IsDead && _input.InControl);
        Assert.True(Vector3.Distance(default, _stage.Position) < 0.1f);
        // One more second shows that the water does not cause another death after the return.
        Frames(1);
        Assert.False(_deaths.IsDead);
    }

    /// <summary>A menu stops the street cleaner in the middle of its work, but not the way back.</summary>
    [Fact]
    public void WhoIsBackFromTheWashCanWalk()
    {
        _stage.Pawn.StartApprehendingPawn(null!);
        Frames(1);
        Assert.False(_deaths.IsDead || _stage.Motor.InRagdollMode);
    }

    /// <summary>On a pier, where the way to land is neither the one to the water nor the one away from it, and its end is some way off.</summary>
    [Fact]
    public void WhoFellIntoWaterFacesTheLand()
    {
        // The pier's top is at Y = 4 and it reaches from X = 296 to 304, so the body, at X = 306,
        // is beside it.
        _stage.Block(new(300, 3.5f, 0), new(8, 1, 60));
        _teleporter.SafeRespawnCamera = _teleporter.NextSafeRespawnCamera = new(Angles.ToRotation(0, 90, 0), 0.2f);
        _teleporter.SafeRespawn = _teleporter.NextSafeRespawnCandidate = new(new(300, 4, -15), Angles.ToRotation(0, 90, 0));
        _stage.Motor.Rigidbody.Position = new(306, 1, -9);
        _deaths.Death(DeathHandlerConfig.PawnDeathType.DeathByWater, zoneSpawnPoint: false);
        Frames(1);
        Assert.True(Vector3.Distance(_stage.Position, new(300, 4, -15)) < 0.2f, $"{_stage.Position}");
        // Towards the water and away from it both run at 45 degrees to the pier, which gives a Z
        // of 0.71 at most. Above 0.85 only a view along the pier passes, and the old quarter turn
        // fails too.
        Assert.True(_stage.Motor.Transform.Forward.Z > 0.85f, $"{_stage.Motor.Transform.Forward}");
        Assert.True(Vector3.Transform(Vector3.UnitZ, _teleporter.SafeRespawnCamera.Rotation).Z > 0.85f);
    }

    [Fact]
    public void ASecondFadeLeavesNobodyWaiting()
    {
        var told = new List<string>();
        _teleporter.TeleportPawnWithFade(new(new(5, 0, 0), Quaternion.Identity), 0, 0, 0, () => told.Add("first in"), () => told.Add("first out"));
        Frames(0.1f);
        _teleporter.TeleportPawnWithFade(new(new(9, 0, 0), Quaternion.Identity), 0, 0, 0, () => told.Add("second in"), () => told.Add("second out"));
        Frames(1);
        // The second fade must not swallow the callbacks of the first. Both are told, and before
        // those of the second.
        Assert.Equal(["first out", "first in", "second out", "second in"], told);
        Assert.Equal(9, _stage.Position.X, 0.1f);
        Assert.True(_input.InControl);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    public void WhoLeavesTheAreaIsNotFetchedBackToIt(float after)
    {
        _deaths.Death(DeathHandlerConfig.PawnDeathType.DeathDefault, zoneSpawnPoint: true);
        Frames(after);
        _stage.Pawn.ExitedArea();
        _stage.Pawn.Teleport(new(30, 0, 30), Quaternion.Identity);
        Frames(1);
        // Both delays fall within the return. It must be dropped completely: no move to -20, no
        // control given back, and no fader image left on the screen.
        Assert.Equal((30, false, false), (MathF.Round(_stage.Position.X), _deaths.IsDead, _input.InControl));
        Assert.False(FindFirst<Image>()!.Enabled);
    }
}
