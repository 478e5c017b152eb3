using Vorn.Core.Interaction;

namespace Vorn.Project;

/// <summary>The button, or the picture of the key, that uses what the child stands in front of.</summary>
public sealed class WorldInteractionHudButton : Component
{
    [Authored] private HudButton? _button;
    [Authored] private Hook _onReady = new();
    [Authored] private Hook _onNotReady = new();
    [Authored] private Hook _onInteractionSucceded = new();
    [Authored] private Hook _onInteractionFailed = new();

    public HudButton? Button => _button;
    public Hook OnReady => _onReady;
    public Hook OnNotReady => _onNotReady;
    public Hook OnInteractionSucceded => _onInteractionSucceded;
    public Hook OnInteractionFailed => _onInteractionFailed;

    /// <summary>Raise it when another marker is meant, or none.</summary>
    public Hook OnWorldArMarkerUpdated { get; } = new();

    protected override void OnCreated()
    {
        OnWorldArMarkerUpdated.Add(() => (WorldArMarker.CurrentTarget is { InCombatState: false } ? _onReady : _onNotReady).Raise());
        _onNotReady.Raise();
    }
}
