using System.Globalization;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A count out of a total, the total smaller.</summary>
public sealed class CappedAmountView : Component
{
    [Authored] public Label? CountLabel;
    [Authored] public string LabelFmt = "{0}<alpha=#cc><size=\"20\">/{1}";

    public void UpdateCount(int count, int total) => CountLabel!.Text = string.Format(CultureInfo.InvariantCulture, LabelFmt, count, total);
}

public sealed class DescriptionDisplayWidget : Component
{
    [Authored] public Label? NameLabel;
    [Authored] public Label? DescriptionLabel;

    public void SetName(string name) => NameLabel!.Text = name;
    public void SetDescription(string text) => DescriptionLabel!.Text = text;
    public void Set(string name, string description) => (NameLabel!.Text, DescriptionLabel!.Text) = (name, description);
    public void ClearLabels() => Set("", "");
}

public sealed class SpeedHudView : Component
{
    [Authored] private Label? _speedText;

    private int _shown = int.MinValue;

    /// <summary>Halves go to the even neighbour.</summary>
    public void SetSpeed(float speed)
    {
        var rounded = (int)MathF.Round(speed);
        if (rounded == _shown)
            return;
        _shown = rounded;
        _speedText!.Text = rounded.ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>Switches between walking and riding; shows what it switches to.</summary>
public sealed class TransitModeHudView : Component
{
    [Authored] private VornButton? _button;
    [Authored] private Image? _transitModeImage;
    [Authored] private Image? _hotkeyImage;
    [Authored] private Sprite? _parkourSprite;
    [Authored] private Sprite? _vehicleSprite;

    public VornButton Button => _button!;

    public void SetSprite(TransitMode mode)
    {
        _transitModeImage!.Sprite = mode == TransitMode.Vehicle ? _parkourSprite : OwnVehicleView.Picture ?? _vehicleSprite;
        if (_hotkeyImage != null)
            _hotkeyImage.Sprite = _transitModeImage.Sprite;
    }
}

/// <summary>The way back to the hub: a button for fingers, or the picture of a key.</summary>
public sealed class QuickTravelHudView : Component
{
    [Authored] public Entity Root = null!;
    [Authored] public VornButton QuickTravelButton = null!;

    /// <summary>All is done here: it is time to go.</summary>
    [Authored] public Entity? HighLight;

    protected override void OnCreated()
    {
        HighLight?.SetActive(false);
        GameEventChannel<ActivityChanged>.Instance.AddListener(OnActivityChanged);
    }

    protected override void OnRemoved() => GameEventChannel<ActivityChanged>.Instance.RemoveListener(OnActivityChanged);

    private void OnActivityChanged(ActivityChanged change) => HighLight?.SetActive(change.Activity is { ProgressState.Completed: true });
}

/// <summary>Tells the child how many stars are still missing for what it tried to open, and what it has opened.</summary>
public sealed class UnlockHudView : Component
{
    [Authored] private AnnouncementConfig? _notEnoughStarsAnnouncement;
    [Authored] private AnnouncementConfig? _placeOpenedAnnouncement;

    private readonly Listening _listening = new();
    private PlaceOpenedEvent? _opened;

    protected override void OnCreated()
    {
        _listening.To<PlaceOpenedEvent>(OnPlaceOpened);
        // Whoever stands in it already need not be told.
        _listening.To<LoadAreaEvent>(_ => _opened = null);
        _listening.To<LoadAreaWithActivityEvent>(_ => _opened = null);
        _listening.To<GoToHubworldEvent>(_ => _opened = null);
        _listening.To<StartNewSessionEvent>(_ => _opened = null);
    }

    protected override void OnRemoved() => _listening.Dispose();

    protected override void OnEnabled()
    {
        GameEventChannel<NotEnoughProgressToUnlockEvent>.Instance.AddListener(OnNotEnoughProgress);
        // The camera has taken the HUD away before the child was told.
        if (_opened != null)
            Start(TellWhatOpened());
    }

    protected override void OnDisabled() => GameEventChannel<NotEnoughProgressToUnlockEvent>.Instance.RemoveListener(OnNotEnoughProgress);

    private void OnPlaceOpened(PlaceOpenedEvent place)
    {
        _opened = place;
        if (Entity.ActiveInScene)
            Start(TellWhatOpened());
    }

    private System.Collections.IEnumerator TellWhatOpened()
    {
        var place = _opened!.Value;
        yield return Wait.Seconds(place.Calm);
        if (_opened != place)
            yield break;
        _opened = null;
        _placeOpenedAnnouncement?.RaiseGameEventWithMessageFormat(place.Name);
    }

    private void OnNotEnoughProgress(NotEnoughProgressToUnlockEvent progress) =>
        _notEnoughStarsAnnouncement?.RaiseGameEventWithMessageFormat(progress.TargetStars - progress.CurrentStars);
}

/// <summary>The face of the character that the child plays.</summary>
public sealed class OwnFaceView : Component
{
    [Authored] private SpriteLoaderAsync _face = null!;

    private CharacterProfileController? _character;

    protected override void OnStarted()
    {
        _character = GameSceneController.Instance!.Profile.Character;
        _character.OnSelectionChanged += Show;
        if (_character.CurrentCharacterConfig is { } current)
            Show(current, null);
    }

    protected override void OnRemoved()
    {
        if (_character != null)
            _character.OnSelectionChanged -= Show;
    }

    private void Show(CharacterConfig character, GearSet? gear) => _face.LoadSprite(character.IconReference);
}

/// <summary>The vehicle that the child has chosen: who can't read looks for that one.</summary>
public sealed class OwnVehicleView : Component
{
    [Authored] private Image _image = null!;

    /// <summary>None without a game.</summary>
    public static Sprite? Picture => GameSceneController.Instance?.Profile.Character.CurrentVehicleConfig?.IconReference.Load().WaitForCompletion();

    /// <summary>Also when the child comes back from its room, where it may have chosen another.</summary>
    protected override void OnEnabled() => _image.Sprite = Picture ?? _image.Sprite;
}
