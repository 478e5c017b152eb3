/*
 * Opens a barrier by comparing the star display with a fixed cost, without saving anything.
 * OnCreated gives the display its target, and AreaEntered then reads it to set the locked look and
 * wire the marker. A later press either shakes the padlock or plays its opening, after which the
 * graphics switch to unlocked.
 */
namespace Vorn.Project;

/// <summary>A barrier that opens whenever there are stars enough. Nothing is stored: the stars say it all the next time.</summary>
public sealed class WordStarLimitGate : Component, IAreaLogicHandler, IWordStarProfileView
{
    [Authored] public int RequiredStars;
    [Authored] public WordStarLimitGateGraphics Graphics = null!;

    public bool ActiveWhileZoneIsLocked => true;

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        Graphics.SetLocked(!Graphics.RequirementDisplay.IsRequirementMet);
        Graphics.Marker.InteractHandler = Interact;
    }

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        // Only invites the child to open it; the barrier itself waits for a press. Once the
        // padlock has been unlocked, TriggerUnlockable does nothing.
        if (stars >= RequiredStars)
            Graphics.PadlockGraphics.TriggerUnlockable();
    }

    protected override void OnCreated() => Graphics.RequirementDisplay.TargetStars = RequiredStars;

    private bool Interact()
    {
        if (!Graphics.RequirementDisplay.IsRequirementMet)
        {
            Graphics.PadlockGraphics.Shake();
            Graphics.RaiseNotEnoughStarsMessage();
            return false;
        }
        Graphics.Marker.Entity.SetActive(false);
        // The switch waits for the padlock's callback, so the locked elements stay in place during
        // the animation.
        Graphics.PadlockGraphics.TriggerUnlock(() => Graphics.SetLocked(false));
        return true;
    }
}

public sealed class WordStarLimitGateGraphics : Component
{
    [Authored] public AnnouncementConfig? NotEnoughStarsMessage;
    [Authored] public WordStarRequirementDisplay RequirementDisplay = null!;
    [Authored] public WorldArMarker Marker = null!;
    [Authored] public PadlockGraphics PadlockGraphics = null!;
    [Authored] public Entity LockedElements = null!;
    [Authored] public Entity UnlockedElements = null!;

    /// <summary>
    /// The padlock skips its animation here. After a press it has already played, and on entering
    /// the area an open barrier should simply be open.
    /// </summary>
    public void SetLocked(bool locked)
    {
        LockedElements.SetActive(locked);
        UnlockedElements.SetActive(!locked);
        Marker.Enabled = locked;
        RequirementDisplay.Entity.SetActive(locked);
        if (locked)
            PadlockGraphics.TriggerLocked();
        else
            PadlockGraphics.TriggerUnlockNoFX();
    }

    /// <summary>
    /// Tells how many stars are missing: a target of 10 with 7 collected gives 3, and a surplus
    /// gives 0. Without a config no message is raised.
    /// </summary>
    public void RaiseNotEnoughStarsMessage() =>
        NotEnoughStarsMessage?.RaiseGameEventWithMessageFormat(Math.Max(0, RequirementDisplay.TargetStars - RequirementDisplay.CurrentStars));
}
