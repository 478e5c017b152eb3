/*
 * Keeps a street character hidden until SpawnAt sets it down, then lets it speak one line for each
 * successful use of its marker. RefreshWordStars has to follow SpawnAt, since the lines come from
 * the config of the current place. ShowNextBark locks the marker and raises a popup, whose
 * completion runs EndBark, which moves on to the next line and unlocks the marker. Subclasses join
 * in through the empty virtual hooks.
 */
namespace Vorn.Project;

/// <summary>Somebody in the street who can be spoken to. Hidden until it is set down at a place.</summary>
public abstract class AmbientCharacterControllerBase : Component
{
    private const int NoMessage = -1;

    [Authored] private WorldArMarker? _marker;

    private List<AmbientCharacterDialogueConfig.DialogueData> _currentDialogueData = [];
    /// <summary>
    /// Index into _currentDialogueData, and NoMessage while that list is empty; the marker's
    /// InteractHandler and ShowNextBark both rely on this.
    /// </summary>
    private int _lastMessageIndex = NoMessage;
    private int _lastKnownStarCount = -1;

    public abstract string PrettyName { get; }
    public abstract string AmbientCharacterId { get; }
    public bool IsSpawned => CurrentSpawnPoint != null;
    public WorldArMarker? Marker => _marker;
    protected AmbientCharacterSpawnPoint? CurrentSpawnPoint { get; private set; }

    public void SpawnAt(AmbientCharacterSpawnPoint point)
    {
        // The marker wakes for the first time, and tells that it is not meant.
        Entity.SetActive(true);
        CurrentSpawnPoint = point;
        var place = point.GetSpawnTransform();
        Transform.Place(place.Position, place.Rotation);
        OnSpawned(point);
    }

    public void Despawn()
    {
        if (!IsSpawned)
            return;
        // The hook runs while the entity is still active and CurrentSpawnPoint still set, so a
        // subclass can use both.
        OnDespawned();
        Entity.SetActive(false);
        CurrentSpawnPoint = null;
    }

    /// <summary>Begins at any line, and goes on from there.</summary>
    public void RefreshWordStars(int count)
    {
        _lastKnownStarCount = count;
        _currentDialogueData = CurrentSpawnPoint?.Config?.AmbientCharacterDialogueConfig?.GetDialogueData(count) ?? [];
        _lastMessageIndex = _currentDialogueData.Count == 0 ? NoMessage : RandomUtilities.Range(0, _currentDialogueData.Count);
    }

    public void ShowNextBark()
    {
        if (_lastMessageIndex == NoMessage)
            return;
        OnStartedTalking();
        _marker!.Interactable = false;
        // The line is held here because RefreshWordStars may swap the list while the popup is
        // open, and EndBark must complete the line that was shown.
        var (line, looks) = (_currentDialogueData[_lastMessageIndex], CurrentSpawnPoint!.Config!.AmbientCharacterDialogueConfig!);
        new ConversationPopupEvent
        {
            Message = line.InteractMessage,
            Title = PrettyName,
            AcceptButtonText = "Ok!",
            AudioEvent = line.audioEvent,
            DialogueSprite = looks.DialogueSprite,
            DialogueSpriteBkgColorOverride = looks.DialogueSpriteBkgColorOverride,
            OnCompleted = () => EndBark(line),
        }.Raise();
    }

    protected virtual void OnSpawned(AmbientCharacterSpawnPoint point) { }
    protected virtual void OnDespawned() { }
    protected virtual void OnStartedTalking() { }
    protected virtual void OnStoppedTalking() { }
    protected virtual void OnMarkerShow(PawnController pawn) { }
    protected virtual void OnMarkerHighlighChanged(bool isHighlighted) { }

    protected override void OnCreated()
    {
        if (_marker != null)
        {
            _marker.OnShow += OnMarkerShow;
            _marker.OnHighlightChanged += OnMarkerHighlighChanged;
            _marker.InteractHandler = () => _lastMessageIndex != NoMessage;
            _marker.OnInteractionSucceeded.Add(ShowNextBark);
        }
        Entity.SetActive(false);
    }

    private void EndBark(AmbientCharacterDialogueConfig.DialogueData line)
    {
        // The area may have changed behind the popup.
        if (!Alive(this) || !IsSpawned)
            return;
        if (line is { OptionalDialogueFtue: { } step, WasSaid: false })
        {
            step.Complete();
            // The refresh draws a random index, so the old one is put back. If B of a star group's
            // A, B, C was said at index 1, A and C remain, and (1 + 1) % 2 = 0 leads to A.
            var next = _lastMessageIndex;
            RefreshWordStars(_lastKnownStarCount);
            _lastMessageIndex = next;
        }
        _lastMessageIndex = _currentDialogueData.Count == 0 ? NoMessage : (_lastMessageIndex + 1) % _currentDialogueData.Count;
        _marker!.Interactable = true;
        OnStoppedTalking();
    }
}
