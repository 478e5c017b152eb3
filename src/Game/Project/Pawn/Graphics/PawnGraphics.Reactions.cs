/*
 * Takes calls from animation clips and game code and turns them into animator parameters, particle
 * effects and changes to the weapon model. Footstep and Landing go by the ground that
 * UpdateFrameState stored last, so in the air they still mean the ground left behind. PawnReset
 * clears what a grind, a zipline or an attack has left visible, and PawnAttackedVfx builds on it.
 * SetRenderersEnabledState remembers what it hid, so a hide and the show after it belong together.
 */
namespace Vorn.Project.Pawn;

/// <summary>What animations and other parts of the game ask the model to do.</summary>
public sealed partial class PawnGraphics
{
    // Called by the clips.
    public void Footstep()
    {
        // Rain goes before the kind of ground: at exactly 1 every step splashes. With any other
        // number, or with wet steps not allowed, the ground decides, and a kind that is not listed
        // shows nothing.
        if (_allowWetFootStepsVFX && Surroundings.GetNumber("Raining") == 1)
        {
            _waterSplashVfx?.Play();
            return;
        }
        (_currentGroundId?.Id switch
        {
            "Concrete" => _footStepsConcreteVfx,
            "Dirt" => _footStepsDirtVfx,
            "Mud" => _footStepsMudVfx,
            "Sand" => _footStepsSandVfx,
            "Grass" => _footStepsGrassVfx,
            "Snow" or "Powder" => _footStepsSnowVfx,
            "Wet" when _allowWetFootStepsVFX => _waterSplashVfx,
            "WetOil" when _allowWetFootStepsVFX => _oilSplashVfx,
            _ => null,
        })?.Play();
    }

    /// <summary>
    /// The event is that of the first ground in the last grounded step. For a vehicle
    /// UpdateFrameState calls this itself, after it has stored the new ground.
    /// </summary>
    public void Landing()
    {
        if (_currentLandingAudioEvent is not null && LandingSoundEnabled)
            PlayAudioEvent(_currentLandingAudioEvent);
    }

    public void AttackAnimationTrigger() => OnAttackAnimationTrigger?.Invoke();

    public void ShowWeapon() => _pawnModel.WeaponRoot?.SetActive(true);
    public void HideWeapon() => _pawnModel.WeaponRoot?.SetActive(false);

    // Reactions.
    public void Jump() => _animator.SetTrigger("Jump");
    public void Bonk() => _animator.SetTrigger("Bonk");
    public void Zap() => _animator.SetTrigger("Zap");
    public void Idle() => _animator.SetTrigger("Idle");
    public void IdleBackpack() => _animator.SetTrigger("IdleBackpack");
    public void PurchaseGear() => _animator.SetTrigger("PurchaseGear");
    public void PurchaseFood() => _animator.SetTrigger("PurchaseFood");
    public void PurchaseFail() => _animator.SetTrigger("PurchaseFail");
    public void SetAnimationTrigger(string trigger) => _animator.SetTrigger(trigger);
    public void SetGenericTrigger(string trigger) => _animator.SetTrigger(trigger);
    public void SetGrounded() => _animator.SetBool("Grounded", true);
    public void SetAnimationPlaybackSpeed(float speed) => _animator.Speed = speed;
    public void SetAllowWetFootStepsVFX(bool allowed) => _allowWetFootStepsVFX = allowed;
    public void PlayGrindJumpVfx() => _grindJumpVfx?.Play();

    public void Attack(int animationIndex)
    {
        _animator.SetInt("AttackIndex", animationIndex);
        _animator.SetTrigger("Attack");
        _pawnGraphicsVfx.PlayAttack(animationIndex);
    }

    /// <summary>
    /// IsCarrying stays true until one of the three endings goes through EndCarrying; the trigger
    /// alone only starts the movement.
    /// </summary>
    public void PickupCarryable(float objectSize)
    {
        _animator.SetBool(IsCarrying, true);
        _animator.SetFloat(CarryObjectSize, objectSize);
        _animator.SetTrigger("PickUpCarryable");
    }

    public void ThrowCarryable() => EndCarrying("ThrowCarryable");
    public void PlaceCarryable() => EndCarrying("PlaceCarryable");
    public void DiscardCarryable() => EndCarrying("DiscardCarryable");

    private void EndCarrying(string trigger)
    {
        _animator.SetBool(IsCarrying, false);
        _animator.SetTrigger(trigger);
    }

    /// <summary>
    /// Leaves _prevState as it is, so the next UpdateFrameState still sees a grind that was running
    /// and can end it, sound included.
    /// </summary>
    public void PawnReset()
    {
        _animator.SetTrigger("PawnReset");
        HideWeapon();
        StopGrindVfx();
        _ziplineModelRoot?.SetActive(false);
        _pawnGraphicsVfx.StopAttacks();
    }

    public void PawnAttackedVfx()
    {
        // Comes first, because it clears the effects of a swing or a ride before those of the blow
        // begin.
        PawnReset();
        _animator.SetTrigger("Bumped");
        _pawnAttackedVfx?.Play();
        Shake(3.5f, 0.3f);
    }

    public void VehicleChanged()
    {
        // The index belongs to the animator's current layers, so it is read again with each
        // vehicle. HandleVehicleVfx leaves the shake alone while it is below 1.
        vehicleAnimatorShakeLayer = _animator.GetLayerIndex("Shake");
        HideWeapon();
    }

    public void PausePawnVfx()
    {
        foreach (var particles in new[] { _waterSplashVfx, _oilSplashVfx, _footStepsConcreteVfx, _footStepsDirtVfx, _footStepsMudVfx, _footStepsSandVfx, _footStepsGrassVfx, _footStepsSnowVfx })
            particles?.Pause();
    }

    /// <summary>Hides everything that is visible now and shows exactly that again.</summary>
    public void SetRenderersEnabledState(bool enabled)
    {
        var state = enabled ? RendererState.Showing : RendererState.Hidden;
        // A repeated call changes nothing. The field starts as None, so the first call gets
        // through whichever state it asks for.
        if (state == _renderersEnabled)
            return;
        _renderersEnabled = state;
        _pawnShadowHandling?.SetActiveState(enabled);
        if (enabled)
        {
            // A renderer may have been destroyed while it was hidden, for example with a piece of
            // gear that was taken off.
            foreach (var renderer in _hiddenRenderers)
                if (Alive(renderer))
                    renderer.Enabled = true;
            _hiddenRenderers.Clear();
            return;
        }
        _pawnGraphicsVfx.DisableVFX();
        // Figure renderers first: they switch their own parts.
        foreach (var figure in GetAllInChildren<FigureRenderer>())
            Hide(figure);
        foreach (var renderer in GetAllInChildren<Renderer>())
            Hide(renderer);

        // Notes only what was enabled, so a renderer that was already off stays off at the next
        // show. The same check keeps a part that its figure has just switched off from being
        // listed a second time.
        void Hide(Component renderer)
        {
            if (!renderer.Enabled)
                return;
            renderer.Enabled = false;
            _hiddenRenderers.Add(renderer);
        }
    }
}
