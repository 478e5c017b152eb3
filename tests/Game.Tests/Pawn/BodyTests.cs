using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

/// <summary>The authored child, with hands, and a ball before its feet.</summary>
public sealed class BodyTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly PawnController _pawn;
    private readonly CarryableObject _ball;

    public BodyTests()
    {
        _pawn = AuthoredChild.Make();
        _ball = Instantiate(Content.Current.Get<Entity>("world/BeachBall"), new(0, 0.5f, 1), Quaternion.Identity).Get<CarryableObject>()!;
        Frames(1);
        _pawn.ProcessInteractedCarryable(_ball);
        Frames(0.5f);
    }

    /// <summary>The lower foot stands on the ground while the child moves over it.</summary>
    [Theory]
    [InlineData(0.15f, 0.4f)]
    [InlineData(0.5f, 1)]
    [InlineData(1, 2)]
    [InlineData(1, 2, true)]
    public void FeetHardlySlide(float strength, float most, bool swings = false)
    {
        _pawn.DiscardCarriedObject();
        _pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = strength, WorldMoveDirection = Vector3.UnitZ, IsMaxThrottle = strength == 1, InControl = true });
        Frames(2);
        var shins = _pawn.Graphics!.Entity.SelfAndDescendants().Where(bone => bone.Name is "ShinL" or "ShinR").Select(bone => bone.Transform).ToArray();
        var (before, speeds) = (Feet(), new List<float>());
        for (var i = 0; i < 100; i++)
        {
            if (swings)
                _pawn.PawnAttack.Interact(hasValidArMarkerTarget: false);
            _loop.Frame(0.02f);
            var now = Feet();
            var lower = now[0].Y < now[1].Y ? 0 : 1;
            if (now[lower].Y < 0.1f)
                speeds.Add(MathF.Abs(now[lower].Z - before[lower].Z) / 0.02f);
            before = now;
        }
        speeds.Sort();
        Assert.True(speeds[speeds.Count / 2] < most, $"They slide at {speeds[speeds.Count / 2]:0.0} m/s.");

        Vector3[] Feet() => [.. shins.Select(shin => shin.PointToWorld(new(0, -0.27f, 0)))];
    }

    public void Dispose() => _loop.Dispose();

    private void Frames(float seconds)
    {
        for (var i = 0; i < seconds * 50; i++)
            _loop.Frame(0.02f);
    }

    [Fact]
    public void WhatIsLiftedGoesAlongAndFliesWhereTheChildLooks()
    {
        Assert.Equal((true, CarryableState.Carried), (_pawn.IsCurrentlyCarrying, _ball.State));
        Assert.False(_ball.AttachedMarker!.Enabled);
        _pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = Vector3.UnitX, InControl = true });
        Frames(1);
        Assert.True(Vector3.Distance(_ball.Transform.Position, _pawn.WorldPosition) < 1.6f);
        _pawn.ProcessInteractedCarryable(_ball);
        Frames(0.4f);
        Assert.False(_pawn.IsCurrentlyCarrying);
        Assert.True(_ball.Transform.Position.X > _pawn.WorldPosition.X + 0.8f, "Even a running child throws ahead of itself.");
        Frames(2);
        Assert.Equal(CarryableState.Idle, _ball.State);
        Assert.True(_ball.AttachedMarker.Enabled);
    }

    [Fact]
    public void WhoIsWashedFoamsAndShinesAndNoFoamStays()
    {
        const DeathHandlerConfig.PawnDeathType Wash = DeathHandlerConfig.PawnDeathType.DeathFallOver;
        var (graphics, effects) = (_pawn.Graphics!, _pawn.Graphics!.PawnGraphicsVfx);
        effects.PlayDeathPostVFX(Wash);
        // The screen is still covered when it begins.
        Frames(0.7f);
        Assert.True(Count("Shine") > 0);
        effects.PlayDeathPreVFX(Wash);
        Frames(0.5f);
        Assert.True(Count("Suds") > 0);
        // A word game begins.
        graphics.SetRenderersEnabledState(false);
        graphics.SetRenderersEnabledState(true);
        Frames(3);
        Assert.Equal(0, Count("Suds"));

        int Count(string name) => graphics.GetAllInChildren<ParticleSystem>().Where(particles => particles.Name == name).Sum(particles => particles.Count);
    }

    [Fact]
    public void TheDeeperTheFallTheMoreTheBodyGivesWay()
    {
        var body = _pawn.Graphics!.GetAllInChildren<Animator>().Find(static animator => animator.Name == "Skeleton")!;
        foreach (var (height, depth) in new[] { (1.5f, 0), (3.1f, 0.27f), (4.5f, 0.58f), (5.9f, 0.86f), (8, 1), (10.1f, 1) })
        {
            _pawn.Teleport(new(0, height, -20), Quaternion.Identity);
            Frames(2);
            Assert.Equal(depth, body.GetLayerWeight(body.GetLayerIndex("Additive")), 0.05f);
        }
    }

    [Theory]
    [InlineData("thrown up by a pad")]
    [InlineData("run off the edge of ice")]
    [InlineData("after a blow in a jump")]
    public void NobodyRunsThroughTheAir(string how)
    {
        _pawn.DiscardCarriedObject();
        var ice = new Entity("Ice").Add<BoxCollider>();
        (ice.Size, ice.Center) = (new(10, 6, 10), new(0, 3, -20));
        ice.Entity.Add<GroundModifier>().SetUp(Content.Current.Get<GroundModifierId>("Ice"));
        if (how.EndsWith("ice"))
            _pawn.Teleport(new(0, 6, -18), Quaternion.Identity);
        Frames(0.2f);
        if (how.EndsWith("pad"))
            _pawn.Motor.EjectionImpact(new() { RegularEjectionTargetY = 15 });
        else if (how.EndsWith("jump"))
            _pawn.Motor.Jump();
        Frames(0.2f);
        if (how.EndsWith("jump"))
            _pawn.PawnAttack.Interact(hasValidArMarkerTarget: false);
        _pawn.Motor.UpdateInput(new() { HasMoveInput = true, InputStrength01 = 1, WorldMoveDirection = Vector3.UnitZ, IsMaxThrottle = true, InControl = true });
        var inTheAir = 0;
        for (var i = 0; i < 100; i++)
        {
            _loop.Frame(0.02f);
            if (_pawn.Motor.TimeSinceGrounded < 0.7f)
                continue;
            inTheAir++;
            Assert.Contains(_pawn.Graphics!.Get<Animator>()!.CurrentState, new[] { "Rise", "Fall" });
        }
        Assert.True(inTheAir > 5);
    }

    /// <summary>However many pictures a second there are, it shows where the feet will come down.</summary>
    [Fact]
    public void TheShadowOfAJumpLiesOnTheGround()
    {
        var shadow = _pawn.Graphics!.GetAllInChildren<MeshRenderer>().Find(static renderer => renderer.Name == "Spot")!;
        _pawn.Motor.Jump();
        for (var i = 0; i < 70; i++)
        {
            _loop.Frame(1 / 60f);
            Assert.False(shadow.ForcedOff);
            Assert.Equal(0.02f, shadow.Transform.Position.Y, 0.01f);
        }
    }

    [Fact]
    public void EveryCoinOfARowTwinkles()
    {
        var twinkle = _pawn.GetAllInChildren<ParticleSystem>().Find(static particles => particles.Name == "Pickings")!;
        for (var coin = 0; coin < 4; coin++)
        {
            var before = twinkle.Count;
            _pawn.NotifyObjectPickup();
            Assert.True(twinkle.Count > before);
            Frames(0.14f);
        }
    }

    [Theory]
    [InlineData("bumped")]
    [InlineData("rides")]
    [InlineData("travels")]
    public void HandsThatAreNeededLetGo(string what)
    {
        switch (what)
        {
            case "bumped":
                var attackable = _pawn.Get<PawnAttackable>()!;
                attackable.Attack(new() { Victim = attackable, ForceToApply = new(0, 2, -4) });
                break;
            case "rides":
                _pawn.TransitMode = TransitMode.Vehicle;
                Assert.Equal(TransitMode.Vehicle, _pawn.TransitMode);
                break;
            default:
                _pawn.Teleport(new(20, 0, 20), Quaternion.Identity);
                break;
        }
        Assert.False(_pawn.IsCurrentlyCarrying);
        Frames(2);
        Assert.Equal(CarryableState.Idle, _ball.State);
        Assert.True(Vector3.Distance(_ball.Transform.Position, new(0, 0.4f, 1)) < 3, $"It lies at {_ball.Transform.Position}.");
    }
}
