/*
 * Switches a list of entities on or off together, or switches on one random pick and the rest off.
 */
namespace Vorn.Project;

/// <summary>Shows a set of objects, or any one of them.</summary>
public sealed class SetObjectsActiveStates : Component
{
    [Authored] private List<Entity> _objects = [];
    [Authored] private bool _startOn;
    [Authored] private bool _randomiseOnActive;

    private bool _on;

    public void SetActiveStates(bool on)
    {
        // Asking again for the same state must not draw a new random object.
        if (on == _on)
            return;
        _on = on;
        // Null means that all follow the wanted state.
        var chosen = on && _randomiseOnActive && _objects.Count > 0 ? RandomUtilities.RandomElement(_objects) : null;
        foreach (var thing in _objects)
            thing.SetActive(chosen == null ? on : thing == chosen);
    }

    protected override void OnEnabled() => SetActiveStates(_startOn);
}
