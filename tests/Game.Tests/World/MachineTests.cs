/*
 * Puts the pawn on or under each kind of machine and checks where it ends up. Build makes one
 * machine from the same kind, size and places that a town's table gives, and returns its
 * component; Stand sets the pawn down at rest and gives it ten steps to settle. Most checks
 * compare the pawn with the moving machine and not with the world, often at each step through the
 * callback of Seconds.
 */
using Vorn.Project.Platforms;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Tests;

/// <summary>The machines of the towns, as their tables of places build them, with the pawn on them.</summary>
public sealed class MachineTests : IDisposable
{
    private readonly PawnStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// T has to be the component that this kind of machine carries, or the search finds nothing and
    /// returns null. The places are passed in order, the first being where the tests step on.
    /// </summary>
    private T Build<T>(string kind, string size, params Vector3[] at) where T : Component
    {
        TownMachines.Build(new(kind, kind, [.. at.Select(spot => new TownSpot(spot, TownSide.North))], size, ""), new Entity("Town").Transform);
        _stage.Play();
        _stage.Steps(2);
        return FindFirst<T>()!;
    }

    /// <summary>
    /// Old speed and a held stick are both cleared, as either would carry the pawn off the spot it
    /// was just put on.
    /// </summary>
    private void Stand(Vector3 at)
    {
        _stage.Motor.KillVelocity();
        _stage.Motor.Teleport(at, Quaternion.Identity);
        _stage.Push();
        _stage.Steps(10);
    }

    [Fact]
    public void AFerryCarriesThePawnAlsoThroughAQuestionAndAJump()
    {
        var ferry = Build<MovingPlatform>("ferry", "3 x 3", new(0, 5, 20), new(35, 5, 20));
        Stand(new(0, 5, 20));
        _stage.Seconds(1.8f);
        // The pawn's place on the deck is what has to stay the same while both of them move.
        var place = _stage.Position - ferry.Position;
        _stage.Seconds(1, () => Assert.True(Vector3.Distance(place, _stage.Position - ferry.Position) < 0.15f, $"{_stage.Position - ferry.Position}"));
        _stage.Motor.KillVelocity();
        _stage.Motor.SetScreenActive(true);
        _stage.Seconds(0.5f);
        _stage.Motor.SetScreenActive(false);
        Assert.True(Vector3.Distance(place, _stage.Position - ferry.Position) < 0.3f, $"{_stage.Position - ferry.Position}");
        _stage.Motor.Jump();
        _stage.Seconds(1.5f);
        Assert.True(_stage.Motor.Grounded && (_stage.Position - ferry.Position - place).Length() < 0.8f, $"It came down at {_stage.Position - ferry.Position}.");
        _stage.Seconds(4);
        // All checks so far would also pass on a ferry that never left, so this one makes sure
        // that it has travelled.
        Assert.True(_stage.Position.X > 20, $"{_stage.Position}");
    }

    /// <summary>
    /// Pawn and ferry both stop for the popup and must start again together; if one were quicker,
    /// the distance between them would grow beyond 0.3.
    /// </summary>
    [Fact]
    public void AFerryThatWaitedBehindAPopupSetsOffWithThePawn()
    {
        var ferry = Build<MovingPlatform>("ferry", "3 x 3", new(0, 5, 20), new(35, 5, 20));
        Stand(new(0, 5, 20));
        _stage.Seconds(2.5f);
        var place = _stage.Position - ferry.Position;
        _stage.ShowPopup(true);
        _stage.Seconds(0.5f);
        _stage.ShowPopup(false);
        _stage.Seconds(0.5f);
        Assert.True(Vector3.Distance(place, _stage.Position - ferry.Position) < 0.3f, $"{place} became {_stage.Position - ferry.Position}");
    }

    [Fact]
    public void ALiftCarriesThePawnUpAndDown()
    {
        var lift = Build<MovingPlatform>("lift", "3 x 3", new(0, 0.3f, 0), new(0, 12, 0));
        Stand(new(0, 0.3f, 0));
        var highest = 0f;
        _stage.Seconds(9, () =>
        {
            highest = MathF.Max(highest, _stage.Position.Y);
            // The pawn may be anywhere from 0 to 0.3 above the lift's position, which allows for
            // the thickness of the deck.
            Assert.True(_stage.Motor.Grounded && MathF.Abs(_stage.Position.Y - lift.Position.Y - 0.15f) < 0.15f, $"{_stage.Position.Y} on {lift.Position.Y}");
        });
        Assert.InRange(highest, 11.9f, 12.1f);
        Assert.True(_stage.Position.Y < 4, $"{_stage.Position}");

        // It comes down on nobody.
        _stage.Seconds(5);
        _stage.Motor.Teleport(default, Quaternion.Identity);
        _stage.Seconds(9, () => Assert.True(_stage.Position.Y > -0.1f, $"{_stage.Position} below {lift.Position.Y}"));
        // With the pawn underneath, the lift waits at a height of 2 to 3; it comes down only once
        // the pawn has been moved aside.
        Assert.InRange(lift.Position.Y, 2, 3);
        _stage.Motor.Teleport(new(5, 0, 0), Quaternion.Identity);
        _stage.Seconds(1.5f);
        Assert.True(lift.Position.Y < 1, $"{lift.Position}");
    }

    [Fact]
    public void AGiantsArmLiftsWhoStandsOnItsHandAndPushesAsideWhoStandsBelow()
    {
        Build<MovingPlatform>("arm", "4.8, lifts", new(0, 9, 17), new(0, 0, 0));
        _stage.Seconds(5);
        Stand(new(0, 0.7f, 1));
        _stage.Seconds(1);
        _stage.Seconds(7.5f, () => Assert.True(_stage.Motor.Grounded, $"{_stage.Position}"));
        Assert.Equal(9, _stage.Position.Y, 0.1f);
        // One place is almost under the hand and one further out. From both the pawn must be
        // pushed out to between 8 and 12, neither pressed into the ground nor left where it was.
        foreach (var below in (float[])[0.5f, 3])
        {
            _stage.Motor.Teleport(new(0, 0, below), Quaternion.Identity);
            _stage.Seconds(17);
            Assert.True(_stage.Motor.Grounded && _stage.Position is { Y: > -0.1f, Z: > 8 and < 12 }, $"{_stage.Position}");
        }
    }

    /// <summary>
    /// About 60 degrees in two seconds are expected. The radius is checked as well, since a pawn
    /// that slides outwards could still turn by the right angle.
    /// </summary>
    [Fact]
    public void ATurningPlankTakesThePawnRound()
    {
        Build<RotatingPlatform>("spin", "8 x 3", new Vector3(0, 3, 0));
        Stand(new(3, 3, 0));
        var start = MathF.Atan2(_stage.Position.X, _stage.Position.Z);
        _stage.Seconds(2);
        Assert.True(_stage.Motor.Grounded);
        Assert.Equal(3, _stage.Position.Flat().Length(), 0.4f);
        var turned = Degrees(MathF.Atan2(_stage.Position.X, _stage.Position.Z) - start);
        Assert.InRange(turned, 50, 70);

        // Brings the difference into the range from -180 to 180, so that crossing the seam of
        // Atan2 does no harm: -300 becomes 240, and then 60.
        static float Degrees(float radians) => (radians * 180 / MathF.PI + 540) % 360 - 180;
    }

    [Fact]
    public void AShakyPlankFallsAwayAndComesBack()
    {
        var plank = Build<CollapsiblePlatform>("drop", "3 x 3", new Vector3(0, 3, 0));
        Stand(new(0, 3, 0));
        // The ten steps in Stand are already enough to start the warning.
        Assert.Equal(CollapsiblePlatform.State.Tell, plank.CurrentState);
        _stage.Seconds(1.5f);
        Assert.True(_stage.Position.Y < 1, $"{_stage.Position}");
        // The pawn waits to one side while the plank comes back, and then has to be carried at the
        // old height again.
        _stage.Motor.Teleport(new(8, 0, 0), Quaternion.Identity);
        _stage.Seconds(3.5f);
        Stand(new(0, 3, 0));
        Assert.True(_stage.Motor.Grounded && _stage.Position.Y > 2.9f, $"{_stage.Position}");
    }

    [Theory]
    [InlineData(false, 15)]
    [InlineData(true, 20)]
    public void APadThrowsHigherWithAJumpAtTheRightMoment(bool jumps, float height)
    {
        Build<Ejection>("pad", "15, timed 20", new Vector3(0, 0, 0));
        Stand(new(0, 0, -4));
        _stage.Push(Vector3.UnitZ);
        var highest = 0f;
        _stage.Seconds(4, () =>
        {
            // Once in the air the stick is let go, so the pawn rises over the pad instead of
            // running on.
            if (_stage.Position.Y > 0.2f)
                _stage.Push();
            // The highest point so far only grows, so this window opens once, just after the
            // throw, and never again on the way down. Jump is called at each step within it.
            if (jumps && highest is > 0.2f and < 2)
                _stage.Motor.Jump();
            highest = MathF.Max(highest, _stage.Position.Y);
        });
        Assert.InRange(highest, height - 1, height + 1);
    }

    [Fact]
    public void TheWindHoldsThePawnUp()
    {
        var wind = Build<WindTurbine>("wind", "14 high", new Vector3(0, 0, 0));
        Stand(new(0, 0, 0));
        _stage.Seconds(4);
        _stage.Seconds(4, () => Assert.InRange(_stage.Position.Y, 9, 15));
        Assert.True(_stage.Motor.IsFloating);
        // Without its collider the wind no longer reaches the pawn, which must stop floating and
        // land.
        wind.Get<BoxCollider>()!.Enabled = false;
        _stage.Seconds(3);
        Assert.Equal((false, true), (_stage.Motor.IsFloating, _stage.Motor.Grounded));
    }

    [Fact]
    public void TriggersCombineAndRemember()
    {
        var (left, right) = (Plate(new(-5, 0, 0)), Plate(new(5, 0, 0)));
        var entity = new Entity("Both");
        entity.SetActive(false);
        var both = entity.Add<TriggerLogicNode>();
        PawnStage.Set(both, "_nodeType", TriggerLogicNode.TriggerLogicNodeType.And);
        PawnStage.Set(both, "_inputs", new List<TriggerBase> { left, right });
        var heard = new List<bool>();
        // Subscribed while the node still sleeps, so that nothing it says on waking is missed.
        both.SubscribeToTrigger(signal => heard.Add(signal.Value));
        entity.SetActive(true);

        Stand(new(-5, 0, 0));
        // The crate weighs down the right plate while the pawn stands on the left one, and it
        // stays there when the pawn leaves. The last false therefore shows that one plate alone
        // doesn't satisfy the node.
        var crate = _stage.Block(new(5, 0.5f, 0), new(1));
        crate.Entity.Add<Body>();
        _stage.Steps(5);
        Assert.Equal([false, true], heard);
        Stand(new(0, 0, 0));
        Assert.Equal([false, true, false], heard);

        Trigger Plate(Vector3 at)
        {
            var plate = new Entity("Plate");
            plate.SetActive(false);
            plate.Transform.Position = at;
            var volume = plate.Add<BoxCollider>();
            (volume.IsTrigger, volume.Size) = (true, new(2, 1, 2));
            var trigger = plate.Add<Trigger>();
            plate.SetActive(true);
            return trigger;
        }
    }
}
