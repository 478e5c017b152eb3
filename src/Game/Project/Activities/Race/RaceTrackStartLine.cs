/*
 * Switches two lists of entities in opposite directions with one flag, so that one stands for an
 * open race and the other for a closed one; from creation it is closed until SetAvailability is
 * called.
 */
namespace Vorn.Project;

/// <summary>Shows whether a race can be run here now.</summary>
public sealed class RaceTrackStartLine : Component
{
    [Authored] private bool _shouldBeVisibleWhenRaceNotActive;
    [Authored] private List<Entity> _availableObjects = [];
    [Authored] private List<Entity> _unAvailableObjects = [];

    public bool ShouldBeVisibleWhenRaceNotActive => _shouldBeVisibleWhenRaceNotActive;

    public void SetAvailability(bool available)
    {
        _availableObjects.ForEach(element => element.SetActive(available));
        _unAvailableObjects.ForEach(element => element.SetActive(!available));
    }

    protected override void OnCreated() => SetAvailability(false);
}
