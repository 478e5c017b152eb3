using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

public sealed class AbilityTests : IDisposable
{
    private readonly PawnStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private void Play(float seconds) => _stage.Seconds(seconds, _stage.Pawn.Abilities.UpdateActiveAbilities);

    [Fact]
    public void AbilitiesAddUpShareTheirEffectAndEndInTime()
    {
        var (abilities, motor) = (_stage.Pawn.Abilities, _stage.Motor);
        var sparks = Entity.CreateAsleep("Sparks").Add<AbilityFX>();
        PawnStage.Set(sparks, "_deactivateObjectWhenDeactivated", true);
        abilities.SetEffectParent(_stage.Pawn.Transform);
        var (speed, jump) = (motor.CurrentMaxMoveSpeed, motor.CurrentJumpHeight);
        var quick = new AbilityConfig
        {
            Effects = [sparks],
            AbilityParameters = [new() { Type = AbilityParameterType.MaxMoveSpeed, Value = 4 }, new() { Type = AbilityParameterType.GroundFriction, Value = 0.5f }],
        };
        var light = new AbilityConfig
        {
            AbilityParameters = [new() { Type = AbilityParameterType.JumpHeightIncrease, Value = 1.5f }, new() { Type = AbilityParameterType.HasDoubleJump }],
        };

        abilities.AddAbility(quick, 1);
        abilities.AddAbilites([quick, light], 2);
        Assert.Equal((speed + 8, jump + 1.5f, 0.25f, true), (motor.CurrentMaxMoveSpeed, motor.CurrentJumpHeight, motor.Modifiers.GroundFrictionMultiplier, motor.Modifiers.AllowDoubleJump));
        var effect = Assert.Single(FindAll<AbilityFX>());
        // Whoever doesn't play loses nothing.
        _stage.Seconds(3);
        Play(1.1f);
        Assert.Equal(speed + 4, motor.CurrentMaxMoveSpeed);
        Assert.True(effect.Entity.Active);
        Play(1);
        Assert.Equal((speed, jump, 1, false), (motor.CurrentMaxMoveSpeed, motor.CurrentJumpHeight, motor.Modifiers.GroundFrictionMultiplier, motor.Modifiers.AllowDoubleJump));
        Assert.False(effect.Entity.Active);

        abilities.AddAbility(quick, 5);
        Assert.True(effect.Entity.Active, "The next one takes the same effect.");
        abilities.RemoveAllAbilities();
        Assert.Equal((speed, false), (motor.CurrentMaxMoveSpeed, effect.Entity.Active));
    }

    [Fact]
    public void AZiplineIsRiddenOnFoot()
    {
        var offset = _stage.Motor.GetGrindAttachOffset(isZipline: true);
        var rope = new Entity("Rope");
        foreach (var z in new[] { -1f, 50 })
            new Entity("Knot", rope.Transform).Transform.Position = offset + new Vector3(0, 0, z);
        var zipline = rope.Add<GrindObject>();
        zipline.SetUp(isZipline: true, loop: false, motorSpeed: 5);
        zipline.Configure(zipline);
        _stage.Pawn.SetEquippedVehicle(new());
        _stage.Pawn.TransitMode = TransitMode.Vehicle;

        _stage.Pawn.IntersectWithGrindObject(zipline);
        _stage.Seconds(1);
        Assert.True(_stage.Motor.IsZiplining);
        Assert.Equal(TransitMode.Parkour, _stage.Pawn.TransitMode);
    }
}
