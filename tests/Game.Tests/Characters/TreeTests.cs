using static Vorn.Project.AI.BehaviourTree.Node.TaskResult;

namespace Vorn.Project.AI.BehaviourTree.Tests;

public sealed class TreeTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _told = [];

    public void Dispose() => _loop.Dispose();

    /// <summary>Answers what the test says, tick by tick, and tells of every call; "!" fails with an error.</summary>
    private sealed class Leaf(string name, string answers, List<string> told) : ActionNode
    {
        private int _tick;

        protected override void OnStart() => told.Add(name + "+");
        protected override void OnStop() => told.Add(name + "-");

        protected override TaskResult OnUpdate()
        {
            var answer = answers[Math.Min(_tick++, answers.Length - 1)];
            told.Add(name);
            return answer switch { 'r' => Running, 's' => Success, 'f' => Node.TaskResult.Failure, _ => throw new InvalidOperationException() };
        }
    }

    private Leaf A(string answers) => new("a", answers, _told);
    private Leaf B(string answers) => new("b", answers, _told);
    private Leaf C(string answers) => new("c", answers, _told);

    private string Tick(Node node, int times, float seconds = 0.3f)
    {
        var answers = "";
        for (var i = 0; i < times; i++)
        {
            _told.Add("|");
            answers += node.Update() switch { Running => 'r', Success => 's', _ => 'f' };
            _loop.Frame(seconds);
        }
        return answers + " " + string.Concat(_told);
    }

    [Fact]
    public void NodesAnswerForTheirChildren()
    {
        var cases = new (Func<Node> Node, int Ticks, string Expected)[]
        {
            // A run begins and ends once, whatever lies between.
            (() => A("rrf"), 3, "rrf |a+a|a|aa-"),
            // An error keeps the last answer: who ran is asked again, who had ended ends again.
            (() => A("!r"), 2, "rr |a+a|a"),
            (() => A("s!"), 2, "ss |a+aa-|a+aa-"),
            // Who has failed is not asked again in the same run.
            (() => new Selector { children = [A("f"), B("rs")] }, 2, "rs |a+aa-b+b|bb-"),
            // Who comes earlier takes over, and the later one is broken off.
            (() => new InterruptSelector { children = [A("fs"), B("r")] }, 2, "rs |a+aa-b+b|a+aa-b-"),
            (() => new InterruptSelector { children = [A("rf"), B("r")] }, 2, "rr |a+a|aa-b+b"),
            (() => new Sequencer { children = [A("s"), B("rf"), C("s")] }, 2, "rf |a+aa-b+b|bb-"),
            // The first failure ends all, also those that were not asked yet.
            (() => new Parallel { children = [A("r"), B("f"), C("r")] }, 1, "f |a+ab+bb-a-b-c-"),
            (() => new Parallel { children = [A("s"), B("rrs")] }, 3, "rrs |a+aa-b+b|b|bb-"),
            (() => new Inverter { Child = A("rsf") }, 3, "rfs |a+a|aa-|a+aa-"),
            (() => new Succeed { Child = A("rf") }, 2, "rs |a+a|aa-"),
            (() => new Failure { Child = A("rs") }, 2, "rf |a+a|aa-"),
            (() => new Repeat { Child = A("ssf") }, 3, "rrf |a+aa-|a+aa-|a+aa-"),
            // Its time is up before the child is asked once more.
            (() => new Timeout { Child = A("r") }, 5, "rrrrf |a+a|a|a|a|a-"),
            (() => new Wait(), 5, "rrrrs |||||"),
        };
        foreach (var (make, ticks, expected) in cases)
        {
            _told.Clear();
            Assert.Equal(expected, Tick(make(), ticks));
        }
    }

    [Fact]
    public void ATreeThatHasEndedStaysEndedAndItsCopyBeginsAnew()
    {
        var tree = new BehaviourTree();
        tree.rootNode.Child = new Sequencer { children = [new Wait(), new Failure { Child = new Log { Message = "done" } }] };
        var copy = tree.Clone();
        Assert.NotSame(tree.rootNode.Child, copy.rootNode.Child);
        for (var i = 0; i < 15; i++, _loop.Frame(0.1f))
            tree.Update();
        Assert.Equal(Node.TaskResult.Failure, tree.Update());
        Assert.Equal(Running, copy.Update());
        var seen = new List<string>();
        BehaviourTree.Traverse(copy.rootNode, node => seen.Add(node.GetType().Name));
        Assert.Equal(["RootNode", "Sequencer", "Wait", "Failure", "Log"], seen);
    }
}
