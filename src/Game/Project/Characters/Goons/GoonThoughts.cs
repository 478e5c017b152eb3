using Vorn.Project.AI.BehaviourTree;

namespace Vorn.Project;

/// <summary>Puts into words what a goon does and notices, for those who write its tree.</summary>
public static class GoonThoughts
{
    /// <summary>The titles on the way to what runs now, then the nodes at work.</summary>
    public static string Branch(BehaviourTree? tree)
    {
        var (titles, leaves) = (new List<string>(), new List<string>());
        BehaviourTree.Traverse(tree?.rootNode, node =>
        {
            if (!node.Started)
                return;
            if (node.Title.Length > 0)
                titles.Add(node.Title);
            if (node is ActionNode)
                leaves.Add(node.GetType().Name);
        });
        return leaves.Count == 0 ? "Makes up its mind" : $"{string.Join(" > ", titles)}: {string.Join(", ", leaves)}";
    }

    public static string Senses(NpcBehaviourRunner goon)
    {
        if (goon.Blackboard == null)
            return "";
        var context = goon.Context.GoonContext;
        CanSensePawn? senses = null;
        BehaviourTree.Traverse(goon.Tree!.rootNode, node => senses ??= node as CanSensePawn);
        var canReach = context.PawnController?.CurrentPathGraphArea == context.PathFinder.CurrentPathGraphArea;
        return $"{Vector3.Distance(context.PawnPosition, context.Position):0.0} m, {senses?.Describe() ?? "no senses"}, {(canReach ? "within reach" : "out of reach")}{(goon.IsPaused ? ", resting" : "")}";
    }
}
