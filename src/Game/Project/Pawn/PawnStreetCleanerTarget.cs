/*
 * Passes what a street cleaner does on to the PawnController found on the same entity, and
 * publishes the flags and state that describe the pawn as a target. An arrest runs from
 * StartApprehending to FinishApprehending, with HasBeenCaught set in between; a zap leaves that
 * state alone. OnCreated has to run first, since it finds the controller the other calls rely on.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>The pawn as street cleaners see it: much too dirty.</summary>
public sealed class PawnStreetCleanerTarget : Component, IStreetCleanerTarget
{
    private const StreetCleanerTargetFlags Visible = StreetCleanerTargetFlags.Apprehendable | StreetCleanerTargetFlags.Zappable;

    [Authored] private PawnStreetCleanerInteractableConfig _config = null!;

    private PawnController _pawnController = null!;
    private Transform _middle = null!;

    public StreetCleanerTargetFlags StreetCleanerTargetFlags { get; set; } = Visible;
    public bool IsActive { get; set; } = true;
    public bool HasBeenCaught { get; set; }
    public Vector3 WorldPosition => _pawnController.WorldPosition;

    /// <summary>The bag on its back; before the model has come, the middle of the body.</summary>
    public Transform ZapTransform => _pawnController.Graphics?.PawnModel.BackpackRootTransform ?? _middle;

    public void StartApprehending(StreetCleanerController streetCleaner)
    {
        // Turns away a second cleaner while an arrest runs, so the controller starts only one.
        if (HasBeenCaught)
            return;
        HasBeenCaught = true;
        _pawnController.StartApprehendingPawn(streetCleaner);
    }

    public void FinishApprehending(StreetCleanerController streetCleaner)
    {
        _pawnController.FinishApprehendingPawn();
        HasBeenCaught = false;
    }

    public void Zap(StreetCleanerController streetCleaner)
    {
        // Immunity returns before TellZapped, so the cleaner hears only of zaps that took effect;
        // a missing debuff does not stop that.
        if (_pawnController.Abilities.HasActiveAbilityOfType(AbilityParameterType.ZapImmunity))
            return;
        _pawnController.Graphics?.Zap();
        if (_config.ZapDebuffAbility is { } debuff)
            _pawnController.Abilities.AddAbility(debuff, _config.ZapDebuffDuration);
        streetCleaner.TellZapped();
    }

    public void SetToHidden() => (IsActive, StreetCleanerTargetFlags) = (false, StreetCleanerTargetFlags.None);
    public void SetToVisible() => (IsActive, StreetCleanerTargetFlags) = (true, Visible);

    protected override void OnCreated() =>
        (_pawnController, _middle) = (Get<PawnController>()!, GetInChildren<PawnCameraFocus>(includeInactive: true)?.Transform ?? Transform);
}
