/*
 * Entering the volume stores the pawn; from then on its transit mode is compared with the target
 * every frame, and the result goes to FtueElementView as the element's shine. Leaving the volume
 * or disabling the component turns the shine off.
 */
namespace Vorn.Project;

/// <summary>In a place, an element shines until the pawn moves as it should: by default, until it rides.</summary>
public sealed class FtueElementTransitModeHighlightTrigger : Component
{
    [Authored] private PawnTrigger _trigger = null!;
    [Authored] private FtueElementId _elementId = null!;
    [Authored] private TransitMode _targetTransitMode = TransitMode.Vehicle;
    [Authored] private FtueId? _requiredInitiatedFtueId;

    private PawnController? _pawn;
    private bool _inside;

    private bool IsWanted => _requiredInitiatedFtueId is not { IsCompleted: true };

    protected override void OnEnabled()
    {
        _trigger.OnPawnEnter += PawnEntered;
        _trigger.OnPawnExit += PawnLeft;
    }

    protected override void OnDisabled()
    {
        _trigger.OnPawnEnter -= PawnEntered;
        _trigger.OnPawnExit -= PawnLeft;
        PawnLeft(null);
    }

    protected override void OnFrame()
    {
        if (_inside && IsWanted && Alive(_pawn))
            FtueElementView.SetHighlighted(_elementId, _pawn.TransitMode != _targetTransitMode);
    }

    /// <summary>
    /// A pawn that comes when the required step is already completed isn't counted as inside, so
    /// OnFrame leaves the element alone.
    /// </summary>
    private void PawnEntered(PawnController pawn) => (_pawn, _inside) = (pawn, IsWanted);

    private void PawnLeft(PawnController? pawn)
    {
        _inside = false;
        FtueElementView.SetHighlighted(_elementId, false);
    }
}
