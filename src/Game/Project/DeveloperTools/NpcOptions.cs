using Vorn.Project.LookAtSpotLight;

namespace Vorn.Project;

/// <summary>Looks over the shoulder of those who live in the town.</summary>
public sealed class NpcOptions : IDebugCategory
{
    private Component? _chosen;

    public string CategoryName => "NPCs";

    /// <summary>Over each goon, what it is doing; on the ground, its way and how far it sees and hears.</summary>
    public bool Display_NPC_DebugGraphics { get => NpcBehaviourBrain.DebugGraphicsEnabled; set => NpcBehaviourBrain.SetDebugGraphics(DebugDraw.Enabled = value); }

    /// <summary>Around the pawn; ground of one colour hangs together.</summary>
    public bool Display_Walkable_Ground
    {
        get => FindFirst<WalkableGroundView>() != null;
        set
        {
            if (value)
                new Entity("Walkable ground").Add<WalkableGroundView>();
            else if (FindFirst<WalkableGroundView>() is { } view)
                Destroy(view.Entity);
        }
    }

    /// <summary>The nearest first.</summary>
    public void Choose_Next_Character()
    {
        var from = Camera.Main?.Transform.Position ?? default;
        var all = NpcBehaviourBrain.Instance.NPCs.Concat<Component>(StreetCleanerManager.All).Where(Alive)
            .OrderBy(one => Vector3.DistanceSquared(one.Transform.Position, from)).ToList();
        _chosen = all.Count == 0 ? null : all[(all.IndexOf(_chosen!) + 1) % all.Count];
    }

    public string Character => Alive(_chosen) ? $"{_chosen.Name}, {Vector3.Distance(_chosen.Transform.Position, Camera.Main?.Transform.Position ?? default):0} m away" : "none";

    public string Branch => !Alive(_chosen) ? "" : _chosen switch
    {
        NpcBehaviourRunner goon => GoonThoughts.Branch(goon),
        StreetCleanerController cleaner => cleaner.CurrentState?.Name ?? "",
        _ => "",
    };

    public string Senses => !Alive(_chosen) ? "" : _chosen switch
    {
        NpcBehaviourRunner goon => GoonThoughts.Senses(goon),
        StreetCleanerController cleaner => cleaner.DescribeSenses(),
        _ => "",
    };

    private sealed class WalkableGroundView : Component
    {
        private const float Reach = 14;

        protected override void OnLateFrame()
        {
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
        set => StreetCleanerController.SetActiveForAllInstances(StreetCleanerController.DebugAllowStreetCleaners = !StreetCleanerController.DebugAllowStreetCleaners);
    }

    public bool ToggleStreetCleanerSpotlightCullingNothing { get => Spot.SpotLightCullingNothing; set => Spot.SpotLightCullingNothing = !Spot.SpotLightCullingNothing; }
}
