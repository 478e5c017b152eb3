namespace Vorn.Project.Pawn;

/// <summary>What a blow does to the child: it lets go what it carries, flies back, sits down, and loses a few coins to pick up again.</summary>
public sealed class PawnAttackable : Component, IAttackable
{
    [Authored] private int _coinsDroppedWhenHit = 10;

    /// <summary>A second blow soon after the first costs nothing more.</summary>
    [Authored] private float _minTimeBetweenCoinsDropped = 1;

    /// <summary>Who is bumped by goons again within so many seconds is not noticed by any for a while.</summary>
    [Authored] private float _againWithin = 20;
    [Authored] private float _peace = 15;
    [Authored] private AudioEvent? _audioEvent;
    [Authored] private AudioEventPlayer? _audioEventPlayer;

    private PawnController _controller = null!;
    private double _timeOfLastDrop = double.NegativeInfinity;
    private double _timeOfLastBump = double.NegativeInfinity;
    private double _peaceEnds;

    public bool CanBeJumpAttacked { get; set; }
    public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.Pawn;
    public bool IsLeftInPeace => Time.Now < _peaceEnds;

    protected override void OnCreated() => _controller = Get<PawnController>()!;

    public void Attack(AttackInfo attack)
    {
        if (_controller.IsCurrentlyCarrying)
            _controller.DiscardCarriedObject();
        // A bomb is nobody: it throws the child only half as far as everything else.
        if (attack.Attacker is { CharacterType: AttackInfo.CharacterType.None })
            attack.ForceToApply /= 2;
        if (attack.Attacker is { CharacterType: AttackInfo.CharacterType.Goon })
            CountBump();
        _controller.Motor.ReceiveAttack(attack.ForceToApply, true, DropCoins(), 1);
        _controller.TransitMode = TransitMode.Parkour;
        if (Alive(_controller.Graphics))
            _controller.Graphics.PawnAttackedVfx();
    }

    private void CountBump()
    {
        if (Time.Now - _timeOfLastBump < _againWithin)
            _peaceEnds = Time.Now + _peace;
        _timeOfLastBump = Time.Now;
    }

    private int DropCoins()
    {
        if (Time.Now - _timeOfLastDrop < _minTimeBetweenCoinsDropped)
            return 0;
        _timeOfLastDrop = Time.Now;
        if (_coinsDroppedWhenHit > 0 && _audioEvent != null)
            _audioEventPlayer?.PlayOneShot(_audioEvent);
        return _coinsDroppedWhenHit;
    }
}
