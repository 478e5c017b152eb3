/*
 * Plays goons against the pawn in a yard sixty metres square, from noticing and charging to
 * falling, getting up and going home. The constructor lays the ground, scans the ways over it and
 * counts bumps through the pawn's motor. Tests spawn a goon by kind, move the pawn or hit the
 * goon, and follow it through the titles of its behaviour tree, its blackboard and its ragdoll.
 * Pausing and the question whether goons block other activities go through one shared brain, so a
 * test that pauses it has to let it run again before goons can act.
 */
using Vorn.Core.Tests;
using Vorn.Project.AI.BehaviourTree;
using Vorn.Project.Spawning;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Tests;

/// <summary>Goons as they are written, in a yard with the pawn as it is.</summary>
public sealed class GoonTests : GameTest
{
    private readonly PawnController _pawn;
    private int _bumps;

    public GoonTests()
    {
        OpenContent();
        // The top of the ground is at y 0, and it must stand before the ways are scanned.
        Block(new(0, -0.5f, 0), new(60, 1, 60));
        var grid = new Entity("Ways").Add<NavigationGrid>();
        grid.Size = new(60, 10, 60);
        grid.Scan();
        _pawn = Instantiate(Content.Current.Get<Entity>("templates/Pawn")).Get<PawnController>()!;
        _pawn.Motor.OnAttackedByOther += _ => _bumps++;
    }

    private static Entity Block(Vector3 center, Vector3 size)
    {
        var block = new Entity("Block");
        block.Transform.Position = center;
        block.Add<BoxCollider>().Size = size;
        return block;
    }

    /// <summary>
    /// Without a place it gets a new state that has no spawn point. The goon is entered as active
    /// before it is spawned, and its runner is returned because the other helpers work on that.
    /// </summary>
    private static NpcBehaviourRunner Spawn(string kind, Vector3 at, SpawnPointState? place = null)
    {
        place ??= new(new());
        var goon = Instantiate(Content.Current.Get<Entity>("templates/characters/goons/" + kind), at, Quaternion.Identity);
        place.ActiveSpawnables.Add(goon.Get<Spawnable>()!);
        goon.Get<Spawnable>()!.Spawn(place, SpawnPointStatePhase.Manual);
        return goon.Get<NpcBehaviourRunner>()!;
    }

    /// <summary>
    /// Fifty frames make a second, so 3 becomes 150 frames; fractions of a frame are cut off.
    /// </summary>
    private void Seconds(float seconds) => Frames((int)(seconds * 50));

    /// <summary>
    /// Strikes through the goon's own attackable, one metre above its feet, without needing an
    /// attacker. Damage 0 still applies the force, which knocks a goon over without bringing it
    /// nearer to its end.
    /// </summary>
    private static void Hit(NpcBehaviourRunner goon, Vector3 speed, int damage = 1) => goon.Get<GoonAttackable>()!.Attack(new()
    {
        Victim = goon.Get<GoonAttackable>()!,
        Point = goon.Transform.Position + Vector3.UnitY,
        ForceToApply = speed,
        DamageOfAttack = damage,
    });

    private static string Doing(NpcBehaviourRunner goon)
    {
        var title = "";
        // Each started node with a title replaces the one found before, so the last one visited
        // wins. An untitled node keeps the earlier title, and with no match the result is empty.
        BehaviourTree.Traverse(goon.Tree!.rootNode, node => title = node is { Started: true, Title.Length: > 0 } ? node.Title : title);
        return title;
    }

    [Fact]
    public void ItNoticesTheChildWarnsItAndBumpsWhoeverStaysWhereItIs()
    {
        var goon = Spawn("Bump", new(0, 0, 9));
        FramesUntil(() => Doing(goon) == "Notices");
        FramesUntil(() => Doing(goon) == "Charges");
        Assert.True(NpcBehaviourBrain.ActivityShouldBeBlockedByGoons(out _));
        // Behind the child's back it comes all the same.
        goon.OnCulled(true);
        var warned = Time.Now;
        FramesUntil(() => _bumps > 0);
        // The time runs from the start of the charge to the bump: the child gets at least 1.1
        // seconds of warning, and no more than 2.7.
        Assert.InRange(Time.Now - warned, 1.1, 2.7);
        Seconds(3);
        // Three seconds after the bump the fight must be over, and the same charge must not have
        // counted twice.
        Assert.False(NpcBehaviourBrain.ActivityShouldBeBlockedByGoons(out _));
        Assert.Equal(1, _bumps);
    }

    /// <summary>Once the child has turned away, nobody tells the marker how the fight ended.</summary>
    [Fact]
    public void AMarkerShowsAGoonInTheWayOnlyWhileItIsMeant()
    {
        var marker = WorldArMarker.Make("spray-can", new(0, 2, 3), new Entity("Wall").Transform);
        // Sets a private field by its name, so renaming the field breaks this test without a
        // compile error.
        PawnStage.Set(marker, "_isBlockedByCombat", true);
        // Inactive children are included because the sign may be hidden when it is looked up.
        var sign = marker.GetAllInChildren<Sign>(includeInactive: true).Single().Entity;
        var goon = Spawn("Bump", new(0, 0, 9));
        FramesUntil(() => Doing(goon) == "Charges");
        // Highlighting goes on, off and on again. The combat state stays true throughout, while
        // the sign must follow the highlight each time.
        foreach (var isMeant in new[] { true, false, true })
        {
            marker.SetHighlight(isMeant);
            marker.Tick();
            Assert.Equal((true, isMeant), (marker.InCombatState, sign.Active));
        }
    }

    [Fact]
    public void WhoStandsStillBetweenTwoIsLeftInPeaceAfterTheSecondBump()
    {
        Spawn("Bump", new(0, 0, 7));
        Spawn("Bump", new(0, 0, -7));
        FramesUntil(() => _bumps == 2, most: 1500);
        // For about 740 frames after the second bump there must be no third. Then one has to come
        // within 900 more, so the peace is limited and does not last for ever.
        Seconds(14.8f);
        Assert.Equal(2, _bumps);
        FramesUntil(() => _bumps > 2, most: 900);
    }

    [Fact]
    public void BehindAWallOrAPopupNobodyComes()
    {
        // Two metres high and as wide as the yard, the wall stands at z 5, between the goon at 9
        // and the pawn.
        var wall = Block(new(0, 1, 5), new(60, 2, 1));
        var goon = Spawn("Bump", new(0, 0, 9));
        Seconds(3);
        Assert.NotEqual("Notices", Doing(goon));
        Destroy(wall);
        FramesUntil(() => Doing(goon) == "Charges");
        NpcBehaviourBrain.Instance.IsPaused = true;
        // A few frames let the pause take hold before the position is kept; after that it must not
        // change at all.
        Frames(5);
        var place = goon.Transform.Position;
        Seconds(4);
        Assert.Equal(place, goon.Transform.Position);
        goon.OnCulled(true);
        Frames(2);
        // A goon that is both paused and culled must have its body asleep.
        Assert.True(goon.Get<Body>()!.IsAsleep);
        Assert.Equal(0, _bumps);
        NpcBehaviourBrain.Instance.IsPaused = false;
        // Who comes back is warned as long as anybody else.
        var warned = Time.Now;
        FramesUntil(() => _bumps > 0);
        // The same limits as for a fresh charge: time spent before the pause does not shorten the
        // warning.
        Assert.InRange(Time.Now - warned, 1.1, 2.7);
    }

    /// <summary>A designer may lay the points of a round later, or never.</summary>
    [Fact]
    public void WithARoundOfNoPointsItPottersAbout()
    {
        var point = new Entity("Home").Add<EnemySpawnPoint>();
        // The patrol is attached but gets no points, so the goon has a round it cannot walk and
        // must fall back on pottering.
        point.Patrol = point.Entity.Add<GoonPatrol>();
        _pawn.Motor.Teleport(new(0, 0, -25), Quaternion.Identity);
        var goon = Spawn("Bump", new(0, 0, 20), new(new(), point));
        FramesUntil(() => Doing(goon) == "Potters about");
    }

    [Fact]
    public void WhoStepsAsideLetsItRunIntoTheWall()
    {
        Block(new(0, 1, -3), new(60, 2, 1));
        // The ways were scanned before this wall existed, so they are scanned again to take it in.
        FindFirst<NavigationGrid>()!.Scan();
        var goon = Spawn("Clonk", new(0, 0, 5));
        // The pawn steps aside only once the attack is valid, when the goon is already committed
        // to its run.
        FramesUntil(() => goon.Blackboard!.AttackIsValid);
        _pawn.Motor.Teleport(new(6, 0, -2), Quaternion.Identity);
        // The stars are found by their path in the template, so moving or renaming them there
        // breaks the lookup.
        FramesUntil(() => goon.Transform.Find("Marks/Stars")!.Entity.Active, most: 150);
        Assert.Equal(0, _bumps);
    }

    [Fact]
    public void WhoLandsOnItInItsChargeIsNotBumped()
    {
        var goon = Spawn("Wump", new(0, 0, 6));
        FramesUntil(() => goon.Blackboard!.AttackIsValid);
        // The pawn is dropped from 2.6 metres up and 3.5 metres ahead, so the goon runs underneath
        // while it falls. That must count as damage to the goon and not as a bump.
        _pawn.Motor.Teleport(goon.Transform.Position + new Vector3(0, 2.6f, -3.5f), Quaternion.Identity);
        FramesUntil(() => goon.Blackboard!.DamageSuffered > 0, most: 100);
        Assert.Equal(0, _bumps);
    }

    [Fact]
    public void WhoJumpsDownBesideItAndRunsAwayFindsTheWallsOpen()
    {
        // A platform one metre high, reaching two metres to each side; the child starts on top of
        // it.
        Block(new(0, 0.5f, 0), new(4, 1, 4));
        FindFirst<NavigationGrid>()!.Scan();
        _pawn.Motor.Teleport(new(0, 1, 0), Quaternion.Identity);
        // The pawn's area is fetched by hand after the teleport, so that it matches the platform
        // and not the ground it came from.
        _pawn.FetchAndSetCurrentPathGraphArea();
        var goon = Spawn("Bump", new(0, 0, 6));
        FramesUntil(() => Doing(goon) == "Charges");
        // At x 3.5 the child is on the ground, a metre and a half beyond the platform's edge.
        _pawn.Motor.Teleport(new(3.5f, 0, 0), Quaternion.Identity);
        _pawn.FetchAndSetCurrentPathGraphArea();
        Frames(5);
        _pawn.Motor.Teleport(new(0, 0, -25), Quaternion.Identity);
        // Once the child is far away, activities must be free again within six seconds.
        FramesUntil(() => !NpcBehaviourBrain.ActivityShouldBeBlockedByGoons(out _), most: 300);
    }

    [Fact]
    public void WhoRunsOverAFanIsBlownAway()
    {
        Instantiate(Content.Current.Template("world/Fan"), new(0, 0, 4), Quaternion.Identity);
        var goon = Spawn("Bump", new(0, 0, 9));
        // Being thrown is read from the torso, which has to rise above four metres before any bump
        // is counted.
        FramesUntil(() => goon.Get<GoonRagdollHandler>()!.Torso.Position.Y > 4);
        Assert.Equal(0, _bumps);
    }

    [Fact]
    public void WhoRunsIntoTheStreetCleanerGivesUp()
    {
        Instantiate(Content.Current.Get<Entity>("templates/characters/Swish"), new(0, 0, -2.5f), Quaternion.Identity);
        var goon = Spawn("Bump", new(0, 0, 6));
        FramesUntil(() => goon.Blackboard!.AttackIsValid);
        // The pawn moves to the side and beyond the cleaner, which leaves the cleaner in the path
        // of the charge.
        _pawn.Motor.Teleport(new(2, 0, -6), Quaternion.Identity);
        FramesUntil(() => goon.Blackboard!.LastAttackedCharacter is StreetCleanerAttackable, most: 150);
        FramesUntil(() => !NpcBehaviourBrain.ActivityShouldBeBlockedByGoons(out _), most: 150);
    }

    [Fact]
    public void ItFallsGetsUpAndGoesHomeWhenItHasHadEnough()
    {
        // The pawn is sent far away so that the goon does not charge while it is being hit; the
        // tests below do the same.
        _pawn.Motor.Teleport(new(0, 0, -25), Quaternion.Identity);
        var died = 0;
        var goon = Spawn("Clonk", new(0, 0, 9));
        Frames(5);
        goon.Blackboard!.OnDeath += () => died++;
        Hit(goon, new(0, 2, 3));
        Frames(10);
        Assert.True(goon.Get<GoonRagdollHandler>()!.Enabled);
        FramesUntil(() => !goon.Get<GoonRagdollHandler>()!.Enabled, most: 400);
        // Back on its feet, it must stand on the ground within five centimetres, neither sunk in
        // nor floating.
        Assert.InRange(goon.Transform.Position.Y, -0.05f, 0.05f);
        Seconds(3);
        Assert.Equal(0, died);

        // The first blow left it alive; the second is enough for this kind, and its death must be
        // reported exactly once.
        Hit(goon, new(0, 2, 3));
        FramesUntil(() => !Alive(goon), most: 400);
        Assert.Equal(1, died);
        Seconds(6);
        // Six seconds later neither the goon nor its bubble or sounds may remain among the scene's
        // roots.
        Assert.DoesNotContain(Scenes.Active.Roots, left => left.Name is "Clonk" or "Bubble" or "Sounds");
    }

    [Fact]
    public void HitAgainWhereItLiesItFliesFromThere()
    {
        _pawn.Motor.Teleport(new(0, 0, -25), Quaternion.Identity);
        var goon = Spawn("Wump", new(0, 0, 9));
        Frames(5);
        Hit(goon, new(0, 2, 6));
        Seconds(1);
        var lies = goon.Get<GoonRagdollHandler>()!.Torso.Position;
        Assert.True(lies.Z > 10);
        Hit(goon, new(0, 2, 0));
        Frames(5);
        Assert.Equal(2, goon.Blackboard!.DamageSuffered);
        // The second blow goes straight up. Had the torso come to rest at z 12, it must now be
        // between 11.5 and 13, and not back at 9 where the goon was spawned.
        Assert.InRange(goon.Get<GoonRagdollHandler>()!.Torso.Position.Z, lies.Z - 0.5f, lies.Z + 1);
        Assert.InRange(goon.GetAllInChildren<ParticleSystem>().Find(static paint => paint.Name == "Splat")!.Transform.Position.Z, lies.Z - 1.5f, lies.Z + 1.5f);
    }

    [Fact]
    public void TheAirGoesOutOfItWhereItLies()
    {
        _pawn.Motor.Teleport(new(0, 0, -25), Quaternion.Identity);
        var goon = Spawn("Bump", new(0, 0, 9));
        Frames(5);
        Hit(goon, new(0, 2, 6));
        Seconds(1.4f);
        var torso = goon.Get<GoonRagdollHandler>()!.Torso;
        var (lies, farthest) = (torso.Position, 0f);
        FramesUntil(() =>
        {
            // The torso is read only while the goon is alive. Its height is replaced by the
            // resting height, so only sideways drift counts: 0.4 metres along and 2 up gives 0.4.
            if (Alive(goon))
                farthest = MathF.Max(farthest, Vector3.Distance(lies, torso.Position with { Y = lies.Y }));
            return !Alive(goon);
        }, most: 200);
        Assert.InRange(farthest, 0, 0.5f);
    }

    [Fact]
    public void KnockedIntoTheSeaItGoesHomeAtOnce()
    {
        // Centred at y -6 and six high, the sea has its surface at -3. It begins at z 30, just
        // where the ground ends.
        var sea = Block(new(0, -6, 40), new(60, 6, 20));
        // It stays inactive until trigger and listener are joined, so nothing can touch it half
        // set up.
        sea.SetActive(false);
        sea.Get<BoxCollider>()!.IsTrigger = true;
        sea.Add<DeathCollision>().Listen(sea.Add<Trigger>());
        sea.SetActive(true);
        var goon = Spawn("Wump", new(0, 0, 28));
        Frames(5);
        // From z 28 a push of 8 along z carries the goon over the edge two metres away.
        Hit(goon, new(0, 3, 8));
        FramesUntil(() => goon.IsDying, most: 100);
    }

    [Fact]
    public void ItLiesAsLongAsTheChildReadsAndGetsUpAfterwards()
    {
        _pawn.Motor.Teleport(new(0, 0, -25), Quaternion.Identity);
        var goon = Spawn("Clonk", new(0, 0, 9));
        Frames(5);
        Hit(goon, new(0, 2, 3), damage: 0);
        Frames(10);
        NpcBehaviourBrain.Instance.IsPaused = true;
        // The pause of twelve seconds begins while it lies there. The goon must still get up
        // afterwards, within eight seconds, and not be dying.
        Seconds(12);
        NpcBehaviourBrain.Instance.IsPaused = false;
        FramesUntil(() => !goon.Get<GoonRagdollHandler>()!.Enabled, most: 400);
        Assert.False(goon.IsDying);
    }

    /// <summary>An area may have none.</summary>
    [Fact]
    public void WithoutGroundForWalkingItStaysWhereItIs()
    {
        Destroy(FindFirst<NavigationGrid>()!.Entity);
        // One frame passes so that the ways are really gone before the goon is spawned.
        Frames(1);
        var goon = Spawn("Clonk", new(12, 0, 9));
        Seconds(4);
        Assert.InRange(Vector3.Distance(new(12, 0, 9), goon.Transform.Position), 0, 0.2f);
    }

    [Fact]
    public void WhoIsSentHomeInTheMiddleOfAFallComesBackWhole()
    {
        var place = new SpawnPointState(new());
        var goon = Spawn("Clonk", new(0, 0, 9), place);
        Frames(5);
        Hit(goon, new(0, 2, 3));
        Frames(20);
        var spawnable = goon.Get<Spawnable>()!;
        // Despawned twenty frames after the blow, in mid-fall, so ragdoll and damage are still in
        // use when it is put away.
        spawnable.Despawn();
        Seconds(1);
        // A goon that was sent home must no longer be listed with the brain.
        Assert.Empty(NpcBehaviourBrain.Instance.NPCs);

        goon.Entity.SetActive(true);
        goon.Transform.Place(new(4, 0, 4), Quaternion.Identity);
        // The same goon returns with a new state, after being made active and put in its place.
        // Ragdoll and damage must both have been reset.
        spawnable.Spawn(new(new()), SpawnPointStatePhase.Manual);
        Frames(5);
        Assert.False(goon.Get<GoonRagdollHandler>()!.Enabled);
        Assert.Equal(0, goon.Blackboard!.DamageSuffered);
        Hit(goon, new(0, 2, 3));
        Frames(5);
        // A count of one shows that it can be hit again and that the earlier blow is not added in.
        Assert.Equal(1, goon.Blackboard!.DamageSuffered);
    }
}
