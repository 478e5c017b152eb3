/*
 * Seats the pawn on a moving thing and keeps it there. The marker's trigger seats it, or lets it
 * up again, and from then on OnFrame puts it back on the followed transform each frame. The
 * receiver's own signal tells of the ride: true takes the marker away and fastens the belt, false
 * brings it back and releases the pawn. Release is the one way out, also when the component is
 * disabled.
 */
using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Platforms;

/// <summary>A seat on something that moves: the pawn sits down at its marker, rides along belted, and is let go when the ride ends.</summary>
public sealed class MovingPlatformSeatbelt : TriggerReceiverBase
{
    private const string Source = "moving platform seatbelt";

    [Authored] private Transform _transformToFollow = null!;
    [Authored] private TriggerBase? _ARMarkerTrigger;

    private PawnController? _pawnController;
    private bool _playerSeated;
    /// <summary>
    /// Tells a seated pawn on a ride from one that may still get up; only the former has its input
    /// limited.
    /// </summary>
    private bool _isFastened;

    protected override void OnCreated()
    {
        base.OnCreated();
        _ARMarkerTrigger?.SubscribeToTrigger(OnPlayerARMarker);
        Enabled = false;
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        // Done whether or not somebody sits, so that the seat cannot be taken during a ride.
        OfferSeat(!signal.Value);
        if (!_playerSeated)
            return;
        if (signal.Value)
        {
            _isFastened = true;
            GameInput.Instance?.SetDisabledInputState(GameInput.DisabledInput.AllButCameraPan, Source);
            Enabled = true;
        }
        else
            Release();
    }

    protected override void OnFrame()
    {
        if (_playerSeated)
            HoldPawn();
    }

    /// <summary>Whoever travels on while seated must be able to walk where he arrives.</summary>
    protected override void OnDisabled() => Release();

    private void OnPlayerARMarker(TriggerEventSignal signal)
    {
        if (_playerSeated)
        {
            Release();
            OfferSeat(true);
            return;
        }
        // The pawn is looked up once and kept. If what set off the marker has no controller, the
        // field stays null and the next signal tries again.
        if ((_pawnController ??= signal.Other?.Entity.Get<PawnController>()) is not { } pawn)
            return;
        (pawn.Motor.InRagdollMode, pawn.Motor.PlatformSeated, pawn.TransitMode, _playerSeated) = (true, true, TransitMode.Parkour, true);
        HoldPawn();
        Enabled = true;
    }

    private void HoldPawn()
    {
        var motor = _pawnController!.Motor;
        var forward = _transformToFollow.Forward.Flat();
        // A transform that points straight up or down has no flat direction; the pawn then keeps
        // the rotation it had.
        if (forward.LengthSquared() > 1e-10f)
            motor.Rigidbody.Rotation = Angles.Facing(forward, Vector3.UnitY);
        motor.Rigidbody.Position = _transformToFollow.Position;
        motor.KillVelocity();
        _pawnController.Graphics?.SetGrounded();
    }

    private void Release()
    {
        if (!_playerSeated)
            return;
        // Cleared before the component is disabled, because OnDisabled calls Release too and must
        // find nothing left to do.
        _playerSeated = false;
        if (_isFastened)
            GameInput.Instance?.SetDisabledInputState(GameInput.DisabledInput.None, Source);
        _isFastened = false;
        if (Alive(_pawnController))
            (_pawnController.Motor.InRagdollMode, _pawnController.Motor.PlatformSeated, _pawnController.TransitMode) = (false, false, TransitMode.Parkour);
        Enabled = false;
    }

    private void OfferSeat(bool isFree) => _ARMarkerTrigger?.Entity.SetActive(isFree);
}
