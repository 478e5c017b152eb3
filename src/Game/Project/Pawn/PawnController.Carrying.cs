namespace Vorn.Project;

/// <summary>What the child has in its hands. While it carries something, nothing else in the world offers itself.</summary>
public sealed partial class PawnController
{
    private CarryableObject? _currentCarriedObject;

    /// <summary>With the object, or none, and whether the hands are full now.</summary>
    public event Action<CarryableObject?, bool>? OnCarryableStateChanged;

    public bool IsCurrentlyCarrying => _currentCarriedObject != null;

    public CarryableObject? CurrentCarriedObject
    {
        get => _currentCarriedObject;
        set
        {
            _currentCarriedObject = value;
            OnCarryableStateChanged?.Invoke(value, IsCurrentlyCarrying);
        }
    }

    /// <summary>The interact key: picks up with empty hands, throws with full ones.</summary>
    public void ProcessInteractedCarryable(CarryableObject carryable)
    {
        if (IsCurrentlyCarrying)
        {
            if (carryable.State == CarryableState.Carried)
                BeginThrowSequence();
            return;
        }
        if (_transitMode == TransitMode.Vehicle)
            TransitMode = TransitMode.Parkour;
        if (_motor.IsZiplining)
            _motor.GrindingState.StopGrinding();
        PickUpCarryable(carryable);
    }

    public void PickUpCarryable(CarryableObject carryable)
    {
        // There are no hands before the body has loaded.
        if (!Alive(_graphics) || _graphics.CarryableParentAnchor is not { } hands)
            return;
        CurrentCarriedObject = carryable;
        carryable.OnPickUp(hands, CapsuleCollider!);
        _graphics.PickupCarryable(carryable.Config.CarryObjectAnimationSize);
        RefreshWorldMarkerHighlightState(false);
    }

    /// <summary>It drops where the pawn stands.</summary>
    public void DiscardCarriedObject()
    {
        LetGo()?.TryDiscard();
        if (Alive(_graphics))
            _graphics.DiscardCarryable();
        RefreshWorldMarkerHighlightState(true);
    }

    /// <summary>It stays behind and waits where it was found.</summary>
    public void RespawnCarriedObject() => LetGo()?.OnRespawn(0);

    public void RefreshWorldMarkerHighlightState(bool newState) => new WorldARMarkersToggleHighlightingEvent(newState).Raise();

    private void BeginThrowSequence()
    {
        switch (_currentCarriedObject!.Config.ThrowAnimation)
        {
            case CarryableObjectConfig.ThrowAnimationType.Throw:
                _graphics!.ThrowCarryable();
                AimForThrow(_currentCarriedObject);
                break;
            case CarryableObjectConfig.ThrowAnimationType.Place:
                ThrowCarriedObject();
                _graphics!.PlaceCarryable();
                break;
        }
    }

    private void AimForThrow(CarryableObject thrown)
    {
        var style = thrown.Config.AimStyle;
        if (style == CarryableObjectConfig.ThrowableAimStyle.CameraForward && Camera.Main is { } camera)
        {
            _motor.SetRotation(camera.Transform.Rotation);
            Tweens.After(thrown.Config.AnimationThrowDelay, () =>
            {
                // A second press or a blow may have emptied the hands meanwhile.
                if (_currentCarriedObject == thrown)
                    ThrowCarriedObject();
            }, this);
            return;
        }
        if (style != CarryableObjectConfig.ThrowableAimStyle.PawnForward)
            Log.Error("Unknown aim style on carried object, assuming pawn forward aim style", this);
        ThrowCarriedObject();
    }

    private void ThrowCarriedObject()
    {
        LetGo()?.TryThrow(_motor.CurrentMoveInput);
        RefreshWorldMarkerHighlightState(true);
    }

    /// <summary>First the hands are empty, then the object learns of it, whatever it does then.</summary>
    private CarryableObject? LetGo()
    {
        var carried = _currentCarriedObject;
        if (carried != null)
            CurrentCarriedObject = null;
        return Alive(carried) ? carried : null;
    }
}
