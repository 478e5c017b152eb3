/*
 * Switches the target by one authored flag per step state, and with a volume also by whether the
 * pawn is inside. The volume's events only keep that flag up to date. Entering or leaving
 * therefore changes nothing visible until the next state is reported.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Shows an object in some states of a step; with a volume only if the pawn is inside when the state arrives.</summary>
public sealed class FtueObjectEnabler : FtueFollower
{
    [Authored] private Entity _target = null!;
    [Authored] private bool _enabledWhenFtueNone;
    [Authored] private bool _enabledWhenFtueInitiated;
    [Authored] private bool _enabledWhenFtueCompleted;
    [Authored] private PawnTrigger? _optionalTrigger;

    private bool _insideTrigger;

    public override void SetFtueState(FtueStateType state)
    {
        var wanted = state switch
        {
            FtueStateType.None => _enabledWhenFtueNone,
            FtueStateType.Initiated => _enabledWhenFtueInitiated,
            FtueStateType.Completed => _enabledWhenFtueCompleted,
            _ => false,
        };
        _target.SetActive(wanted && (_optionalTrigger == null || _insideTrigger));
    }

    protected override void OnCreated()
    {
        // The pawn counts as outside at this point, so a target with a volume starts hidden even
        // if it is enabled for None.
        SetFtueState(FtueStateType.None);
        if (_optionalTrigger == null)
            return;
        // Held from creation to removal rather than by enabling, so that the flag doesn't depend
        // on the component being enabled.
        _optionalTrigger.OnPawnEnter += PawnEntered;
        _optionalTrigger.OnPawnExit += PawnLeft;
    }

    protected override void OnRemoved()
    {
        if (_optionalTrigger == null)
            return;
        _optionalTrigger.OnPawnEnter -= PawnEntered;
        _optionalTrigger.OnPawnExit -= PawnLeft;
    }

    private void PawnEntered(PawnController pawn) => _insideTrigger = true;
    private void PawnLeft(PawnController pawn) => _insideTrigger = false;
}
