/*
 * Shows what the town's characters do and sense, and draws their ways on the ground. One character
 * is chosen at a time; the text properties and the forced attack work on that choice and check
 * first that it is still alive. The ground and round views are components on entities of their
 * own: their presence is the on state, and they draw again in each late frame. The second class
 * flips two static switches for street cleaners.
 */
using Vorn.Project.AI.BehaviourTree;
using Vorn.Project.LookAtSpotLight;

namespace Vorn.Project;

/// <summary>Looks over the shoulder of those who live in the town.</summary>
public sealed class NpcOptions : IDebugCategory
{
    /// <summary>
    /// May outlive the character it points to, because nothing clears it when that one is
    /// destroyed. Check it with Alive before use.
    /// </summary>
    private Component? _chosen;

    public string CategoryName => "NPCs";

    /// <summary>How many there are, think at the moment, and are in the picture.</summary>
    public string Enemies => $"{NpcBehaviourBrainStats.EnemyCount}, {NpcBehaviourBrainStats.ActiveEnemyCount} active, {NpcBehaviourBrainStats.VisibleEnemyCount} in view";

    /// <summary>Over each goon, what it is doing; on the ground, its way and how far it sees and hears.</summary>
    public bool Display_NPC_DebugGraphics
    {
        get => NpcBehaviourBrain.DebugGraphicsEnabled;
        set
        {
            NpcBehaviourBrain.SetDebugGraphics(value);
            // Drawing is shared with the forecasts. Turning this display off while they are shown
            // must leave it on, or they would vanish as well.
            DebugDraw.Enabled = value || Forecasts.AreShown;
        }
    }

    /// <summary>Around the pawn; ground of one colour hangs together.</summary>
    public bool Display_Walkable_Ground { get => FindFirst<WalkableGroundView>() != null; set => Show<WalkableGroundView>(value); }

    /// <summary>Where goons, cleaners and neighbours go; a stroke on the ground shows where a goon looks while it waits.</summary>
    public bool Display_Rounds { get => FindFirst<RoundsView>() != null; set => Show<RoundsView>(value); }

    /// <summary>The nearest first.</summary>
    public void Choose_Next_Character()
    {
        // Without a main camera, distances are measured from the origin.
        var from = Camera.Main?.Transform.Position ?? default;
        var all = NpcBehaviourBrain.Instance.NPCs.Select(static npc => npc.Npc).Concat<Component>(StreetCleanerManager.All)
            .Concat(FindAll<AmbientNpcController>()).Concat(FindAll<AnimationBehaviourTree>()).Where(Alive)
            .OrderBy(one => Vector3.DistanceSquared(one.Transform.Position, from)).ToList();
        // The list is sorted anew on each press. No choice, or one that is gone, gives index -1,
        // and -1 + 1 picks the nearest. With three characters the last has index 2, and 3 % 3
        // leads back to 0. The check for an empty list keeps the remainder from dividing by zero.
        _chosen = all.Count == 0 ? null : all[(all.IndexOf(_chosen!) + 1) % all.Count];
    }

    public string Character => Alive(_chosen) ? $"{_chosen.Name}, {Vector3.Distance(_chosen.Transform.Position, Camera.Main?.Transform.Position ?? default):0} m away" : "none";

    /// <summary>
    /// A neighbour that is not spawned fails its pattern and falls through to the empty text, so
    /// its current state is not read.
    /// </summary>
    public string Branch => !Alive(_chosen) ? "" : _chosen switch
    {
        NpcBehaviourRunner goon => GoonThoughts.Branch(goon.Tree),
        StreetCleanerController cleaner => cleaner.CurrentState?.Name ?? "",
        AmbientNpcController { IsSpawned: true } neighbour => neighbour.CurrentState.Name,
        AnimationBehaviourTree seller => GoonThoughts.Branch(seller.Tree),
        _ => "",
    };

    /// <summary>
    /// Movement is asked before mere presence, so a running child is reported as such even when it
    /// is also in range.
    /// </summary>
    public string Senses => !Alive(_chosen) ? "" : _chosen switch
    {
        NpcBehaviourRunner goon => GoonThoughts.Senses(goon),
        StreetCleanerController cleaner => cleaner.DescribeSenses(),
        AmbientNpcController neighbour => neighbour.SeesPawnMove ? "the child runs about" : neighbour.PawnInRange ? "the child stands here" : "nobody",
        _ => "",
    };

    /// <summary>Lets a chosen goon charge from where it is.</summary>
    public void Force_Attack()
    {
        // Does nothing unless the choice is a living goon that already has a blackboard.
        if (Alive(_chosen) && _chosen is NpcBehaviourRunner { Blackboard: { } board })
            board.ForceAttack();
    }

    private static void Show<T>(bool on) where T : Component, new()
    {
        if (on)
            new Entity(typeof(T).Name).Add<T>();
        else if (FindFirst<T>() is { } view)
            Destroy(view.Entity);
    }

    private sealed class RoundsView : Component
    {
        /// <summary>
        /// Lifts the lines a little, so that they do not lie in the ground itself.
        /// </summary>
        private static readonly Vector3 AboveGround = new(0, 0.15f, 0);

        protected override void OnLateFrame()
        {
            foreach (var patrol in FindAll<GoonPatrol>())
            {
                // Only a patrol of type Loop is closed; others are drawn as an open line.
                Draw([.. patrol.PatrolPoints.Select(static point => point.WorldPosition)], Color.Yellow, patrol.Type == GoonPatrol.PatrolType.Loop);
                foreach (var point in patrol.PatrolPoints)
                    if (point.StayTime > 0)
                        DrawOnce.Line(point.WorldPosition + AboveGround, point.WorldPosition + AboveGround + Vector3.Transform(Vector3.UnitZ, point.Rotation), Color.White);
            }
            // These paths start at their own position, which is put before the cloned points, and
            // are always closed.
            foreach (var path in FindAll<PatrolPath>())
                Draw([path.Transform.Position, .. path.GetPathClone()], Color.Green, isLoop: true);
        }

        private static void Draw(IReadOnlyList<Vector3> round, Color color, bool isLoop)
        {
            // Each step draws the line that ends at point i. With three points a loop draws 2-0,
            // 0-1 and 1-2, where ^1 stands for the last point; an open way starts at 1 and leaves
            // out 2-0. An empty round draws nothing.
            for (var i = isLoop ? 0 : 1; i < round.Count; i++)
                DrawOnce.Line(round[i == 0 ? ^1 : i - 1] + AboveGround, round[i] + AboveGround, color);
        }
    }

    private sealed class WalkableGroundView : Component
    {
        private const float Reach = 14;

        protected override void OnLateFrame()
        {
            // The pawn comes first, then the camera, then the origin, so the view also works in a
            // scene without a pawn.
            var around = FindFirst<Pawn.PawnMotor>()?.Transform.Position ?? Camera.Main?.Transform.Position ?? default;
            foreach (var grid in FindAll<NavigationGrid>())
                grid.Draw(around, Reach);
        }
    }
}

public sealed class StreetCleanerOptions : IDebugCategory
{
    public string CategoryName => "Y Legacy - Street Cleaners";

    // Each press turns it over, whatever it asks for.
    public bool ToggleStreetCleanersAllowed
    {
        get => StreetCleanerController.DebugAllowStreetCleaners;
        // The assignment yields the flipped flag, so the instances receive the new value and not
        // the old one.
        set => StreetCleanerController.SetActiveForAllInstances(StreetCleanerController.DebugAllowStreetCleaners = !StreetCleanerController.DebugAllowStreetCleaners);
    }

    public bool ToggleStreetCleanerSpotlightCullingNothing { get => Spot.SpotLightCullingNothing; set => Spot.SpotLightCullingNothing = !Spot.SpotLightCullingNothing; }
}
