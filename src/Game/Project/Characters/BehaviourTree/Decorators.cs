namespace Vorn.Project.AI.BehaviourTree;

public sealed class Inverter : DecoratorNode
{
    protected override TaskResult OnUpdate() => Child.Update() switch
    {
        TaskResult.Failure => TaskResult.Success,
        TaskResult.Success => TaskResult.Failure,
        _ => TaskResult.Running,
    };
}

public sealed class Succeed : DecoratorNode
{
    protected override TaskResult OnUpdate() => Child.Update() == TaskResult.Running ? TaskResult.Running : TaskResult.Success;
}

public sealed class Failure : DecoratorNode
{
    protected override TaskResult OnUpdate() => Child.Update() == TaskResult.Running ? TaskResult.Running : TaskResult.Failure;
}

/// <summary>Its child begins anew in the next tick.</summary>
public sealed class Repeat : DecoratorNode
{
    [Authored] private bool _restartOnSuccess = true;
    [Authored] private bool _restartOnFailure;

    protected override TaskResult OnUpdate()
    {
        var answer = Child.Update();
        return (answer == TaskResult.Success && _restartOnSuccess) || (answer == TaskResult.Failure && _restartOnFailure) ? TaskResult.Running : answer;
    }
}

/// <summary>Fails when its child takes longer. While the tree rests no time passes: a goon that scrapes the ground would charge in the moment a menu closes.</summary>
public sealed class Timeout : DecoratorNode
{
    [Authored] private float _duration = 1;

    private float _elapsed;

    protected override void OnStart() => _elapsed = -Time.Delta;

    protected override TaskResult OnUpdate()
    {
        _elapsed += Time.Delta;
        if (_elapsed <= _duration)
            return Child.Update();
        Child.Abort();
        return TaskResult.Failure;
    }
}
