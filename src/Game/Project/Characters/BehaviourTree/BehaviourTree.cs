namespace Vorn.Project.AI.BehaviourTree;

/// <summary>What a kind of goon does, as its designer wrote it. It is never ticked itself: every goon owns a copy.</summary>
public sealed class BehaviourTree : Asset
{
    [Authored] public RootNode rootNode = new();
    [Authored] public Blackboard blackboard = new();

    private Node.TaskResult _treeTaskResult;

    /// <summary>Rises each time a designer has changed the file.</summary>
    public int Version { get; private set; }

    public BehaviourTree Clone() => Cloner.CopyRecord(this);

    public void Bind(Context context) => Traverse(rootNode, node => (node.Context, node.Blackboard) = (context, blackboard));

    /// <summary>A tree whose root has ended stays ended.</summary>
    public Node.TaskResult Update() =>
        rootNode.Result == Node.TaskResult.Running ? _treeTaskResult = rootNode.Update() : _treeTaskResult;

    public void AreaEntered() => Traverse(rootNode, static node =>
    {
        node.OnAwake();
        node.AreaEntered();
    });

    public void AreaExited() => Traverse(rootNode, static node => node.AreaExited());

    public static List<Node?> GetChildren(Node? parent) => parent?.Below ?? [];

    /// <summary>The node itself, then each child with all below it.</summary>
    public static void Traverse(Node? node, Action<Node> visitor)
    {
        if (node == null)
            return;
        visitor(node);
        foreach (var child in GetChildren(node))
            Traverse(child, visitor);
    }

    protected override void OnLoaded() => Version++;
}

/// <summary>What the nodes of one tree share.</summary>
public sealed class Blackboard
{
    [Authored("NpcBlackboard")] public GoonBlackboard GoonBlackboard = new();
}

/// <summary>Whom a tree moves.</summary>
public sealed class Context
{
    [Authored("NpcContext")] public GoonContext GoonContext = new();

    /// <summary>For figures that are no goons.</summary>
    public AnimationContext? AnimationContext { get; init; }
}
