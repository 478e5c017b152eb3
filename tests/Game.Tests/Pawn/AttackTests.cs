using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

public sealed class AttackTests : IDisposable
{
    private readonly PawnStage _stage = new();
    private readonly PawnAttack _attack;
    private readonly List<int> _swings = [];

    public AttackTests()
    {
        GameLayers.Define();
        var reach = new PawnAttackAction { Range = 2.2f, Angle = 70, Backswing = 0.3f, AttackWindow = 0.3f };
        _attack = new(_stage.Pawn,
        [
            new() { Type = PawnAttackType.Interact, HitsAllEnemies = true, AttackableMask = new(1 << GameLayers.Attackable), ObstacleMask = LayerMask.Default, AttackForce = 6, AttackSequence = [reach, reach, reach] },
            new() { Type = PawnAttackType.Jump, AttackForce = 3 },
        ]);
        _attack.OnAttackInCombo += _swings.Add;
        _attack.OnJumpAttack += top => _stage.Motor.EjectionImpact(new() { RegularEjectionTargetY = top + 2 });
        _stage.Motor.OnGrounded += _attack.Grounded;
    }

    public void Dispose() => _stage.Dispose();

    private sealed class Target : Component, IAttackable
    {
        public bool CanBeJumpAttacked { get; set; } = true;
        public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.Object;
        public List<AttackInfo> Blows { get; } = [];

        public void Attack(AttackInfo info) => Blows.Add(info);
    }

    private Target Place(Vector3 at, float size = 0.6f)
    {
        var box = _stage.Block(at, new(size));
        box.Entity.Layer = GameLayers.Attackable;
        return box.Entity.Add<Target>();
    }

    private void Frames(float seconds) => _stage.Seconds(seconds, _attack.CheckAttacks);

    [Theory]
    [InlineData(0, 0.5f, 1.5f, false, true)]
    [InlineData(0, 0.5f, 1.5f, true, false)]
    [InlineData(0, 0.5f, -1.5f, false, false)]
    [InlineData(0, 0.5f, 3, false, false)]
    [InlineData(1.2f, 0.5f, 1, false, true)]
    [InlineData(0, 3, 0.8f, false, false)]
    public void ASwingMeetsWhatTheChildSeesBeforeIt(float x, float y, float z, bool behindWall, bool isHit)
    {
        var target = Place(new(x, y, z));
        if (behindWall)
            _stage.Block(new(0, 1, 0.9f), new(3, 2, 0.1f));
        _stage.Steps(2);
        Assert.Equal(isHit, _attack.Interact(hasValidArMarkerTarget: false));
        _attack.HitAllRegisteredAttackables();
        Assert.Equal(isHit ? 1 : 0, target.Blows.Count);
        if (isHit)
            Assert.Equal(6, target.Blows[0].ForceToApply.Length(), 0.01f);
    }

    [Fact]
    public void PressesBecomeACombo()
    {
        Press();
        Frames(0.06f);
        Press(); // Too early.
        Frames(0.1f);
        Press(); // Waits for the first swing to end.
        Frames(0.2f);
        Assert.Equal([0, 1], _swings);
        Frames(0.4f);
        Press();
        Assert.Equal([0, 1, 2], _swings);
        Frames(1);
        Press();
        Frames(1);
        Press();
        Assert.Equal([0, 1, 2, 0, 0], _swings);
        // Before something to use there is a swing only for goons.
        Frames(1);
        Place(new(0, 0.5f, 1.5f));
        Assert.False(_attack.Interact(hasValidArMarkerTarget: true));
        Assert.Equal(5, _swings.Count);

        void Press() => _attack.Interact(hasValidArMarkerTarget: false);
    }

    [Theory]
    [InlineData(4, true, 1)]
    [InlineData(4, false, 0)]
    [InlineData(1.15f, true, 0)]
    public void WhoIsLandedOnIsHitAndThrowsThePawnUp(float from, bool canBe, int hits)
    {
        var target = Place(new(0, 0.5f, 0), 1);
        target.CanBeJumpAttacked = canBe;
        _stage.Motor.Teleport(new(0, from, 0), Quaternion.Identity);
        _stage.Motor.KillVelocity();
        var (highest, hasLanded) = (0f, false);
        _stage.Seconds(1.6f, () =>
        {
            _attack.CheckAttacks();
            hasLanded |= _stage.Position.Y < 1.2f;
            if (hasLanded)
                highest = MathF.Max(highest, _stage.Position.Y);
        });
        Assert.Equal(hits, target.Blows.Count);
        Assert.Equal(hits > 0 ? 3 : 1, highest, 0.25f);
    }
}
