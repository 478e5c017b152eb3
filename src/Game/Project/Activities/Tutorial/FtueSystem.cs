using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Is told the state of its step when it registers and whenever that changes.</summary>
public interface IFtueEventHandler
{
    FtueId FtueId { get; }
    void SetFtueState(FtueStateType state);
}

/// <summary>A request for the tutorial's speech bubble.</summary>
public record struct FtueHudMessage
{
    public string Message;
    public Entity? Image;
    public Entity? IconOverride;
    public bool RequiresTapToContinue;
    public bool Fullscreen;
    public bool ReverseAlignment;
    public AudioEvent? VoiceAudioEvent;
    public bool MuteMusic;
    public bool MuteCharacterSFX;
    public Action? TapToContinueCallback;

    /// <summary>None leaves it to the bubble.</summary>
    public float? TapToContinueDelayOverride;
    public bool ShouldClearCompleteWordActivityOverlay;
}

/// <summary>Where the whole game reads and sets the steps of the tutorial. The states themselves stand in the child's progress.</summary>
public sealed class FtueSystem
{
    private readonly List<IFtueEventHandler> _handlers = [];
    private FtueProfileController? _ftueProfile;

    /// <summary>There from the start of the process, bound to a profile by the game scene.</summary>
    public static FtueSystem Instance { get; private set; } = new();

    public event Action<FtueHudMessage>? OnShowMessage;
    public event Action? OnHideMessage;
    public event Action? OnInitialized;

    public bool HasBeenInitiated => _ftueProfile != null;

    /// <summary>A new process, or a new loop in tests: nothing of the last one is left.</summary>
    public static void InitialiseSubSystem() => Instance = new();

    public void Construct(FtueProfileController ftueProfile)
    {
        if (_ftueProfile != null)
            _ftueProfile.OnFtueStateChanged -= HandleFtueStateChanged;
        // A new game scene brings listeners of its own.
        (OnShowMessage, OnHideMessage) = (null, null);
        _ftueProfile = ftueProfile;
        ftueProfile.OnFtueStateChanged += HandleFtueStateChanged;
        ftueProfile.NotifyAllFtueChanged();
        OnInitialized?.Invoke();
    }

    public void RegisterCompletedHandler(IFtueEventHandler handler)
    {
        _handlers.Add(handler);
        if (_ftueProfile != null)
            handler.SetFtueState(_ftueProfile.GetFtueState(handler.FtueId));
    }

    public void UnregisterCompletedHandler(IFtueEventHandler handler) => _handlers.Remove(handler);

    public FtueStateType GetFtueState(FtueId id) =>
        (_ftueProfile ?? throw new InvalidOperationException("The tutorial is not bound to a profile yet.")).GetFtueState(id);

    public void SetFtueState(FtueId id, FtueStateType state, string? context) => _ftueProfile?.SetFtueState(id, state, context);

    /// <summary>After a change of child: steps that the new one never reached have no stored state and would keep the look of the last child.</summary>
    public void TellAllHandlers()
    {
        foreach (var handler in _handlers.ToArray())
            handler.SetFtueState(GetFtueState(handler.FtueId));
    }

    public void ShowHudMessage(FtueHudMessage message) => OnShowMessage?.Invoke(message);

    public void HideHudMessage() => OnHideMessage?.Invoke();

    private void HandleFtueStateChanged(string id, FtueStateType state)
    {
        foreach (var handler in _handlers.ToArray())
            if (handler.FtueId.Id == id)
                handler.SetFtueState(state);
    }
}
