/*
 * Drives one street cleaner through its states on a flat floor, with a real pawn to hunt. The
 * constructor builds floor, ways, pawn and a round from z 10 to z 25, then spawns the cleaner at
 * the near end. Tests teleport the pawn and let frames pass until the cleaner's current state has
 * the expected type, then check counters, sounds and posture. The two counters are fed by events,
 * so they also show that something happened once and not twice.
 */
using Vorn.Core.Tests;
using Vorn.Project.LookAtSpotLight;
using Vorn.Project.Spawning;
using Vorn.Project.StreetCleaners;

namespace Vorn.Project.Tests;

/// <summary>The street cleaner as it is written, on a round of two points.</summary>
public sealed class CleanerTests : GameTest
{
    private readonly PawnController _pawn;
    private readonly PawnStreetCleanerTarget _target;
    private readonly StreetCleanerController _cleaner;
    private readonly Spawnable _spawnable;
    private int _caught, _seen;

    public CleanerTests()
    {
        OpenContent();
        var floor = new Entity("Floor");
        floor.Transform.Position = new(0, -0.5f, 0);
        // One metre thick and centred at -0.5, the floor has its top at y 0, where pawn and
        // cleaner are put.
        floor.Add<BoxCollider>().Size = new(80, 1, 80);
        var grid = new Entity("Ways").Add<NavigationGrid>();
        grid.Size = new(80, 10, 80);
        // The scan has to follow the floor, since it can only find ground that already exists.
        grid.Scan();
        // Forty metres from the cleaner's start, the pawn stays out of the way until a test moves
        // it.
        _pawn = Instantiate(Content.Current.Get<Entity>("templates/Pawn"), new(0, 0, -30), Quaternion.Identity).Get<PawnController>()!;
        _target = _pawn.Get<PawnStreetCleanerTarget>()!;
        _pawn.OnCaughtByStreetCleanerStarted += (_, _) => _caught++;
        // This event is static, so it isn't bound to one cleaner; the count is clear because the
        // scene holds just one.
        StreetCleanerController.OnPawnDetected += _ => _seen++;

        var round = new Entity("Round");
        round.Transform.Position = new(0, 0, 10);
        round.Add<PatrolPath>();
        new Entity("Waypoint", round.Transform).Transform.Position = new(0, 0, 25);
        var cleaner = Instantiate(Content.Current.Get<Entity>("templates/characters/Swish"), new(0, 0, 10), Quaternion.Identity);
        (_cleaner, _spawnable) = (cleaner.Get<StreetCleanerController>()!, cleaner.Get<Spawnable>()!);
        Spawn(round.Add<SpawnPoint>());
    }

    /// <summary>
    /// Makes a fresh state for the point on each call and enters the cleaner as active before
    /// spawning it, so the same cleaner can be spawned a second time.
    /// </summary>
    private void Spawn(SpawnPoint point)
    {
        var place = new SpawnPointState(new(), point);
        place.ActiveSpawnables.Add(_spawnable);
        _spawnable.Spawn(place, SpawnPointStatePhase.Spawned);
    }

    private void Place(Vector3 at) => _pawn.Motor.Teleport(at, Quaternion.Identity);

    /// <summary>
    /// Seconds become frames at fifty to the second, so the default of 20 allows 1000 frames. The
    /// type must match exactly; a state derived from the wanted one would not count.
    /// </summary>
    private void Until<T>(float most = 20) => FramesUntil(() => _cleaner.CurrentState == typeof(T), most: (int)(most * 50));

    [Fact]
    public void ItGoesRoundSeesWhoStandsInItsLightAndWashesIt()
    {
        var suds = new Entity("Effects").Add<HudBackgroundEffectsController>().Transform;
        // Passing z 23 and then coming back below 20 shows that it turned at the far point instead
        // of stopping there.
        FramesUntil(() => _cleaner.Transform.Position.Z > 23, most: 900);
        FramesUntil(() => _cleaner.Transform.Position.Z < 20, most: 900);
        // Its lamp still goes from side to side.
        var lamp = _cleaner.GetInChildren<Spot>()!.Transform;
        FramesUntil(() => Angles.Between(0, lamp.LocalAngles.Y) > 30, most: 300);
        FramesUntil(() => Angles.Between(0, lamp.LocalAngles.Y) < -30, most: 300);
        // Behind its back nobody is seen.
        Place(_cleaner.Transform.Position - _cleaner.Transform.Forward * 4);
        // Ten frames, a fifth of a second, give it time to notice somebody; the count must still
        // be zero.
        Frames(10);
        Assert.Equal(0, _seen);
        Place(_cleaner.Transform.Position + _cleaner.Transform.Forward * 5);
        Until<PursuingPawn>();
        // Names come back sorted, so "hunt" stands before "spotted" whichever began first.
        Assert.Equal(["hunt", "spotted"], Heard());
        Assert.Single(suds.Children);
        Until<ApprehendingPawn>();
        // Seen once, caught once, marked as caught, and limp: all four must hold as soon as the
        // catch begins.
        Assert.Equal((1, 1, true, true), (_seen, _caught, _target.HasBeenCaught, _pawn.Motor.InRagdollMode));
        Frames(1);
        Assert.Empty(suds.Children);
        Until<Roaming>();
        Assert.False(_target.HasBeenCaught || _pawn.Motor.InRagdollMode);
        // It stands there for a moment yet, and is not washed twice.
        Place(_cleaner.Transform.Position + _cleaner.Transform.Forward);
        // The pawn is one metre ahead for 0.4 seconds, well within sight, yet the count of
        // sightings must stay at one.
        Frames(20);
        Assert.Equal(1, _seen);
        Assert.Equal(["hum"], Heard());
    }

    [Fact]
    public void ItSighsAfterWhoRanAwayAndRollsOn()
    {
        Place(_cleaner.Transform.Position + _cleaner.Transform.Forward * 5);
        Until<PursuingPawn>();
        Frames(20);
        // The pawn vanishes from the chase to the far end of the floor, so the cleaner has to give
        // up by itself.
        Place(new(0, 0, -30));
        Until<Roaming>();
        Assert.Equal(["hum", "lost"], Heard());
        // The sigh may still be playing when roaming begins; 2.4 seconds later the rolling
        // animation must be back.
        Frames(120);
        Assert.Equal("Roll", _cleaner.Graphics.Get<Animator>()!.CurrentState);
    }

    /// <summary>
    /// Takes only sources that are playing on the cleaner's own entity. Sorting makes the
    /// comparison independent of the order of the components.
    /// </summary>
    private string[] Heard() => [.. _cleaner.Entity.GetAll<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip!.Name).Order()];

    /// <summary>Seen first five metres ahead, then somewhere else: a step further on, up on something, or high up behind it.</summary>
    [Theory]
    [InlineData(0, 6.8f, true)]
    [InlineData(3, 5, false)]
    [InlineData(3, -4, false)]
    public void ItNeitherStaresNorWaitsForEver(float height, float ahead, bool isCaught)
    {
        Until<Roaming>();
        // Place and direction are kept before the chase starts, so the cleaner's own movement does
        // not shift the spots measured from them.
        var (start, way) = (_cleaner.Transform.Position, _cleaner.Transform.Forward);
        Place(start + way * 5);
        // The chase is started by hand with the pawn as its target, so these cases do not depend
        // on the lamp finding it.
        _cleaner.ChangeState<PursuingPawn>(state => state.Prepare(_target));
        Frames(10);
        var step = new Entity("Step");
        // The step is 0.2 high and centred 0.1 below the wanted height, so its top is where the
        // feet go: for height 3 the centre is at 2.9 and the top at 3.
        step.Transform.Position = start + way * ahead + new Vector3(0, height - 0.1f, 0);
        step.Add<BoxCollider>().Size = new(1, 0.2f, 1);
        Place(start + way * ahead + new Vector3(0, height, 0));
        // The chase must end one way or the other within 600 frames, 12 seconds. A target on the
        // ground is caught; one three metres up is given up as lost.
        FramesUntil(() => _cleaner.CurrentState != typeof(PursuingPawn), most: 600);
        Assert.Equal(isCaught ? typeof(ApprehendingPawn) : typeof(LostTarget), _cleaner.CurrentState);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverItHoldsIsLetGoWhenItIsTippedOverOrGone(bool isGone)
    {
        Place(_cleaner.Transform.Position + new Vector3(0, 0, 1.5f));
        Until<ApprehendingPawn>();
        if (isGone)
            _spawnable.Despawn();
        else
            _cleaner.Get<StreetCleanerAttackable>()!.Attack(new() { Victim = _cleaner.Get<StreetCleanerAttackable>()!, InstantKill = true });
        // No frame passes after the blow or the despawn, so the pawn must be let go within that
        // very call.
        Assert.False(_target.HasBeenCaught || _pawn.Motor.InRagdollMode);
        if (isGone)
            return;
        // With the pawn far off, the cleaner can go through repairing and looking for its target
        // without catching it again.
        Place(new(0, 0, -30));
        Until<Repairing>();
        Until<LostTarget>();
        Until<Roaming>();
        Assert.Equal(0, _cleaner.Graphics.Transform.LocalRotation.AngleTo(Quaternion.Identity), 0.1f);
    }

    [Theory]
    [InlineData("Crate")]
    [InlineData("Bomb")]
    public void ItLooksAfterNoisesAndRestsOutsidePlay(string loud)
    {
        var thing = Instantiate(Content.Current.Get<Entity>("templates/world/" + loud), _cleaner.Transform.Position + new Vector3(6, 0.5f, 3), Quaternion.Identity);
        Frames(5);
        // Each call is skipped when the thing lacks that component, so one body serves both the
        // crate and the bomb.
        thing.Get<CarryableBomb>()?.Explode();
        thing.Get<Attackable>()?.Attack(new() { Victim = thing.Get<Attackable>()!, DamageOfAttack = 1 });
        Until<Investigating>();
        FramesUntil(() => _cleaner.Navigation.IsStopped, most: 400);
        // Switched off twice but on only once below: the switch must not count its calls, or the
        // cleaner would stay at rest.
        StreetCleanerController.SetActiveForAllInstances(false);
        StreetCleanerController.SetActiveForAllInstances(false);
        // Old noises are cleared as well, so nothing is left to investigate while it rests.
        InvestigationEventManager.Clear();
        Frames(5);
        var place = _cleaner.Transform.Position;
        Place(place + _cleaner.Transform.Forward * 3);
        Frames(200);
        // For four seconds the pawn stood three metres ahead; the cleaner must neither have seen
        // it nor moved at all.
        Assert.Equal((0, place), (_seen, _cleaner.Transform.Position));
        StreetCleanerController.SetActiveForAllInstances(true);
        Until<PursuingPawn>();
    }

    [Fact]
    public void ASecondTurnBeginsAnew()
    {
        // Tips it over, so that it is despawned while lying at 90 degrees and the second turn has
        // something to put right.
        _cleaner.Attack();
        Frames(50);
        Assert.Equal(90, _cleaner.Graphics.Transform.LocalRotation.AngleTo(Quaternion.Identity), 0.1f);
        _spawnable.Despawn();
        Assert.Null(_cleaner.CurrentState);
        // The entity is made active before it is spawned again, in the same order as a reused
        // goon.
        _spawnable.Entity.SetActive(true);
        Spawn(FindFirst<SpawnPoint>()!);
        Until<Roaming>();
        Assert.Equal(0, _cleaner.Graphics.Transform.LocalRotation.AngleTo(Quaternion.Identity), 0.1f);
        FramesUntil(() => _cleaner.Transform.Position.Z > 23, most: 900);
        // A second spawn must not enter the cleaner in the manager's list twice.
        Assert.Single(StreetCleanerManager.All);
    }
}
