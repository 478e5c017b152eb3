namespace Vorn.Project;

/// <summary>One bubble of a sequence.</summary>
[AuthoredRecord]
public struct FtueMessageSequenceStep
{
    public string HudMessageText;
    public Entity? HudMessageGraphicsTemplate;
    public Entity? HudMessageIconOverrideOrNull;
    public bool ReverseAlignment;
    public bool MuteMusic;
    public AudioEvent? VoiceAudioEvent;
}

/// <summary>Bubbles one after the other, each with a tap: on arrival, when it is switched on, or when a volume is crossed.</summary>
public sealed class FtueMessageAreaTrigger : Component, IAreaLogicHandler
{
    public enum TriggerType { PawnEnter, PawnExit }

    [Authored] private FtueId? _ftueId;
    [Authored] private bool _ignoreWhenCompleted = true;
    [Authored] private bool _fullscreen = true;

    /// <summary>Names a mix that goes on with each bubble; empty for none.</summary>
    [Authored] private string _musicTrack = "";

    /// <summary>Seconds; 0 or less for the bubble's own.</summary>
    [Authored] private float _tapToContinueDelay = -1;
    [Authored] private List<FtueMessageSequenceStep> _ftueMessageSequenceSteps = [];
    [Authored] private FtueId? _initiatesFtueOnContinue;

    /// <summary>What the words speak of: a star leads to the nearest one while they are said.</summary>
    [Authored] private FtueElementId? _pointsTo;
    [Authored] private PawnTrigger? _optionalTrigger;
    [Authored] private TriggerType _triggerType;

    private bool _hasEnteredArea;
    private int _sequenceStepIndex;

    public bool ActiveWhileZoneIsLocked => false;

    void IAreaLogicHandler.AreaEntered(AreaContext areaContext, Area area)
    {
        _hasEnteredArea = true;
        if (Entity.ActiveInScene && _optionalTrigger == null)
            BeginInPlay();
    }

    protected override void OnCreated()
    {
        if (_optionalTrigger == null)
            return;
        if (_triggerType == TriggerType.PawnEnter)
            _optionalTrigger.OnPawnEnter += _ => BeginInPlay();
        else
            _optionalTrigger.OnPawnExit += _ => BeginInPlay();
    }

    protected override void OnEnabled()
    {
        if (_hasEnteredArea && _optionalTrigger == null)
            BeginInPlay();
    }

    private void BeginInPlay() => InPlay.Do(this, static () => true, Begin);

    private void Begin()
    {
        Log.Info($"FtueAreaTrigger: {Name}");
        _sequenceStepIndex = 0;
        if (_ftueId is { IsCompleted: true } && _ignoreWhenCompleted)
            return;
        if (_ftueMessageSequenceSteps.Count == 0)
        {
            Log.Warning($"FtueAreaTrigger: {Name} has nothing to say.", this);
            return;
        }
        if (_musicTrack.Length > 0)
            MusicController.Instance?.StartFTUEMusic(_musicTrack);
        ShowStep();
        if (_pointsTo != null)
            new PointTheWayEvent(_pointsTo).Raise();
    }

    private void ShowStep()
    {
        var step = _ftueMessageSequenceSteps[_sequenceStepIndex];
        FtueSystem.Instance.ShowHudMessage(new()
        {
            Message = step.HudMessageText,
            Image = step.HudMessageGraphicsTemplate,
            IconOverride = step.HudMessageIconOverrideOrNull,
            RequiresTapToContinue = true,
            Fullscreen = _fullscreen,
            ReverseAlignment = step.ReverseAlignment,
            VoiceAudioEvent = step.VoiceAudioEvent,
            MuteMusic = step.MuteMusic,
            TapToContinueDelayOverride = _tapToContinueDelay > 0 ? _tapToContinueDelay : null,
            TapToContinueCallback = GoOn,
        });
    }

    private void GoOn()
    {
        // Otherwise the next bubble of a place that was left would speak in the new one.
        if (!Alive(this))
            return;
        if (++_sequenceStepIndex < _ftueMessageSequenceSteps.Count)
        {
            ShowStep();
            if (_musicTrack.Length > 0)
                MusicController.Instance?.AdvanceFTUEMusic(_musicTrack);
            return;
        }
        FtueSystem.Instance.HideHudMessage();
        _ftueId?.Complete();
        if (_initiatesFtueOnContinue is { } next)
            next.Initiate();
    }
}
