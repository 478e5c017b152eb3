/*
 * Exercises what runs while the game starts: the bootstrap sequence, the flow controller, deep
 * links and the game state machine. The helpers at the end are scripted doubles that write what
 * happens to them into the shared list _calls, so that one comparison checks both the calls and
 * their order. Tests clear that list between phases, and any new entry in a helper changes the
 * expected lists. Log lines are checked through Lines of the base class.
 */
using System.Collections;
using Vorn.Core.Bootstrapping;
using Vorn.Core.Deeplinking;
using Vorn.Core.FlowController;
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

public sealed class StartUpKernelTests : GameTest
{
    private readonly List<string> _calls = [];

    [Fact]
    public void StepsRunInOrderAndStopAtTheFirstFailure()
    {
        var view = new RecordingView(_calls);
        // A null item is skipped but still counts, so the progress jumps from 1/3 to 3/3. An item
        // without a name is announced by its type name, hence "header Item".
        Assert.True(Run([Item("A"), null, Item(null)], view));
        Assert.Equal(["header A", "1/3", "run A", "header Item", "3/3", "run "], _calls);
        Assert.StartsWith("Bootstrap: Finished all in", Lines[^1].Message);

        _calls.Clear();
        // A failure result shows its reason in the view, ends the run before B and makes it return
        // false.
        Assert.False(Run([Item("A", "no way"), Item("B")], view));
        Assert.Equal(["header A", "1/2", "run A", "message no way"], _calls);
        Assert.Equal("Bootstrap: Failed executing A with reason: 'no way'", Lines[^1].Message);

        // An exception is logged and then passed on to the caller, unlike a failure result.
        Assert.Throws<InvalidOperationException>(() => Run([Item("A", failure: new InvalidOperationException("broken"))], view));
        Assert.Equal("Bootstrap: Failed executing A with exception: 'InvalidOperationException': 'broken'", Lines[^1].Message);
        var before = Lines.Count(line => line.Kind == LogKind.Warning);
        // Cancellation is passed on as well, but adds no warning to the log.
        Assert.Throws<TaskCanceledException>(() => Run([Item("A", failure: new TaskCanceledException())], view));
        Assert.Equal(before, Lines.Count(line => line.Kind == LogKind.Warning));
    }

    [Fact]
    public void AFlowFollowsTheAnswersOfItsSteps()
    {
        var a = new StepA(_calls);
        var b = new StepB(_calls);
        var flow = new FlowController([a, b]);
        // A pushes B, B pops itself and A runs again; A pushes B once more, B clears the stack and
        // pushes A, and the third answer of A ends the flow. That last A is not popped, so no "pop
        // A" closes the list.
        a.Answers = new([FlowCommand.PushRequest(typeof(StepB)), FlowCommand.PushRequest(typeof(StepB)), FlowCommand.EndNavigationRequest()]);
        b.Answers = new([FlowCommand.PopRequest(), FlowCommand.PopAllAndPushRequest(typeof(StepA))]);
        Finish(flow.Run<StepA>(default));
        Assert.Equal(["A", "B", "pop B", "A", "B", "pop B", "pop A", "A"], _calls);
        // The history gets one entry for each execution and none for a pop. It uses full type
        // names, so moving or renaming the step classes changes the expected text.
        Assert.Equal(string.Join("->", new[] { "A", "B", "A", "B", "A" }.Select(name => "Vorn.Project.Tests.StartUpKernelTests+Step" + name)), flow.HistoryString);

        // A flow cannot start at a step whose type was not handed to the controller.
        Assert.Equal("GetFlowStepFromType not found", Assert.Throws<ArgumentException>(() => Finish(new FlowController([a]).Run<StepB>(default))).Message);
        // A command type without a meaning is refused when the command is built, before a flow can
        // meet it.
        Assert.Throws<NotImplementedException>(() => new FlowCommand((FlowCommandType)6));
    }

    [Fact]
    public void ALinkWaitsForItsFirstListenerAndKeepsItsSecrets()
    {
        var links = new VornDeeplinkSystem(isDebug: true);
        // Nobody listens yet, so links are kept. "signin" replaces "old", while the third link has
        // no deep_link_value and does not replace "signin".
        links.HandleDeeplink(new Dictionary<string, string> { ["deep_link_value"] = "old" });
        links.HandleDeeplink(new Dictionary<string, string> { ["deep_link_value"] = "signin", ["code"] = "s3cret" });
        links.HandleDeeplink(new Dictionary<string, string> { ["code"] = "s3cret" });
        // The first handler receives the kept link at once and uses it up: adding the same handler
        // again or a second one delivers nothing more.
        links.AddDeeplinkHandler(Hear);
        links.AddDeeplinkHandler(Hear);
        links.AddDeeplinkHandler(link => _calls.Add("second " + link.DeeplinkValue));
        Assert.Equal(["signin s3cret"], _calls);
        // Holds although the system was made with isDebug on: the code of a link must not reach
        // the log.
        Assert.DoesNotContain(Lines, line => line.Message.Contains("s3cret"));

        void Hear(VornDeeplinkData link) => _calls.Add($"{link.DeeplinkValue} {link.DeeplinkDict["code"]}");
    }

    [Fact]
    public void StatesAreEnteredByTheirEventsAndSteppedFrameByFrame()
    {
        var machine = new GameStateMachine();
        var (play, load) = (new State("play", _calls), new State("load", _calls));
        // Both states share one class, so the event decides which instance is entered. Only load
        // is registered to receive the event itself, which it gets before play is left.
        machine.RegisterState<State, StartPlayEvent>(play).RegisterStateWithEnterEvent<State, GoToHubworldEvent>(load);
        // During the change event Current is still the state being left, or null at the first
        // switch; the expected lists rely on that.
        GameEventChannel<ChangeStateEvent>.Instance.AddListener(change => _calls.Add($"change, current {machine.Current}"));

        new StartPlayEvent().Raise();
        // The first call after a switch does not step the state yet; the step comes with the
        // second.
        machine.ExecuteCurrentState();
        Assert.DoesNotContain("play step", _calls);
        machine.ExecuteCurrentState();
        new GoToHubworldEvent(AreaEnteredAction.Door).Raise();
        machine.ExecuteCurrentFixedState();
        // Leaving for no state calls Exit with null but raises no change event, and executing
        // without a state does nothing.
        machine.ChangeStateToNone();
        machine.ExecuteCurrentState();
        Assert.Equal(
            ["play entered from ", "change, current ", "play step", "load told Door", "play left for load", "load entered from play", "change, current play", "load fixed", "load left for "],
            _calls);

        // A switch asked for inside another one follows it: nobody is entered and never left.
        _calls.Clear();
        // The request comes in the middle of entering play. It is held until the change event of
        // play is through, and then load is told, play left and load entered.
        play.OnEnter = () => new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
        new StartPlayEvent().Raise();
        Assert.Equal("load", machine.Current!.ToString());
        Assert.Equal(["play entered from ", "change, current ", "load told Debug", "play left for load", "load entered from play", "change, current play"], _calls);
    }

    [Fact]
    public void ARoutineGoesOnOnlyWhenItsTaskIsDone()
    {
        var words = new TaskCompletionSource();
        var isThere = false;
        System.Collections.IEnumerator Load()
        {
            yield return words.Task;
            isThere = true;
        }
        // Flatten keeps yielding while the yielded task is open, so MoveNext can be called
        // repeatedly without reaching the line after it. Once the task is done, a single call runs
        // to the end and returns false.
        var routine = GameStateMachine.Flatten(Load());
        Assert.True(routine.MoveNext() && routine.MoveNext());
        Assert.False(isThere);
        words.SetResult();
        Assert.False(routine.MoveNext());
        Assert.True(isThere);
    }

    /// <summary>
    /// GetResult throws the exception itself and not an AggregateException, which Assert.Throws
    /// with an exact type needs.
    /// </summary>
    private static void Finish(Task task) => task.GetAwaiter().GetResult();

    private static bool Run(IBootstrapItem?[] items, IBoostrapProgressView view) => new BootstrapContext().ExecuteAsync(view, items, default).GetAwaiter().GetResult();

    private Item Item(string? name, string? reason = null, Exception? failure = null) => new(name, reason, failure, _calls);

    /// <summary>
    /// A null neighbour is written as empty text, which is why some expected entries end in a
    /// space.
    /// </summary>
    private sealed class State(string name, List<string> calls) : IGameControllerState, IGameControllerStateEnterEvent<GoToHubworldEvent>
    {
        public Action? OnEnter;

        public void EnterWithEvent(GoToHubworldEvent value) => calls.Add($"{name} told {value.AreaEnteredAction}");

        public void Enter(IGameControllerState? previous)
        {
            calls.Add($"{name} entered from {previous}");
            OnEnter?.Invoke();
        }

        public IEnumerator Execute(GameStateMachine stateMachine)
        {
            // Execute is an iterator: this entry is written when the machine first moves it on,
            // not when it calls the method.
            calls.Add($"{name} step");
            yield return null;
        }

        public void ExecuteFixed(GameStateMachine stateMachine) => calls.Add($"{name} fixed");
        public void Exit(IGameControllerState? next) => calls.Add($"{name} left for {next}");
        public override string ToString() => name;
    }

    private abstract class Step(string name, List<string> calls) : FlowStepBase
    {
        /// <summary>
        /// One answer for each execution, in order. Running a step more often than planned throws
        /// on the empty queue and fails the test.
        /// </summary>
        public Queue<FlowCommand> Answers = new();

        public override Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
        {
            calls.Add(name);
            return Task.FromResult(Answers.Dequeue());
        }

        public override void OnPop() => calls.Add("pop " + name);
    }

    /// <summary>
    /// The controller finds steps by type, so each step of a flow needs a class of its own.
    /// </summary>
    private sealed class StepA(List<string> calls) : Step("A", calls);
    private sealed class StepB(List<string> calls) : Step("B", calls);
}

internal sealed class Item(string? name, string? reason, Exception? failure, List<string> calls) : IBootstrapItem
{
    public string? Name => name;

    public Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        calls.Add("run " + name);
        // A given exception wins over a reason. It travels in a faulted task, as it would from an
        // asynchronous item.
        return failure != null ? Task.FromException<BootstrapItemResult>(failure)
            : Task.FromResult(reason == null ? BootstrapItemResult.FromSuccess() : BootstrapItemResult.FromFailure(reason));
    }
}

internal sealed class RecordingView(List<string> calls) : IBoostrapProgressView
{
    /// <summary>
    /// Progress within an item and hiding leave no entry, so the expected lists say nothing about
    /// them.
    /// </summary>
    public void ReportItemProgress(IBootstrapItem item, float progress) { }
    public void ReportOverallProgress(int current, int total) => calls.Add($"{current}/{total}");
    public void UpdateMessage(IBootstrapItem item, string? message) => calls.Add("message " + message);
    public void ReportHeader(string header) => calls.Add("header " + header);
    public void Hide() { }
}
