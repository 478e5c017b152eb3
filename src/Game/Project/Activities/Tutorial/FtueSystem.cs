using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Where the whole game reads and sets the steps of the tutorial. The states themselves stand in the child's progress.</summary>
public sealed class FtueSystem
{
    private readonly List<IFtueEventHandler> _handlers = [];
    private FtueProfileController? _ftueProfile;
    private PnsManager? _pnsManager;

    /// <summary>There from the start of the run, bound to a profile by the game scene.</summary>
    public static FtueSystem Instance => GameLoop.Current.Get<FtueSystem>();

    public event Action<FtueHudMessage>? OnShowMessage;
    public event Action? OnHideMessage;

    /// <summary>A word game was played to its end.</summary>
    public event Action<PnsResult>? OnPnsCompleted;
    public event Action? OnInitialized;

    public bool HasBeenInitiated => _ftueProfile != null;

    /// <summary>A word is being practised.</summary>
    public bool InPns => _pnsManager is { IsActive: true };

    /// <param name="pnsManager">None until word games are part of the game scene.</param>
    public void Construct(FtueProfileController ftueProfile, PnsManager? pnsManager = null)
    {
        if (_ftueProfile != null)
            _ftueProfile.OnFtueStateChanged -= HandleFtueStateChanged;
        if (_pnsManager != null)
            _pnsManager.OnPasCompleted -= HandlePnsCompleted;
        // A new game scene brings listeners of its own.
        (OnShowMessage, OnHideMessage) = (null, null);
        (_ftueProfile, _pnsManager) = (ftueProfile, pnsManager);
        ftueProfile.OnFtueStateChanged += HandleFtueStateChanged;
        ftueProfile.NotifyAllFtueChanged();
        if (pnsManager != null)
            pnsManager.OnPasCompleted += HandlePnsCompleted;
        OnInitialized?.Invoke();
    }

    public void RegisterCompletedHandler(IFtueEventHandler handler)
    {
        if (handler.FtueId is null)
        {
            Log.Error($"FtueSystem: {handler.GetType().Name} names no step and will never hear of one.", handler);
            return;
        }
        _handlers.Add(handler);
        if (_ftueProfile != null)
            handler.SetFtueState(_ftueProfile.GetFtueState(handler.FtueId));
    }

    public void UnregisterCompletedHandler(IFtueEventHandler handler) => _handlers.Remove(handler);

    public FtueStateType GetFtueState(FtueId id) => _ftueProfile?.GetFtueState(id) ?? FtueStateType.None;

    public void SetFtueState(FtueId id, FtueStateType state, string? context) => _ftueProfile?.SetFtueState(id, state, context);

    /// <summary>After a change of child: steps that the new one never reached have no stored state and would keep the look of the last child.</summary>
    public void TellAllHandlers()
    {
        foreach (var handler in _handlers.ToArray())
            Tell(handler, GetFtueState(handler.FtueId));
    }

    public void ShowHudMessage(FtueHudMessage message) => OnShowMessage?.Invoke(message);

    public void HideHudMessage() => OnHideMessage?.Invoke();

    private void HandleFtueStateChanged(string id, FtueStateType state)
    {
        foreach (var handler in _handlers.ToArray())
            if (handler.FtueId.Id == id)
                Tell(handler, state);
    }

    /// <summary>Input is locked and freed by such news: a receiver that fails must not keep it from the others.</summary>
    private static void Tell(IFtueEventHandler handler, FtueStateType state) => Guard.Call(handler, receiver => receiver.SetFtueState(state));

    private void HandlePnsCompleted(PnsResult result) => OnPnsCompleted?.Invoke(result);
}
