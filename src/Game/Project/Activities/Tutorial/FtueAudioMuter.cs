/*
 * Turns the states of one tutorial step into muting or unmuting the world through MusicController.
 * Without a trigger it registers with FtueSystem while enabled and acts on the states it is told.
 * With a trigger it ignores such news and reads the step's state when the pawn enters. Both ways
 * meet in UpdateState, which drops repeats and applies the first mapping for the state.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

public enum FtueStateAudioAction { None = 0, Mute = 1, Resume = 2 }

[AuthoredRecord]
public sealed class FtueStateToAudioActionMapping
{
    public FtueStateType State;
    public FtueStateAudioAction Action;
}

/// <summary>Mutes the world or lets it sound again with a step of the tutorial, or once the pawn comes into a place.</summary>
public sealed class FtueAudioMuter : Component, IFtueEventHandler
{
    [Authored] private FtueId _ftueId = null!;
    [Authored] private FtueStateToAudioActionMapping[] _ftueStateToAudioActionMappings = [];
    [Authored] private FtueStateAudioAction _optionalOnDisableAction;
    [Authored] private PawnTrigger? _optionalPawnTrigger;
    private FtueStateType? _currentState;

    public FtueId FtueId => _ftueId;

    protected override void OnCreated()
    {
        if (_optionalPawnTrigger != null)
            _optionalPawnTrigger.OnPawnEnter += _ => UpdateState(_ftueId.State);
    }

    protected override void OnEnabled()
    {
        // Answers at once with the present state.
        if (_optionalPawnTrigger == null)
            FtueSystem.Instance.RegisterCompletedHandler(this);
    }

    protected override void OnDisabled()
    {
        // None, the default, changes nothing; Mute or Resume is applied whatever the step's state
        // is.
        Handle(_optionalOnDisableAction);
        // With a trigger nothing was registered, and removing an unknown handler does nothing.
        FtueSystem.Instance.UnregisterCompletedHandler(this);
    }

    public void SetFtueState(FtueStateType state)
    {
        if (_optionalPawnTrigger == null)
            UpdateState(state);
    }

    private void UpdateState(FtueStateType state)
    {
        // Coming into the place again in the same state does nothing.
        if (_currentState == state)
            return;
        _currentState = state;
        if (Array.Find(_ftueStateToAudioActionMappings, mapping => mapping.State == state) is { } mapping)
            Handle(mapping.Action);
    }

    private static void Handle(FtueStateAudioAction action)
    {
        if (action == FtueStateAudioAction.Resume)
            MusicController.Instance?.WorldUnMuted();
        else if (action == FtueStateAudioAction.Mute)
            MusicController.Instance?.WorldMuted();
    }
}
