namespace Vorn.Engine;

/// <summary>
/// Finds what a reference in an entity tree means. The nearest wins: first below the entity that refers, then below its parent,
/// and so on upwards. So each copy of a template finds its own parts.
/// </summary>
internal sealed class EntityNames
{
    private readonly Dictionary<string, List<Entity>> _byName = [];

    public void Add(Entity entity)
    {
        if (_byName.TryGetValue(entity.Name, out var same))
            same.Add(entity);
        else
            _byName[entity.Name] = [entity];
    }

    /// <param name="path">"self", "parent", a name, or names from parent to child: "Body/Head".</param>
    public Entity? Find(string path, Entity from)
    {
        if (path == "self")
            return from;
        if (path == "parent")
            return from.Transform.Parent?.Entity;
        var names = path.Split('/');
        if (!_byName.TryGetValue(names[^1], out var candidates))
            return null;
        if (names.Length > 1)
            candidates = candidates.FindAll(candidate => StandsBelow(candidate, names));
        if (candidates.Count < 2)
            return candidates.Count == 0 ? null : candidates[0];
        for (var scope = from.Transform; scope != null; scope = scope.Parent)
        {
            Entity? nearest = null;
            var (depth, isUnclear) = (int.MaxValue, false);
            foreach (var candidate in candidates)
            {
                var below = DepthBelow(candidate.Transform, scope);
                if (below < 0 || below > depth)
                    continue;
                isUnclear = below == depth;
                (nearest, depth) = (candidate, below);
            }
            if (nearest != null)
                return isUnclear ? throw new FormatException($"several things are called {path}; name the one above it too: \"Parent/{path}\".") : nearest;
        }
        var roots = candidates.FindAll(candidate => candidate.Transform.Parent == null);
        return roots.Count == 1 ? roots[0] : throw new FormatException($"several things are called {path}; name the one above it too: \"Parent/{path}\".");
    }

    private static bool StandsBelow(Entity candidate, string[] names)
    {
        var at = candidate.Transform;
        for (var i = names.Length - 1; i >= 0; i--, at = at.Parent)
            if (at?.Entity.Name != names[i])
                return false;
        return true;
    }

    private static int DepthBelow(Transform at, Transform above)
    {
        for (var depth = 0; ; depth++, at = at.Parent)
            if (at == above)
                return depth;
            else if (at.Parent == null)
                return -1;
    }
}
