namespace Vorn.Project;

/// <summary>An element shines while the pawn is in a place, or from there on.</summary>
public sealed class FtueElementHighlightTrigger : Component
{
    public enum HighlightAction { None, Enable, Disable }

    [Authored] private PawnTrigger _trigger = null!;
    [Authored] private FtueElementId _elementId = null!;
    [Authored] private HighlightAction _enterAction = HighlightAction.Enable;
    [Authored] private HighlightAction _exitAction = HighlightAction.Disable;
    [Authored] private FtueId? _requiredInitiatedFtueId;

    private bool _inside;

    protected override void OnEnabled()
    {
        _trigger.OnPawnEnter += PawnEntered;
        _trigger.OnPawnExit += PawnLeft;
    }

    protected override void OnDisabled()
    {
        _trigger.OnPawnEnter -= PawnEntered;
        _trigger.OnPawnExit -= PawnLeft;
        // Nobody leaves a place that is taken away, and a button of the HUD would shine on in the next one.
        if (_inside)
            PawnLeft(null);
    }

    private void PawnEntered(PawnController pawn)
    {
        _inside = true;
        Run(_enterAction);
    }

    private void PawnLeft(PawnController? pawn)
    {
        _inside = false;
        Run(_exitAction);
    }

    private void Run(HighlightAction action)
    {
        if (action == HighlightAction.Disable)
            FtueElementView.SetHighlighted(_elementId, false);
        else if (action == HighlightAction.Enable && _requiredInitiatedFtueId is not { IsCompleted: true })
            FtueElementView.SetHighlighted(_elementId, true);
    }
}
