/*
 * Turns presses into the swings of a combo and hits what they find. Interact judges a press and
 * either swings at once or sets a time that CheckAttacks waits for. Swing picks the step of the
 * combo and lets AngleAttack note the targets. The blow lands later, in
 * HitAllRegisteredAttackables, which PawnController ties to the animation trigger of the body.
 * Each sweep, hit or cancel empties the noted targets, so no swing inherits those of an earlier
 * one.
 */
namespace Vorn.Project.Pawn;

/// <summary>Swings at what stands in front of the pawn, up to three times in a row.</summary>
public sealed class PawnAttack(PawnController pawnController, List<PawnAttackConfig> configs)
{
    private const float EyeHeight = 1;

    private readonly Collider[] _cachedColliders = new Collider[20];
    private readonly List<(IAttackable Attackable, Vector3 Position)> _attackablesToAttack = [];
    private PawnAttackConfig? _activeRegularAttackConfig;
    private double _timeOfLastRegularAttack = double.NegativeInfinity;
    /// <summary>
    /// Infinity means nothing is queued. While it is finite, Interact refuses further presses.
    /// </summary>
    private double _queuedAttackTime = double.PositiveInfinity;
    private int _attackSequenceIndex = -1;

    /// <summary>The place of the swing in its combo.</summary>
    public event Action<int>? OnAttackInCombo;

    /// <summary>How many were hit.</summary>
    public event Action<int>? OnAttackedOther;

    /// <summary>Asks for a swing: at once, after the running one, or not at all.</summary>
    /// <param name="hasValidArMarkerTarget">The press would use something; only an enemy in reach is worth more.</param>
    public bool Interact(bool hasValidArMarkerTarget = false)
    {
        if (configs.Find(config => config.Mode == pawnController.TransitMode) is not { AttackSequence.Count: > 0 } config
            || pawnController.Motor.Modifiers.Dazed || pawnController.Motor.IsZiplining || !double.IsInfinity(_queuedAttackTime))
            return false;
        // Stored before HasEnemyInReach runs, as that reads the mask from it. Another config
        // starts its combo anew.
        if (config != _activeRegularAttackConfig)
            (_activeRegularAttackConfig, _attackSequenceIndex) = (config, -1);
        var last = config.AttackSequence[Math.Max(0, _attackSequenceIndex)];
        // With a backswing of 0.5 and a buffer of 0.2, a press 0.4 after the last swing leaves 0.1
        // and is queued; one after 0.2 leaves 0.3 and is refused.
        var left = _timeOfLastRegularAttack + last.Backswing - Time.Now;
        if (left >= config.InputBufferTime || hasValidArMarkerTarget && !HasEnemyInReach(last.Range))
            return false;
        if (left > 0)
            _queuedAttackTime = Time.Now + left;
        else
            Swing();
        return true;
    }

    /// <summary>Once a frame.</summary>
    public void CheckAttacks()
    {
        if (Time.Now >= _queuedAttackTime)
            Swing();
    }

    /// <summary>The swing has reached the point where it hits.</summary>
    public void HitAllRegisteredAttackables()
    {
        // Who was broken since the sweep is not there any more.
        _attackablesToAttack.RemoveAll(static known => known.Attackable is Component component && !Alive(component));
        if (_attackablesToAttack.Count == 0)
            return;
        foreach (var (attackable, position) in _attackablesToAttack)
            attackable.Attack(_activeRegularAttackConfig!.AttackInfo(attackable, position, pawnController.WorldPosition));
        OnAttackedOther?.Invoke(_attackablesToAttack.Count);
        _attackablesToAttack.Clear();
    }

    /// <summary>The pawn itself was hit.</summary>
    public void CancelAttack()
    {
        (_queuedAttackTime, _attackSequenceIndex) = (double.PositiveInfinity, -1);
        // The animation may still reach its trigger; with the list empty it hits nobody.
        _attackablesToAttack.Clear();
    }

    private void Swing()
    {
        _queuedAttackTime = double.PositiveInfinity;
        var sequence = _activeRegularAttackConfig!.AttackSequence;
        var last = sequence[Math.Max(0, _attackSequenceIndex)];
        // With a backswing of 0.5 and a window of 0.3, a swing less than 0.8 after the last one
        // goes on to the next step. After the last step, or later than that, it begins at 0 again.
        var continues = _attackSequenceIndex < sequence.Count - 1 && Time.Now < _timeOfLastRegularAttack + last.Backswing + last.AttackWindow;
        _attackSequenceIndex = continues ? _attackSequenceIndex + 1 : 0;
        _timeOfLastRegularAttack = Time.Now;
        AngleAttack(sequence[_attackSequenceIndex]);
        OnAttackInCombo?.Invoke(_attackSequenceIndex);
    }

    private void AngleAttack(PawnAttackAction action)
    {
        _attackablesToAttack.Clear();
        var count = Physics.InSphere(pawnController.WorldPosition, action.Range, _cachedColliders, _activeRegularAttackConfig!.AttackableMask);
        // Several colliders may lead to the same victim; it is noted once, with the centre of the
        // first collider inside the angles.
        for (var i = 0; i < count; i++)
            if (AttackableOf(_cachedColliders[i]) is { } attackable && !_attackablesToAttack.Exists(known => known.Attackable == attackable)
                && IsWithinAttackAngle(_cachedColliders[i].Bounds.Center, action))
                _attackablesToAttack.Add((attackable, _cachedColliders[i].Bounds.Center));
        if (_attackablesToAttack.Count < 2 || _activeRegularAttackConfig.HitsAllEnemies)
            return;
        var aimedAt = _attackablesToAttack.MinBy(known => HorizontalAngle(known.Position));
        _attackablesToAttack.Clear();
        _attackablesToAttack.Add(aimedAt);
    }

    /// <summary>
    /// Looks all around, not just ahead, and counts goons alone.
    /// </summary>
    private bool HasEnemyInReach(float range)
    {
        var count = Physics.InSphere(pawnController.WorldPosition, range, _cachedColliders, _activeRegularAttackConfig!.AttackableMask);
        for (var i = 0; i < count; i++)
            if (AttackableOf(_cachedColliders[i]) is { CharacterType: AttackInfo.CharacterType.Goon })
                return true;
        return false;
    }

    private static IAttackable? AttackableOf(Collider collider) =>
        collider.Entity.GetInChildren<IAttackable>() ?? collider.Entity.GetInParents<IAttackable>();

    private bool IsWithinAttackAngle(Vector3 target, PawnAttackAction action)
    {
        var way = target - (pawnController.WorldPosition + new Vector3(0, EyeHeight, 0));
        // Straight up gives -90, level 0, straight down 90. A target 1 m away and 1 m below eye
        // height gives 135 - 90 = 45, the default upper bound.
        var vertical = way.AngleTo(Vector3.UnitY) - 90;
        return HorizontalAngle(target) <= action.Angle && vertical >= action.LowerAngle && vertical <= action.UpperAngle;
    }

    private float HorizontalAngle(Vector3 target) => (target - pawnController.WorldPosition).Flat().AngleTo(pawnController.Transform.Forward);
}
