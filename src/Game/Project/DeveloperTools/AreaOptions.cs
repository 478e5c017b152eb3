/*
 * Offers console options that load, reload, unlock and inspect areas, and that mark a spot and
 * bring the pawn back to it. Each public member becomes one option of the category, so a new
 * public member is a new option. Loading goes through raised events, while lasting changes are
 * written to the profile. The loaded area doesn't pick those changes up by itself, so the options
 * that alter its graffiti, zones or gates end with Reload_Area.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Where the child is, and what has been done there.</summary>
public sealed class AreaOptions(
    AreaLogicSystem areaLogic, ProfileController profile, AreaOrderSystem areaOrder, GameConfig gameConfig, AreaScreenViewController areaScreen, SeasonViewController seasonScreen) : IDebugCategory
{
    private const string kDebugTeleportPositionName = "Debug_teleport_position";

    public string CategoryName => "Area";

    /// <summary>
    /// One button for each configured area. The explicit implementation keeps the list itself from
    /// being a public member, and so from being scanned as an option.
    /// </summary>
    IEnumerable<(string Name, Action Run)> IDebugCategory.Buttons => gameConfig.Areas.Select(area => ($"Go_To_{area.Id}", (Action)(() =>
    {
        DeveloperConsole.Current.HidePanel();
        new LoadAreaEvent { Area = area, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    })));

    public void Open_Area_Screen()
    {
        DeveloperConsole.Current.HidePanel();
        areaScreen.Open();
    }

    public void Open_Season_Screen()
    {
        DeveloperConsole.Current.HidePanel();
        seasonScreen.OpenSeasonView();
    }

    /// <summary>
    /// Null while no area is loaded; the zone below is null in the same way while there is no
    /// current zone.
    /// </summary>
    public string? Current_Area => areaLogic.CurrentArea?.AreaId;
    public string? Current_Zone => areaLogic.CurrentZone?.Id;

    public void Clear_GraffitiObjects()
    {
        profile.Area.DebugClearGraffitiStates();
        Reload_Area();
    }

    public void Lock_Zones()
    {
        profile.Area.DebugLockZonesInArea();
        Reload_Area();
    }

    public void Reload_Area() => areaLogic.DebugReloadCurrentArea();

    /// <summary>No area offers it by itself.</summary>
    public void Start_Sentence_Game() => new LoadAreaWithActivityEvent
    {
        Area = areaLogic.CurrentArea!.Config,
        ActivityOrNone = ActivityType.SentenceGame,
        AreaEnteredAction = AreaEnteredAction.Debug,
    }.Raise();

    public string Current_Area_Order => areaOrder.CurrentOrder.Name;

    /// <summary>With the stars for them, and without the tours that show each door.</summary>
    public void Unlock_All_Areas()
    {
        // The highest requirement covers all the lower ones, so only the gap to it is added: with
        // 30 needed and 12 collected that is 18, with 40 collected it is 0. DefaultIfEmpty makes
        // an order without requirements need 0 instead of throwing.
        var needed = areaOrder.CurrentOrder.AreaRequirements.Select(requirement => requirement.WordStarRequirement).DefaultIfEmpty().Max();
        profile.DebugAddWordStars(Math.Max(0, needed - profile.CollectedStarCount));
        profile.Ftue.DebugFinishFtue();
        profile.Area.DebugUnlockAllAreas();
        var start = gameConfig.StartingArea;
        // Gates and doors are looked up as objects in the loaded scene, so their sequences can be
        // completed only while the starting area is the current one. The stars and unlocked areas
        // above are kept either way.
        if (profile.Area.GetCurrentArea().Config.Id != start.Id)
        {
            Log.Info($"Unlocked all areas while not in {start.Name}, camera tours and gates will not be completed - go to {start.Name} and use this option again to skip camera-tours and gate-unlocks.");
            return;
        }
        foreach (var gate in FindAll<AreaGate>())
        {
            // A gate outside any zone has nothing to unlock in the profile, but its sequence is
            // still completed.
            if (gate.GetInParents<Zone>() is { } zone)
                profile.Area.UnlockZone(start.Id, zone.Id);
            gate.GateUnlockSequenceFtueId?.Complete();
        }
        foreach (var door in FindAll<AreaDoor>())
            door.DoorUnlockSequenceFtueId?.Complete();
        Log.Info($"Unlocked all areas while in {start.Name}, reloading area to update state.");
        Reload_Area();
    }

    /// <summary>Where platforms go, how high launch pads and wind lift, how a throw flies, where one arrives, and what pushes the pawn and the goons.</summary>
    public bool Draw_Debugs { get => Forecasts.AreShown; set => Forecasts.AreShown = value; }

    public void Set_Debug_Teleport_Position()
    {
        var pawn = FindFirst<PawnController>()!.Transform;
        // The marker is found by its name, so a second call moves the existing one instead of
        // adding another.
        var point = (FindByName(kDebugTeleportPositionName) ?? new Entity(kDebugTeleportPositionName)).Transform;
        (point.Rotation, point.Position) = (pawn.Rotation, pawn.Position);
    }

    public void Teleport_To_Debug_Position()
    {
        if (FindByName(kDebugTeleportPositionName) is not { } point)
        {
            Log.Error("Cant find teleport point object - make sure you create it first");
            return;
        }
        var motor = FindFirst<PawnMotor>()!;
        // Speed is taken away first, so that the pawn doesn't carry it on from the new place.
        motor.KillVelocity();
        motor.Teleport(point.Transform.Position, point.Transform.Rotation);
    }
}
