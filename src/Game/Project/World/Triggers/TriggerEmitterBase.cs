namespace Vorn.Project.TriggerSystem;

/// <summary>Turns something that happens in the game into a signal, for as long as its area is there.</summary>
public abstract class TriggerEmitterBase : Component, IAreaLogicHandler
{
    [Authored] protected TriggerBase? _output;
    [Authored] public bool ActiveWhileZoneIsLocked { get; set; } = true;

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        if (_output != null)
            OnAreaEntered(areaContext, _output);
    }

    protected abstract void OnAreaEntered(AreaContext areaContext, TriggerBase output);
}
