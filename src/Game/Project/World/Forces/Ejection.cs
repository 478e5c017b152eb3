using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

public sealed class EjectionConfig : Asset
{
    [Authored] public bool IsSuperEjection;
    [Authored] public float JumpHeight = 15;
    [Authored] public bool TimedJumpEnabled;
    [Authored] public float BonusHeightForTimedJump = 5;
    [Authored] public float ForceOnNonPawnObejcts = 15;
}

/// <summary>A launch pad: throws the pawn to a set height and everything else along its up direction.</summary>
public sealed class Ejection : TriggerReceiverBase
{
    /// <summary>Seconds in which the same body is not thrown again.</summary>
    private const float kCooldownForActingOnIndividualRigidbodies = 0.5f;

    [Authored("_trampolineConfig")] private EjectionConfig? _ejectionConfig;
    [Authored] public Hook OnNonPawnEjection = new();
    [Authored] public Hook OnPawnEjection = new();

    private readonly List<Body> _rigidBodiesOnCooldown = [];

    protected override void OnStarted()
    {
        // Who lands on it shall be thrown, not bounce off a head.
        if ((GetInParents<IAttackable>() ?? GetInChildren<IAttackable>()) is { } attackable)
            attackable.CanBeJumpAttacked = false;
        if (_ejectionConfig == null)
        {
            Log.Error("Ejection is missing config, disabling component.", this);
            Enabled = false;
        }
        else if (_ejectionConfig.BonusHeightForTimedJump < 0)
            Log.Warning("Ejection configured to add negative bonus for on timed jumps. May technically work, but is likely unintentional.", this);
    }

    internal void SetUp(TriggerBase input, EjectionConfig config)
    {
        Listen(input);
        _ejectionConfig = config;
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        if (!Enabled)
            Log.Warning("Collision with disabled Ejection.", this);
        else if (signal.Other?.Body is { } body && !_rigidBodiesOnCooldown.Contains(body))
            ActOn(body);
    }

    /// <summary>Its routines end with it, and with them the cooldowns.</summary>
    protected override void OnDisabled() => _rigidBodiesOnCooldown.Clear();

    public void PutOnCooldown(Body body) => Start(CoolDown(body));

    private void ActOn(Body body)
    {
        PutOnCooldown(body);
        var config = _ejectionConfig!;
        if (body.Get<PawnMotor>() is { } motor)
        {
            var height = Transform.Position.Y + config.JumpHeight;
            motor.EjectionImpact(new()
            {
                IsSuperEjection = config.IsSuperEjection,
                RegularEjectionTargetY = height,
                TimedEjectionTargetY = height + config.BonusHeightForTimedJump,
                TimedJumpEnabled = config.TimedJumpEnabled,
            });
            OnPawnEjection.Raise();
            return;
        }
        var velocity = Transform.Up * config.ForceOnNonPawnObejcts;
        if (body.Entity.GetInParents<GoonRagdollHandler>() is { } goon)
            goon.Stumble(velocity);
        else
            body.Velocity = velocity;
        OnNonPawnEjection.Raise();
    }

    private System.Collections.IEnumerator CoolDown(Body body)
    {
        _rigidBodiesOnCooldown.Add(body);
        yield return Wait.Seconds(kCooldownForActingOnIndividualRigidbodies);
        _rigidBodiesOnCooldown.Remove(body);
    }
}
