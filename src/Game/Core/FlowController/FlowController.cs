namespace Vorn.Core.FlowController;

/// <summary>Leads through a flow of screens: keeps the way that was taken and does what each step answers.</summary>
public sealed class FlowController(IReadOnlyList<IFlowStep> asyncStates)
{
    private readonly Stack<IFlowStep> _stateStack = new();
    private readonly IReadOnlyList<IFlowStep> _asyncStates = asyncStates;

    /// <summary>Full class names of the steps that have run, in their order, repeats included.</summary>
    public readonly List<string> History = [];

    public string HistoryString => string.Join("->", History);

    public async Task Run<T>(CancellationToken ct) where T : IFlowStep
    {
        var command = FlowCommand.PushRequest(typeof(T));
        while (command.NavigationCommand != FlowCommandType.EndNavigation)
        {
            Apply(command);
            var step = _stateStack.Peek();
            command = await step.Execute(this, ct);
            History.Add(_stateStack.Peek().GetType().FullName!);
        }
    }

    public void Pop() => _stateStack.Pop().OnPop();

    public IFlowStep GetFlowStepFromType(Type type) =>
        _asyncStates.FirstOrDefault(step => step.GetType() == type) ?? throw new ArgumentException("GetFlowStepFromType not found");

    /// <summary>The step of this class that was entered last.</summary>
    public T GetStep<T>() where T : IFlowStep =>
        (T)(_stateStack.FirstOrDefault(step => step.GetType() == typeof(T)) ?? throw new InvalidOperationException("Could not find step in stack"));

    private void Apply(FlowCommand command)
    {
        switch (command.NavigationCommand)
        {
            case FlowCommandType.PopState:
                Pop();
                return;
            case FlowCommandType.GoBackToState:
                while (_stateStack.TryPeek(out var top) && top.GetType() != command.NextStep)
                    Pop();
                return;
            case FlowCommandType.PopAndPushState:
                Pop();
                break;
            case FlowCommandType.PopAllAndPushState:
                while (_stateStack.Count > 0)
                    Pop();
                break;
        }
        _stateStack.Push(GetFlowStepFromType(command.NextStep!));
    }
}
