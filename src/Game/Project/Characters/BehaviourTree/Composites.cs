/*
 * Combines the answers of several children into one TaskResult, in order, by lot or side by side.
 * OnStart prepares a run, and OnUpdate asks the children at each tick. The index or list of
 * answers outlives the tick, so a child that answered Running is taken up again where the run
 * stood. InterruptSelector and Parallel can turn away from children that still run, and so call
 * Abort on them.
 */
namespace Vorn.Project.AI.BehaviourTree;

/// <summary>The first child that does not fail.</summary>
public class Selector : CompositeNode
{
    protected int _current;

    protected override void OnStart() => _current = 0;

    protected override TaskResult OnUpdate()
    {
        // A plain Selector skips those that failed earlier in the same run. Without children the
        // loop never starts and the answer is Failure; a Sequencer in that case answers Success.
        for (var i = _current; i < children.Count; i++)
        {
            _current = i;
            if (children[i].Update() is var answer && answer != TaskResult.Failure)
                return answer;
        }
        return TaskResult.Failure;
    }
}

/// <summary>A selector that asks from the first child on at every tick; whoever comes earlier takes over.</summary>
public sealed class InterruptSelector : Selector
{
    protected override TaskResult OnUpdate()
    {
        var before = _current;
        _current = 0;
        var answer = base.OnUpdate();
        // If child 2 was running and child 0 now answers Running, before is 2 and _current is 0,
        // so child 2 is aborted. If child 2 has just failed and child 3 took over, its Result is
        // no longer Running and it is left as it is.
        if (_current != before && children[before].Result == TaskResult.Running)
            children[before].Abort();
        return answer;
    }
}

/// <summary>One after the other, as long as they succeed.</summary>
public sealed class Sequencer : CompositeNode
{
    private int _current;

    protected override void OnStart() => _current = 0;

    protected override TaskResult OnUpdate()
    {
        for (var i = _current; i < children.Count; i++)
        {
            _current = i;
            if (children[i].Update() is var answer && answer != TaskResult.Success)
                return answer;
        }
        return TaskResult.Success;
    }
}

/// <summary>One of the children, drawn anew for each run.</summary>
public sealed class RandomSelector : CompositeNode
{
    private int _current;

    /// <summary>
    /// Next(0) returns 0, so without this check OnUpdate would index into an empty list.
    /// </summary>
    public override string? FindFault() => children.Count == 0 ? "RandomSelector has nothing to choose from: it needs children." : base.FindFault();

    protected override void OnStart() => _current = Random.Shared.Next(children.Count);

    protected override TaskResult OnUpdate() => children[_current].Update();
}

/// <summary>All at once. The first failure ends it; who has succeeded is not asked again.</summary>
public sealed class Parallel : CompositeNode
{
    /// <summary>
    /// Entry i is the last answer of child i; Running also stands for a child not asked yet.
    /// </summary>
    private readonly List<TaskResult> _childrenLeftToExecute = [];

    protected override void OnStart()
    {
        _childrenLeftToExecute.Clear();
        for (var i = 0; i < children.Count; i++)
            _childrenLeftToExecute.Add(TaskResult.Running);
    }

    protected override TaskResult OnUpdate()
    {
        var anyRuns = false;
        for (var i = 0; i < _childrenLeftToExecute.Count; i++)
        {
            if (_childrenLeftToExecute[i] != TaskResult.Running)
                continue;
            var answer = children[i].Update();
            if (answer == TaskResult.Failure)
            {
                AbortRunning();
                return TaskResult.Failure;
            }
            _childrenLeftToExecute[i] = answer;
            anyRuns |= answer == TaskResult.Running;
        }
        return anyRuns ? TaskResult.Running : TaskResult.Success;
    }

    private void AbortRunning()
    {
        for (var i = 0; i < children.Count; i++)
            if (_childrenLeftToExecute[i] == TaskResult.Running)
                children[i].Abort();
    }
}
