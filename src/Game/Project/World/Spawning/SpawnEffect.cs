/*
 * Plays a short scaling and turning animation whenever the entity is enabled, based on the
 * rotation and scale stored at creation. TurnOn and TurnOff act on the entity of the
 * CurrencyPickup found above, and do nothing without one.
 */
namespace Vorn.Project;

/// <summary>Pops up with a twirl.</summary>
public sealed class SpawnEffect : Component
{
    [Authored] private float _spawnRotateY = 360;
    [Authored] private float _spawnRotateTime = 1;

    /// <summary>Of its full size.</summary>
    [Authored] private float _spawnStartScaleFactor = 0.5f;
    [Authored] private float _spawnScaleTime = 0.66f;

    private Vector3 _origRotation, _origScale;
    private Sequence? _effect;

    public void TurnOn() => SetPickupActive(true);
    public void TurnOff() => SetPickupActive(false);

    /// <summary>
    /// Stored once, since OnEnabled changes both: read there, a run cut short would pass on its
    /// half-way values as the resting ones.
    /// </summary>
    protected override void OnCreated() => (_origRotation, _origScale) = (Transform.LocalAngles, Transform.LocalScale);

    protected override void OnEnabled()
    {
        // A run still going would pull at the same transform as the new one.
        _effect?.Kill();
        var turn = new Vector3(0, _spawnRotateY, 0);
        Transform.Rotation = Angles.ToRotation(_origRotation - turn);
        Transform.LocalScale = _origScale * _spawnStartScaleFactor;
        // The turn is inserted at 0, so it runs beside the scaling and not after it; with the
        // default times the scaling ends at 0.66 and the turn at 1.
        _effect = new Sequence(this)
            .Append(Transform.TweenScale(_origScale, _spawnScaleTime).Eased(Ease.OutSine))
            .Insert(0, Transform.TweenLocalAngles(_origRotation + turn, _spawnRotateTime).Eased(Ease.OutSine));
    }

    private void SetPickupActive(bool active)
    {
        if (Entity.GetInParents<CurrencyPickup>() is { } pickup)
            pickup.Entity.SetActive(active);
    }
}
