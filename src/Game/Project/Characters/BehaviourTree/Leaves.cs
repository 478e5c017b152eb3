namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Like <see cref="Timeout"/> it counts no time in which the tree rests.</summary>
public sealed class Wait : ActionNode
{
    [Authored] private float _duration = 1;

    private float _elapsed;

    protected override void OnStart() => _elapsed = -Time.Delta;

    protected override TaskResult OnUpdate() => (_elapsed += Time.Delta) > _duration ? TaskResult.Success : TaskResult.Running;
}

/// <summary>Writes a line to the log.</summary>
public sealed class Log : ActionNode
{
    [Authored] public string Message = "";

    protected override TaskResult OnUpdate()
    {
        Engine.Log.Info(Message);
        return TaskResult.Success;
    }
}

/// <summary>Fails less often the greater the chance is; trees are written for it.</summary>
public sealed class RandomFailure : ActionNode
{
    /// <summary>0 to 1.</summary>
    [Authored] public float ChanceOfFailure = 0.5f;

    protected override TaskResult OnUpdate() => When(Random.Shared.NextSingle() <= ChanceOfFailure);
}

/// <summary>Tells a designer that the tree came by.</summary>
public sealed class Breakpoint : ActionNode
{
    protected override void OnStart() => Engine.Log.Info("Triggering Breakpoint");
}

/// <summary>Keeps a branch running.</summary>
public sealed class State : ActionNode
{
    protected override TaskResult OnUpdate() => TaskResult.Running;
}
