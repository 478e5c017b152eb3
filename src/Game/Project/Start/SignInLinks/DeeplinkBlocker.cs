namespace Vorn.Project;

/// <summary>Says whether a link may interrupt the game now: never in the middle of a word or a camera's journey.</summary>
public sealed class DeeplinkBlocker
{
    private GameStateMachine? _gameStateMachine;
    private bool _ignoreGameBlockers;

    /// <summary>What a parent changes about a child is saved first: the session that a link begins takes the child away.</summary>
    public bool IsSaving { get; set; }

    /// <summary>For developers.</summary>
    public bool IsDebugBlocking { get; set; }

    public bool IsGameBlockersBlockingDeeplinks =>
        _gameStateMachine != null && !_ignoreGameBlockers
        && _gameStateMachine.Current is not (PlayingState or SettingsViewState or ConversationPopupState or DayEndedState or MenuState);

    public bool IsBlockingDeeplinkHandling => IsGameBlockersBlockingDeeplinks || IsSaving || IsDebugBlocking;

    public void AddGameBlockers(GameStateMachine gameStateMachine) => _gameStateMachine = gameStateMachine;

    /// <summary>While a session starts, the state of the old game doesn't count.</summary>
    public void SetIgnoreGameBlockers(bool ignore) => _ignoreGameBlockers = ignore;
}
