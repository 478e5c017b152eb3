using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Where the child is, and what has been done there.</summary>
public sealed class AreaOptions(AreaLogicSystem areaLogic, ProfileController profile, AreaOrderSystem areaOrder) : IDebugCategory
{
    private const string kDebugTeleportPositionName = "Debug_teleport_position";

    public string CategoryName => "Area";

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

    public void Set_Debug_Teleport_Position()
    {
        var pawn = FindFirst<PawnController>()!.Transform;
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
        motor.KillVelocity();
        motor.Teleport(point.Transform.Position, point.Transform.Rotation);
    }
}
