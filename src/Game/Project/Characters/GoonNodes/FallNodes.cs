namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Falls over its own feet.</summary>
public sealed class Stumble : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        Goon.RagdollHandler.Stumble(Goon.Physics.Velocity);
        return TaskResult.Success;
    }
}

/// <summary>For the last fall: lies there. Who falls and gets up again uses <see cref="RagdollRecovery"/>.</summary>
public sealed class RagdollIsStill : ActionNode
{
    private bool _eventSent;

    protected override TaskResult OnUpdate()
    {
        if (!_eventSent)
            Goon.RagdollHandler.StartStillnessCheck();
        _eventSent = true;
        return Board.RagdollIsStill || Board.ShouldBeKilledImmediately ? TaskResult.Success : TaskResult.Running;
    }
}

/// <summary>Stands up as soon as it lies still.</summary>
public sealed class RagdollRecovery : ActionNode
{
    protected override void OnStart()
    {
        Goon.RagdollHandler.GetUp(out var wasLyingOnBack);
        Board.WasOnBack = wasLyingOnBack;
    }

    protected override TaskResult OnUpdate() => Goon.RagdollHandler.Enabled ? TaskResult.Running : TaskResult.Success;
}

public sealed class PostRagdollRecovery : ActionNode
{
    protected override TaskResult OnUpdate() => TaskResult.Failure;
}

/// <summary>Hops, swells, and lets the air out.</summary>
public sealed class GoonDeathAnimation : ActionNode
{
    /// <summary>Metres a second.</summary>
    private const float Hop = 4.4f;

    [Authored] private float _effectDuration = 1;
    [Authored] private Curve _scaleCurve = Curve.Constant(1);
    [Authored] private bool _useBounce = true;

    private float _t;

    protected override void OnStart()
    {
        if (_useBounce)
            Goon.RagdollHandler.Bounce(Hop);
    }

    protected override TaskResult OnUpdate()
    {
        Goon.RagdollHandler.Scale(_scaleCurve.Evaluate(_t));
        _t += Time.Delta / MathF.Max(_effectDuration, 0.1f);
        return TaskResult.Running;
    }
}

/// <summary>Tells of its end, and is gone.</summary>
public sealed class OnDeath : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        Board.InvokeOnDeath();
        Goon.Despawn();
        return TaskResult.Success;
    }
}

public sealed class DisableAnimator : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        Goon.AnimationHandler?.DisableAnimator();
        return TaskResult.Success;
    }
}
