/*
 * Keeps the state of one paintable wall and passes it on to its graphics, price, marker and camera
 * target. Construct gives the wall its price and its interact handler; after that the tag phase
 * says whether it can be painted or what is on it, NotifyAffordable whether it can be paid for,
 * and SetTagging whether it is being painted right now. Each of these changes calls
 * RefreshInteractability, which works out what is visible and usable. For a word,
 * SetCurrentTagStateData has to be called before the phase becomes HasWordGraffiti.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A wall that can be painted.</summary>
public sealed class GraffitiObject : SceneObject<GraffitiObject>, IAutoRenamable
{
    [Authored] private GraffitiObjectConfig? _config;
    [Authored] private GraffitiObjectGraphics _graphics = null!;
    [Authored] private PointOfInterest? _pointOfInterest;
    [Authored] private CameraFocusTarget? _cameraFocusTarget;

    /// <summary>It has been painted on.</summary>
    [Authored] public Hook OnCompleted = new();

    private Entity? _characterGraffiti;
    private bool _isTaggingObject;
    /// <summary>
    /// Until Construct has run there is no price or handler, so changes of highlight are ignored.
    /// </summary>
    private bool _constructed;
    private int _cost;
    private GraffitiObjectSystemPhase _currentPhase;
    private GraffitiObjectTagPhase _currentTagPhase;
    private TagState? _currentTagState;

    public GraffitiObjectConfig? Config => _config;

    /// <summary>None before the wall takes part in an area.</summary>
    public CurrencyValueConfig? CurrencyValueConfig { get; private set; }
    public Zone? ParentZone { get; private set; }
    /// <summary>
    /// Fixed at the first read: a config given to SetUp after that no longer changes the id.
    /// </summary>
    public string ObjectId => field ??= _config?.Id ?? Name;
    public bool EnabledForTagging => _currentTagPhase == GraffitiObjectTagPhase.Taggable;
    public bool IsAffordable { get; private set; }
    public Transform RewardSpawnTransform => _graphics.WorldArMarker.Transform;

    public string GetAutoRenamableName() => _config?.Id ?? Name;

    /// <summary>For towns, which know their walls from a list.</summary>
    public void SetUp(GraffitiObjectConfig config) => _config = config;

    /// <param name="interactHandler">Answers whether the wall may be painted now.</param>
    public void Construct(Entity? characterGraffiti, Func<GraffitiObject, bool> interactHandler, CurrencyConfig currency)
    {
        _graphics.WorldArMarker.InteractHandler = () => interactHandler(this);
        (_characterGraffiti, ParentZone) = (characterGraffiti, GetInParents<Zone>());
        // Rolled once per Construct, so the price stays the same until the wall is constructed
        // again. Without a config or multipliers it is 0.
        _cost = _config?.Multipliers?.RollCost() ?? 0;
        var price = new CurrencyValueConfig { Config = currency, Amount = _cost };
        CurrencyValueConfig = price;
        _graphics.PriceView.SetCurrencyValue(price);
        _constructed = true;
    }

    public void SetGraffitiObjectTagPhase(GraffitiObjectTagPhase phase)
    {
        // Setting the same phase twice does nothing, which also keeps OnCompleted from being
        // raised again for the same paint.
        if (phase == _currentTagPhase)
            return;
        // Stored before the refresh, which reads it through EnabledForTagging.
        _currentTagPhase = phase;
        RefreshInteractability();
        switch (phase)
        {
            case GraffitiObjectTagPhase.Disabled:
                break;
            case GraffitiObjectTagPhase.Taggable:
                _graphics.SetPropaganda();
                break;
            case GraffitiObjectTagPhase.HasWordGraffiti:
                // The stored word is used up here, so it cannot show again on a later change.
                // Without one, nothing is drawn, but OnCompleted is still raised.
                if (_currentTagState is { } state)
                    _graphics.SetWordGraffiti(state.Word!, state.Word2, (WordActivityType)state.WordActivityId, state.TemplateId);
                _currentTagState = null;
                OnCompleted.Raise();
                break;
            case GraffitiObjectTagPhase.HasCharacterGraffiti:
                _graphics.ApplyCharacterGraffiti(_characterGraffiti);
                OnCompleted.Raise();
                break;
            case GraffitiObjectTagPhase.HasFriendlyGraffiti:
                _graphics.SetFriendlyGraffiti();
                break;
            default:
                Log.Error($"No handling found for GraffitiObjectTagPhase {phase}! Setting to disabled!", this);
                // Ends after one more call: the unknown phase is already stored, so Disabled
                // counts as a change and has a case of its own.
                SetGraffitiObjectTagPhase(GraffitiObjectTagPhase.Disabled);
                break;
        }
    }

    public void SetPhase(GraffitiObjectSystemPhase phase)
    {
        if (phase == _currentPhase)
            return;
        _currentPhase = phase;
        _graphics.SetPhase(phase);
        // Each phase has its own hooks for affordable and unaffordable, so the new one must be
        // told even though the answer has not changed.
        TellAffordable();
    }

    public void NotifyAffordable(bool affordable)
    {
        IsAffordable = affordable;
        TellAffordable();
        if (_pointOfInterest != null)
            (_pointOfInterest.Tracked, _pointOfInterest.ForcePing) = (affordable, affordable);
        RefreshInteractability();
    }

    /// <summary>The child has paid: the posters fall, and paint is on the wall before the word is.</summary>
    public void HidePropagandaAndEnableGraffitiBackground()
    {
        _graphics.TearPostersDown();
        _graphics.HideObjects(hasGraffiti: true);
        // A padding wall gets no word, so the background for one stays off.
        if (_currentPhase != GraffitiObjectSystemPhase.Padding)
            _graphics.EnableGraffitiBackground(true);
    }

    /// <summary>Games that lie over the wall hide the paint, until the wall gets its word.</summary>
    public void SetFreshPaintVisible(bool visible) => _graphics.HideObjects(hasGraffiti: visible);

    public void StartTaggingWalls() => SetTagging(true);

    /// <summary>A wall that has stayed without paint gets its posters back.</summary>
    public void ExitTaggingWall()
    {
        SetTagging(false);
        // Still Taggable means that no paint was put on; a painted wall has moved to another phase
        // and keeps its picture.
        if (EnabledForTagging)
            _graphics.SetPropaganda();
    }

    public void TriggerInWorldGraffitiCloud() => _graphics.TriggerInWorldGraffitiCloud();

    public int GetRandomTemplateId() => RandomUtilities.Range(0, _graphics.TemplateCount);

    public void SetCharacterGraffiti(Entity characterGraffiti) => _characterGraffiti = characterGraffiti;

    public void SetCurrentTagStateData(TagState state) => _currentTagState = state;

    public void DebugSetWordGraffiti(string word, string? secondaryWord, WordActivityType activity, int styleIndex) =>
        _graphics.SetWordGraffiti(word, secondaryWord, activity, styleIndex);

    protected override void OnCreated()
    {
        if (_config == null)
            Log.Error($"{Name} is missing GraffitiObjectConfig", this);
        _graphics.WorldArMarker.OnHighlightChanged += OnHighlightChanged;
        _graphics.EnableCamera(false);
        RefreshInteractability();
    }

    protected override void OnRemoved() => _graphics.WorldArMarker.OnHighlightChanged -= OnHighlightChanged;

    private void OnHighlightChanged(bool highlighted)
    {
        if (_constructed)
            RefreshInteractability();
    }

    private void SetTagging(bool tagging)
    {
        _isTaggingObject = tagging;
        _graphics.EnableCamera(tagging);
        RefreshInteractability();
    }

    /// <summary>
    /// Raises nothing while the graphics have no current phase.
    /// </summary>
    private void TellAffordable() =>
        (IsAffordable ? _graphics.CurrentPhaseOrNull?.PhaseAffordable : _graphics.CurrentPhaseOrNull?.PhaseUnaffordable)?.Raise();

    private void RefreshInteractability()
    {
        // Visible and usable are separate: a taggable wall that costs too much still shows its
        // marker and price, but its marker cannot be used. While the wall is being painted, all of
        // them are hidden.
        var isVisible = EnabledForTagging && !_isTaggingObject;
        _graphics.SetPriceViewVisible(isVisible);
        if (_pointOfInterest != null)
            _pointOfInterest.Enabled = isVisible;
        if (_cameraFocusTarget != null)
            _cameraFocusTarget.Enabled = isVisible;
        // Switched only on a real change, since the marker's own highlight event also leads here.
        if (_graphics.WorldArMarker.Enabled != isVisible)
            _graphics.WorldArMarker.SetActive(isVisible);
        _graphics.WorldArMarker.Interactable = EnabledForTagging && IsAffordable;
    }
}
