/*
 * Plays out what happens to crates, balls and bombs that a child picks up, throws, strikes or
 * leaves lying. Put lays a thing from the content into the world and lets it settle, Hit deals it
 * one point of damage, and Frames moves the world on. ProcessInteractedCarryable serves for both
 * halves of carrying: the first call takes a thing up, the next one throws it. Results are read
 * from the states of the things, their bodies and the pawn.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project.Tests;

/// <summary>Crates and bombs as the content has them, in the hands of a child.</summary>
public sealed class CarryTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Listening _listening = new();
    private readonly PawnController _pawn;

    /// <summary>
    /// The events are started before the child is made, and the child then has a second to settle
    /// before a test acts.
    /// </summary>
    public CarryTests()
    {
        GameEventManager.RunOnStart();
        _pawn = AuthoredChild.Make();
        Frames(1);
    }

    public void Dispose()
    {
        _listening.Dispose();
        _loop.Dispose();
    }

    /// <summary>
    /// Fifty frames make a second, so 0.5 runs 25 of them; a part frame is rounded up to a whole
    /// one.
    /// </summary>
    private void Frames(float seconds)
    {
        for (var i = 0; i < seconds * 50; i++)
            _loop.Frame(0.02f);
    }

    /// <summary>
    /// The half second also passes for whatever was laid out before. If the template has no T, the
    /// result is null despite the mark, and the test fails where it first uses it.
    /// </summary>
    private T Put<T>(string template, Vector3 at) where T : Component
    {
        var thing = Instantiate(Content.Current.Template(template), at, Quaternion.Identity);
        Frames(0.5f);
        return thing.Get<T>()!;
    }

    private static void Hit(IAttackable target) => target.Attack(new() { Victim = target, DamageOfAttack = 1 });

    /// <summary>
    /// The coins are counted from the spawn requests that the burst raises, so no coin needs to
    /// appear in the world.
    /// </summary>
    [Fact]
    public void ACrateIsCarriedBurstsAndComesBackFromBelowTheWorld()
    {
        var coins = 0;
        _listening.To<RequestSpawnOnDemandEvent>(request => coins += request.Settings.Count);
        var crate = Put<CarryableObject>("world/LooseCrate", new(0, 0.5f, 2));
        // The body is moved far off to the side, away from its starting place; four seconds later
        // the crate has to be within 0.2 of where it was laid.
        crate.Get<Body>()!.Position = new(500, 0, 0);
        Frames(4);
        Assert.True(Vector3.Distance(crate.Transform.Position, new(0, 0.5f, 2)) < 0.2f, $"{crate.Transform.Position}");

        _pawn.ProcessInteractedCarryable(crate);
        Frames(0.5f);
        Hit(crate.Get<Attackable>()!);
        Frames(0.1f);
        Assert.Equal((false, CarryableState.Hidden, 5), (_pawn.IsCurrentlyCarrying, crate.State, coins));
        // A hidden crate must not be offered to the child: its marker sleeps, and refuses even
        // when it is called directly.
        Assert.False(crate.AttachedMarker!.Entity.Active);
        Assert.False(crate.AttachedMarker.Interact());
    }

    /// <summary>
    /// The crate is flung by its velocity and never held, so it is the impact on the heap, and no
    /// throw by the child, that must hide it.
    /// </summary>
    [Fact]
    public void WhatBreaksWhereItHitsIsGoneUntilItComesBack()
    {
        var crate = Put<CarryableObject>("world/LooseCrate", new(0, 0.5f, 2));
        Put<AttackableHealth>("world/ScrapHeap", new(0, 0, 5));
        crate.Config.Destructable = true;
        crate.Get<Body>()!.Velocity = new(0, 1, 9);
        Frames(1);
        Assert.Equal((CarryableState.Hidden, false), (crate.State, crate.AttachedMarker!.Entity.Active));
        // Respawning has to undo both halves of the hiding, the state and the sleeping marker.
        crate.OnRespawn(0);
        Frames(0.5f);
        Assert.Equal((CarryableState.Idle, true), (crate.State, crate.AttachedMarker.Entity.Active));
        Assert.Equal(0.48f, crate.Transform.Position.Y, 0.05f);
    }

    /// <summary>
    /// The local position is measured from the hands, so it stays near zero however far the child
    /// has run. After the throw the thing must be 1.5 to 6 ahead of the child, who is still
    /// running, and not merely ahead of where it was let go.
    /// </summary>
    [Theory]
    [InlineData("world/LooseCrate")]
    [InlineData("world/BeachBall")]
    [InlineData("world/Bomb")]
    public void WhatARunningChildCarriesStaysInItsHandsAndFliesAheadOfIt(string template)
    {
        var thing = Put<CarryableObject>(template, new(0, 0.5f, 2));
        _pawn.ProcessInteractedCarryable(thing);
        _pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = Vector3.UnitZ, IsMaxThrottle = true, InControl = true });
        Frames(1);
        Assert.True(thing.Transform.LocalPosition.Length() < 0.01f, $"It stays in the hands of a child that runs, not {thing.Transform.LocalPosition} beside them.");
        _pawn.ProcessInteractedCarryable(thing);
        Frames(0.5f);
        Assert.InRange(thing.Transform.Position.Z - _pawn.WorldPosition.Z, 1.5f, 6);
    }

    /// <summary>
    /// Being held for a second must not set off the landing sound, hence the check before the throw
    /// as well as after it.
    /// </summary>
    [Theory]
    [InlineData("world/LooseCrate", "middle_")]
    [InlineData("world/BeachBall", "hit_")]
    [InlineData("world/Bomb", "stick")]
    public void WhatIsThrownIsHeardWhereItLands(string template, string sound)
    {
        var thing = Put<CarryableObject>(template, new(0, 0.5f, 2));
        _pawn.ProcessInteractedCarryable(thing);
        Frames(1);
        Assert.False(IsHeard());
        _pawn.ProcessInteractedCarryable(thing);
        Frames(1.5f);
        Assert.True(IsHeard());

        // This asks which clip a source holds and not whether it is playing, so a short sound that
        // is already over still counts. A source without a clip gives null, which is not true.
        bool IsHeard() => thing.GetAllInChildren<AudioSource>().Exists(source => source.Clip?.Name.StartsWith(sound, StringComparison.Ordinal) == true);
    }

    [Fact]
    public void ABallThatRollsOntoAFanRises()
    {
        Instantiate(Content.Current.Template("world/Fan"), new(0, 0, 8), Quaternion.Identity);
        var ball = Put<CarryableObject>("world/BeachBall", new(0, 0.4f, 5));
        // The ball lies three short of the fan and rolls towards it at 4, so it gets there within
        // the three seconds.
        ball.Get<Body>()!.Velocity = new(0, 0, 4);
        Frames(3);
        Assert.True(ball.Transform.Position.Y > 4, $"{ball.Transform.Position}");
    }

    /// <summary>
    /// One bomb is followed from the rack through fuse and explosion back to the rack, where the
    /// same object has to be handed out again as new.
    /// </summary>
    [Fact]
    public void ARackHandsOutEachBombOnceAndGetsItBack()
    {
        var rack = Put<BombDispenser>("world/BombRack", new(0, 0, 3));
        var marker = rack.GetInChildren<WorldArMarker>()!;
        rack.Interact();
        // The second call comes before any frame has passed and must not cost the rack another
        // bomb: one is in hand and two stay on show.
        rack.Interact();
        Frames(0.5f);
        var bomb = _pawn.CurrentCarriedObject!.Get<CarryableBomb>()!;
        Assert.Equal(2, Shown());

        // Who holds one can't light it with a blow; who keeps it too long loses it.
        Hit(bomb);
        Frames(1);
        Assert.Equal(CarryableBomb.BombState.Idle, bomb.State);
        _pawn.ProcessInteractedCarryable(bomb.CarryableObject);
        Frames(1);
        Assert.Equal(CarryableBomb.BombState.Fused, bomb.State);
        // The fuse is burning by now, and picking the bomb up again doesn't stop it.
        _pawn.ProcessInteractedCarryable(bomb.CarryableObject);
        Frames(2.5f);
        Assert.Equal((CarryableBomb.BombState.Exploding, false), (bomb.State, _pawn.IsCurrentlyCarrying));

        // Discarding empties the hands, so that the next call can take the other bomb.
        for (var i = 0; i < 2; i++)
        {
            rack.Interact();
            Frames(0.1f);
            _pawn.DiscardCarriedObject();
        }
        Assert.Equal((0, false), (Shown(), marker.Interactable));
        Frames(5);
        Assert.Equal((1, true), (Shown(), marker.Interactable));
        rack.Interact();
        Frames(0.2f);
        // State and glow are compared too, because a bomb that kept them from its explosion would
        // come back already spent.
        Assert.Equal((bomb.CarryableObject, CarryableBomb.BombState.Idle, 0), (_pawn.CurrentCarriedObject, bomb.State, bomb.GetInChildren<MeshRenderer>()!.Material.Glow));

        // A bomb that was handed out is told by its disabled renderer, since its child entity
        // stays on the rack. Each child whose name starts with "Shown" must have a MeshRenderer.
        int Shown() => rack.Transform.Children.Count(static child => child.Name.StartsWith("Shown", StringComparison.Ordinal) && child.Get<MeshRenderer>()!.Enabled);
    }

    [Fact]
    public void AThrowFliesAsItsArcShows()
    {
        var crate = Put<CarryableObject>("world/LooseCrate", new(0, 0.5f, 2));
        _pawn.ProcessInteractedCarryable(crate);
        Frames(1);
        _pawn.ProcessInteractedCarryable(crate);
        // The prediction has to start from the moment the crate leaves the hands, so this goes
        // frame by frame until the state changes, and gives up after 100.
        for (var i = 0; i < 100 && crate.State != CarryableState.GracePeriod; i++)
            Frames(0.02f);
        var body = crate.Get<Body>()!;
        var arc = crate.CalculatePredictedThrowTrajectory(body.Position, body.Velocity);
        Frames(0.2f);
        // 0.2 seconds are ten frames, so the crate must be where arc[10] says. The distance from
        // arc[0] proves that it moved at all, as a crate at rest could match a flat arc.
        Assert.True(Vector3.Distance(arc[0], body.Position) > 0.25f && Vector3.Distance(arc[10], body.Position) < 0.02f, $"{body.Position} from {arc[0]} instead of {arc[10]}");
    }

    /// <summary>
    /// The crate 2 away and the heap 3 away are caught by the blast, the crate 6.5 away is not. The
    /// heap is struck once beforehand to show that a single point of damage doesn't break it.
    /// </summary>
    [Fact]
    public void ABombWarnsAndThrowsWhoeverStandsNear()
    {
        var bomb = Put<CarryableBomb>("world/Bomb", new(0, 0.4f, 1.5f));
        var (near, far) = (Put<CarryableObject>("world/Crate", new(2, 0.5f, 1.5f)), Put<CarryableObject>("world/Crate", new(0, 0.5f, 8)));
        var heap = Put<AttackableHealth>("world/ScrapHeap", new(-3, 0, 1.5f));
        Hit(heap.Get<Attackable>()!);
        Assert.False(heap.Killed);
        Hit(bomb);
        // Four seconds would be more than enough for the bomb to go off, so a crate that is still
        // idle shows that the fuse stands still while the brain is paused.
        NpcBehaviourBrain.Instance.IsPaused = true;
        Frames(4);
        Assert.Equal(CarryableState.Idle, near.State);
        NpcBehaviourBrain.Instance.IsPaused = false;
        var flashes = 0;
        // The material is held by reference and shows each later change of tint, while the
        // position is a copy from before the blast.
        var (tint, before) = (bomb.CarryableObject.GetInChildren<MeshRenderer>()!.Material, _pawn.WorldPosition);
        var wasRed = false;
        // These 24 frames last 0.48 seconds, in which nothing may burst yet. A flash is counted
        // only when red begins, so one that lasts several frames counts once. With the 0.2 seconds
        // that follow, the bomb must go off between 0.48 and 0.68.
        for (var i = 0; i < 24; i++)
        {
            Frames(0.02f);
            var isRed = tint.Tint.G < 0.8f;
            flashes += isRed && !wasRed ? 1 : 0;
            wasRed = isRed;
            Assert.True(near.State == CarryableState.Idle);
        }
        Assert.InRange(flashes, 1, 2);
        Frames(0.2f);
        Assert.Equal((CarryableState.Hidden, CarryableState.Idle, true), (near.State, far.State, heap.Killed));
        Frames(0.5f);
        Assert.True(Vector3.Distance(before, _pawn.WorldPosition) > 0.8f, $"{before} {_pawn.WorldPosition}");
        Frames(3);
        Assert.Equal(CarryableBomb.BombState.Exploded, bomb.State);
        // Nobody is hurt: up and about again.
        Assert.True(_pawn.Motor.Grounded);
    }
}
