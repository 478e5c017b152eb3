/*
 * Supplies the coin clips and the curves for volume and chorus by count to PickupStreakAudio, and
 * makes the newest instance reachable through Instance.
 */
namespace Vorn.Project;

/// <summary>The climbing sound of coins.</summary>
public sealed class CoinPickupAudio : PickupStreakAudio
{
    [Authored] private AudioClip[] _coinClips = [];
    [Authored] private Curve _coinCountVolume = Curve.Constant(1);
    [Authored] private Curve _coinCountChorusMix = Curve.Constant(0);

    /// <summary>The last one made serves all coins.</summary>
    public static CoinPickupAudio? Instance { get; private set; }

    protected override AudioClip[] Clips => _coinClips;
    protected override Curve VolumeByCount => _coinCountVolume;
    protected override Curve ChorusMixByCount => _coinCountChorusMix;

    protected override void OnCreated()
    {
        base.OnCreated();
        Instance = this;
    }

    /// <summary>
    /// Clears Instance only if it is this one, so removing an older one leaves the newer in place.
    /// </summary>
    protected override void OnRemoved() => Instance = Instance == this ? null : Instance;
}
