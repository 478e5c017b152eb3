/*
 * Defines the steps of a flow and the commands they answer with. FlowController awaits a step's
 * Execute, applies the returned FlowCommand to its stack and runs whichever step is then on top,
 * until EndNavigation comes back.
 */
namespace Vorn.Core.FlowController;

public enum FlowCommandType
{
    PushState,
    /// <summary>
    /// The step beneath runs again, so there must be one.
    /// </summary>
    PopState,
    /// <summary>
    /// Pops down to the named step, which must be on the stack, and runs it again without a new
    /// push.
    /// </summary>
    GoBackToState,
    /// <summary>
    /// Ends the loop at once; steps still on the stack get no OnPop.
    /// </summary>
    EndNavigation,
    /// <summary>
    /// With A and B on the stack, naming C leaves A and C.
    /// </summary>
    PopAndPushState,
    PopAllAndPushState,
}

/// <summary>Where a flow goes next. A step is named by its exact class.</summary>
public readonly record struct FlowCommand
{
    public readonly FlowCommandType NavigationCommand;
    public readonly Type? NextStep;

    /// <summary>
    /// The step may be left out for PopState and EndNavigation only, since the other kinds look for
    /// a step by it.
    /// </summary>
    public FlowCommand(FlowCommandType navigationCommand, Type? nextStep = null)
    {
        Validate(navigationCommand);
        (NavigationCommand, NextStep) = (navigationCommand, nextStep);
    }

    public static FlowCommand PushRequest(Type step) => new(FlowCommandType.PushState, step);
    public static FlowCommand PopRequest() => new(FlowCommandType.PopState);
    public static FlowCommand GoBackToStateRequest(Type step) => new(FlowCommandType.GoBackToState, step);
    public static FlowCommand EndNavigationRequest() => new(FlowCommandType.EndNavigation);
    public static FlowCommand PopAndPushRequest(Type step) => new(FlowCommandType.PopAndPushState, step);
    public static FlowCommand PopAllAndPushRequest(Type step) => new(FlowCommandType.PopAllAndPushState, step);

    private static void Validate(FlowCommandType command)
    {
        if (!Enum.IsDefined(command))
            throw new NotImplementedException($"NavigationCommand validated {command}");
    }
}

public interface IFlowStep
{
    Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct);
    /// <summary>
    /// Called once the step has left the stack. The controller pushes the same instance when the
    /// step is entered again, so what its fields hold lives on unless it is cleared.
    /// </summary>
    void OnPop();
}

/// <summary>A step with short words for the commands.</summary>
public abstract class FlowStepBase : IFlowStep
{
    public abstract Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct);
    public virtual void OnPop() { }

    protected static FlowCommand NextStep<T>() where T : IFlowStep => FlowCommand.PushRequest(typeof(T));
    protected static FlowCommand PopAndNextStep<T>() where T : IFlowStep => FlowCommand.PopAndPushRequest(typeof(T));
    protected static FlowCommand GoBack() => FlowCommand.PopRequest();
    protected static FlowCommand GoBackTo<T>() where T : IFlowStep => FlowCommand.GoBackToStateRequest(typeof(T));
    protected static FlowCommand ClearHistoryAndGoTo<T>() where T : IFlowStep => FlowCommand.PopAllAndPushRequest(typeof(T));
    protected static FlowCommand EndFlow() => FlowCommand.EndNavigationRequest();
}
