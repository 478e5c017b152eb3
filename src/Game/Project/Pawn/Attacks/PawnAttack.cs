namespace Vorn.Project.Pawn;

/// <summary>How the pawn hits: with its brush whoever stands before it, and with its feet whoever it lands on.</summary>
public sealed partial class PawnAttack
{
    private const float EyeHeight = 1;

    private readonly List<PawnAttackConfig> _configs;
    private readonly PawnController _pawnController;
    private readonly PawnAttackVisualizer? _attackVisualizer;
    private readonly Collider[] _cachedColliders = new Collider[20];
    private readonly List<AttackableInfo> _attackables = [];
    private readonly List<AttackableInfo> _attackablesToAttack = [];
    private PawnAttackConfig? _activeRegularAttackConfig;
    private double _timeOfLastRegularAttack = double.NegativeInfinity;
    private int _attackSequenceIndex;
    private int _previousAttackIndex;
    private (PawnAttackAction Action, double Time)? _queuedAttack;

    public PawnAttack(PawnController pawnController, List<PawnAttackConfig> configs)
    {
        (_pawnController, _configs) = (pawnController, configs);
        _attackVisualizer = pawnController.GetInChildren<PawnAttackVisualizer>(includeInactive: true);
        pawnController.Motor.OnCollidedWithAttackable += EvaluateCollisionAsAttack;
        if (pawnController.JumpAttackCollisionHandler is not { } feet)
            return;
        feet.TriggerEnter.Add(EvaluateJumpAttackCollision);
        feet.TriggerStay.Add(EvaluateJumpAttackCollision);
    }

    /// <summary>Who can be reached, where, and how far beside and below the pawn's view.</summary>
    public readonly record struct AttackableInfo(IAttackable Attackable, Vector3 Position, float HorizontalAngle, float VerticalAngle);

    /// <summary>The place of the swing in its combo.</summary>
    public event Action<int>? OnAttackInCombo;

    /// <summary>A swing begins, whether it will meet somebody or not.</summary>
    public event Action? OnAttack;

    /// <summary>How many were hit.</summary>
    public event Action<int>? OnAttackedOther;

    public TransitMode CurrentTransitMode { get; set; }
    public PawnAttackConfig? ActiveRegularAttackConfig => _activeRegularAttackConfig;

    /// <summary>
    /// Asks for a swing: at once, after the running one, or not at all. Before something that can be used there is only a swing
    /// when a goon is in reach. False leaves the press to what can be used.
    /// </summary>
    public bool Interact(bool hasValidArMarkerTarget)
    {
        if (ConfigFor(PawnAttackType.Interact) is not { AttackSequence.Count: > 0 } config
            || _pawnController.Motor.Modifiers.Dazed || _pawnController.Motor.IsZiplining || _queuedAttack != null)
            return false;
        if (config != _activeRegularAttackConfig)
            (_activeRegularAttackConfig, _previousAttackIndex) = (config, 0);
        if (NextActionInSequence(config) is not { } next)
            return false;
        if (next.Time <= Time.Now)
        {
            AngleAttack(next.Action, hasValidArMarkerTarget);
            if (_attackablesToAttack.Count > 0 || !hasValidArMarkerTarget)
                Swing(next.Action);
        }
        else if (!hasValidArMarkerTarget)
        {
            _queuedAttack = next;
            return true;
        }
        return _attackablesToAttack.Count > 0;
    }

    /// <summary>Once a frame.</summary>
    public void CheckAttacks()
    {
        if (_queuedAttack is { } queued && Time.Now >= queued.Time)
        {
            _queuedAttack = null;
            AngleAttack(queued.Action, hasValidArMarkerTarget: false);
            Swing(queued.Action);
        }
        CheckJumpAttack();
    }

    /// <summary>The swing has reached the point where it hits.</summary>
    public void HitAllRegisteredAttackables()
    {
        // Who was broken since the sweep is not there any more.
        _attackablesToAttack.RemoveAll(static known => known.Attackable is Component component && !Alive(component));
        if (_attackablesToAttack.Count == 0)
            return;
        var body = _pawnController.Motor.Rigidbody;
        foreach (var (attackable, position, _, _) in _attackablesToAttack.ToArray())
            attackable.Attack(_activeRegularAttackConfig!.AttackInfo(attackable, position, body, position));
        OnAttackedOther?.Invoke(_attackablesToAttack.Count);
    }

    /// <summary>The pawn itself was hit.</summary>
    public void CancelAttack()
    {
        (_queuedAttack, _attackSequenceIndex, _previousAttackIndex) = (null, 0, 0);
        (_jumpAttackReady, _jumpAttackExpended) = (false, false);
        _attackablesToAttack.Clear();
    }

    private PawnAttackConfig? ConfigFor(PawnAttackType type) => _configs.Find(config => config.Type == type && config.Mode == CurrentTransitMode);

    /// <summary>The swing that a press asks for now, and when it may begin; none for a press that comes too early.</summary>
    private (PawnAttackAction Action, double Time)? NextActionInSequence(PawnAttackConfig config)
    {
        var sequence = config.AttackSequence;
        var last = sequence[_previousAttackIndex];
        var (elapsed, backswing) = (Time.Now - _timeOfLastRegularAttack, last.Backswing / config.Speed);
        var isQueued = elapsed < backswing;
        if (isQueued && backswing - elapsed >= config.InputBufferTime)
            return null;
        var isOver = _previousAttackIndex == sequence.Count - 1 || (!isQueued && elapsed >= backswing + last.AttackWindow / config.Speed);
        _attackSequenceIndex = isOver ? 0 : Math.Min(_attackSequenceIndex + 1, sequence.Count - 1);
        return (sequence[_attackSequenceIndex], backswing + _timeOfLastRegularAttack);
    }

    private void Swing(PawnAttackAction action)
    {
        (_timeOfLastRegularAttack, _previousAttackIndex) = (Time.Now, _attackSequenceIndex);
        OnAttackInCombo?.Invoke(_attackSequenceIndex);
        _attackVisualizer?.Trigger(action);
    }

    /// <summary>Finds whom the swing will meet.</summary>
    private void AngleAttack(PawnAttackAction action, bool hasValidArMarkerTarget)
    {
        OnAttack?.Invoke();
        _attackablesToAttack.Clear();
        _attackables.Clear();
        var count = Physics.InSphere(_pawnController.WorldPosition, action.Range, _cachedColliders, _activeRegularAttackConfig!.AttackableMask);
        for (var i = 0; i < count; i++)
            if (AttackableOf(_cachedColliders[i]) is { CharacterType: not AttackInfo.CharacterType.Pawn } attackable
                && (!hasValidArMarkerTarget || attackable.CharacterType == AttackInfo.CharacterType.Goon)
                && !_attackables.Exists(known => known.Attackable == attackable)
                && CanReach(attackable, _cachedColliders[i].Bounds.Center, action) is { } info)
                _attackables.Add(info);
        if (_activeRegularAttackConfig.HitsAllEnemies)
            _attackablesToAttack.AddRange(_attackables);
        else if (_attackables.Count > 0)
            _attackablesToAttack.Add(_attackables.MinBy(static known => known.HorizontalAngle));
    }

    private static IAttackable? AttackableOf(Collider collider) =>
        collider.Entity.GetInChildren<IAttackable>() ?? collider.Entity.GetInParents<IAttackable>();

    private AttackableInfo? CanReach(IAttackable attackable, Vector3 target, PawnAttackAction action)
    {
        var way = target - (_pawnController.WorldPosition + new Vector3(0, EyeHeight, 0));
        var info = new AttackableInfo(attackable, target, way.Flat().AngleTo(_pawnController.Transform.Forward), way.AngleTo(Vector3.UnitY) - 90);
        var isAhead = info.HorizontalAngle <= action.Angle && info.VerticalAngle >= action.LowerAngle && info.VerticalAngle <= action.UpperAngle;
        return (isAhead && Sees(way)) || LargeObjectCheck() ? info : null;

        bool Sees(Vector3 direction) =>
            Physics.Ray(
                _pawnController.WorldPosition + new Vector3(0, EyeHeight, 0), direction, out var hit, action.Range,
                new(_activeRegularAttackConfig!.AttackableMask.Bits | _activeRegularAttackConfig.ObstacleMask.Bits))
            && AttackableOf(hit.Collider) == attackable;

        // The middle of something long can lie far beside the place where it is touched.
        bool LargeObjectCheck() => Sees(Ahead(0)) || Sees(Ahead(action.LowerAngle)) || Sees(Ahead(action.UpperAngle));

        Vector3 Ahead(float degrees) => Vector3.Transform(_pawnController.Transform.Forward, Angles.ToRotation(0, degrees, 0));
    }
}
