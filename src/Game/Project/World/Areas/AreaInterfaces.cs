using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>How world objects of every subsystem take part in the life of an area.</summary>
public interface IAreaLogicHandler
{
    /// <summary>Hears of zones and areas even while its own zone is locked.</summary>
    bool ActiveWhileZoneIsLocked { get; }

    /// <summary>The area stands; the starting zone was entered before.</summary>
    void AreaEntered(AreaContext areaContext, Area area) { }

    /// <summary>Any zone of the area, not only the handler's own.</summary>
    void ZoneEntered(Zone zone) { }
    void ZoneUnlocked(Zone zone) { }

    /// <summary>Every frame of play; for the systems of the area logic only.</summary>
    void FrameUpdate() { }

    /// <summary>Every physics step of play; for objects in zones only.</summary>
    void FrameFixedUpdate() { }
    void AreaUnloading() { }
    void OnEnabledForFrameUpdateChanged(bool newState) { }
}

/// <summary>Reacts to the number of word stars that the child has collected.</summary>
public interface IWordStarProfileView
{
    /// <param name="beforeAreaEnter">True for the call made while the area is being entered.</param>
    void WordStarsChanged(int stars, bool beforeAreaEnter);
}

public interface ITimeOfDayChangedHandler
{
    void TimeOfDayChanged(SceneTimeOfDay timeOfDay);
}

/// <summary>An area with what the child's progress says of it.</summary>
public readonly record struct AreaContext(AreaConfig Config, AreaState State);

/// <summary>A zone that the child may enter.</summary>
public readonly record struct ZoneConfig(string ZoneId);
