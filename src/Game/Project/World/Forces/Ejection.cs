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

public sealed class EjectionDebugConfig : Asset
{
    /// <summary>Off, the pads that use it stay out of the picture.</summary>
    [Authored] public bool DrawDebugs = true;
    [Authored] public Color RegularPawnEjectionHeightColor = new(0, 1, 1);
    [Authored] public Color BonusPawnEjectionHeightColor = Color.Green;
    [Authored] public float DebugDirectionThickness = 0.08f;
    [Authored] public float DebugDirectionArrowSize = 0.6f;
    [Authored] public Color DebugTextColor = Color.Yellow;
    [Authored] public float DebugTextYOffset = 1.8f;
}

/// <summary>A launch pad: throws the pawn to a set height and everything else along its up direction.</summary>
public sealed class Ejection : TriggerReceiverBase, IForecast
{
    /// <summary>Seconds in which the same body is not thrown again.</summary>
    private const float kCooldownForActingOnIndividualRigidbodies = 0.5f;

    [Authored("_trampolineConfig")] private EjectionConfig? _ejectionConfig;
    [Authored] private EjectionDebugConfig _debugConfig = new();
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

    /// <summary>How high the child flies, how high with a jump at the right moment, and which way all else goes.</summary>
    void IForecast.DrawForecast()
    {
        if (!_debugConfig.DrawDebugs || _ejectionConfig is not { } config)
            return;
        var (style, pad) = (_debugConfig, Transform.Position);
        var (top, best) = (pad.Y + config.JumpHeight, pad.Y + config.JumpHeight + config.BonusHeightForTimedJump);
        if (config.TimedJumpEnabled)
            DebugDraw.DrawWay([pad with { Y = top }, pad with { Y = best }], style.DebugDirectionThickness, style.BonusPawnEjectionHeightColor, style.DebugDirectionArrowSize);
        DebugDraw.DrawWay([pad, pad with { Y = top }], style.DebugDirectionThickness, style.RegularPawnEjectionHeightColor, style.DebugDirectionArrowSize);
        DebugDraw.DrawWay([pad, pad + Transform.Up * (config.ForceOnNonPawnObejcts / 5)], style.DebugDirectionThickness, style.DebugTextColor, style.DebugDirectionArrowSize);
        DebugDraw.DrawText(pad + new Vector3(0, style.DebugTextYOffset, 0),
            $"{config.JumpHeight:0.#} m{(config.TimedJumpEnabled ? $", {best - pad.Y:0.#} with a jump" : "")}; things {config.ForceOnNonPawnObejcts:0.#} m/s", 3, style.DebugTextColor);
    }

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
