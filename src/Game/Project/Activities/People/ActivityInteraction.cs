/*
 * Keeps a character or object of an activity in one of four states and shows that state through
 * its marker, beam, point of interest and notification. Owners set the state with
 * SetInteractability, which passes a change on to Show, and hear through OnInteraction when the
 * marker is used. Each instance lists itself from creation to removal in a Register held by the
 * game loop, which is how others find it.
 */
namespace Vorn.Project;

/// <summary>
/// Hidden must stay first: a new instance has the default value 0 without anybody setting it.
/// </summary>
public enum ActivityInteractability { Hidden, InProgress, Interactable, Ambient }

/// <summary>Somebody or something that belongs to an activity; the activity says whether it can be spoken to.</summary>
public sealed class ActivityInteraction : Component
{
    [Authored] private ActivityType _activityType;
    [Authored] private InteractionGraphics _interactionGraphics = null!;
    [Authored] private NpcGraphics? _graphics;
    [Authored] private bool _initialActive;

    public event Action<PawnController?>? OnInteraction;

    /// <summary>Every one there is.</summary>
    public static IReadOnlyList<ActivityInteraction> ActivityInteractions => GameLoop.Current.Get<Register>().All;

    public ActivityType ActivityType => _activityType;
    public NpcGraphics? Graphics => _graphics;
    public ActivityInteractability ActivityInteractability { get; private set; }

    public void SetActive(bool active) => Entity.SetActive(active);

    /// <summary>
    /// Switches only the marker's own flag; the state and its other signs stay as they are.
    /// </summary>
    public void SetInteractability(bool interactable) => _interactionGraphics.InteractionMarker.Interactable = interactable;

    public void SetCelebration(bool celebrating) => _graphics?.AnimateSetCelebrating(celebrating);

    public void SetInteractability(ActivityInteractability interactability)
    {
        // Setting the same state again does nothing, which is why OnCreated calls Show directly
        // for the initial Hidden.
        if (interactability == ActivityInteractability)
            return;
        ActivityInteractability = interactability;
        Show(interactability);
    }

    protected override void OnCreated()
    {
        GameLoop.Current.Get<Register>().All.Add(this);
        Entity.SetActive(_initialActive);
        // It begins hidden, so it must look it.
        Show(ActivityInteractability);
        var marker = _interactionGraphics.InteractionMarker;
        marker.InteractHandler = () =>
        {
            OnInteraction?.Invoke(marker.Pawn);
            return true;
        };
    }

    protected override void OnRemoved() => GameLoop.Current.Get<Register>().All.Remove(this);

    /// <summary>
    /// Interactable turns everything on, InProgress leaves the marker and the notification, and
    /// Ambient the marker alone.
    /// </summary>
    private void Show(ActivityInteractability interactability)
    {
        var (graphics, isInteractable) = (_interactionGraphics, interactability == ActivityInteractability.Interactable);
        graphics.InteractionMarker.SetActive(interactability != ActivityInteractability.Hidden);
        graphics.PointOfInterest.Enabled = isInteractable;
        graphics.ObjectiveBeam.SetActive(isInteractable);
        graphics.NotificationRoot.SetActive(isInteractable || interactability == ActivityInteractability.InProgress);
        if (interactability == ActivityInteractability.Hidden)
            return;
        graphics.NotificationSpriteRenderer.Sprite = isInteractable ? graphics.FinishedSprite : graphics.InProgressSprite;
        (graphics.PointOfInterest.Tracked, graphics.PointOfInterest.ForcePing) = (isInteractable, isInteractable);
    }

    private sealed class Register
    {
        /// <summary>
        /// Handed out as the live list, so creating or removing an instance while somebody
        /// enumerates it makes the enumeration throw.
        /// </summary>
        public List<ActivityInteraction> All { get; } = [];
    }
}
