namespace Vorn.Engine;

/// <summary>
/// Works out <c>use: templates/Coin</c>: the entity starts as that template, and what it says itself lies over it.
/// Fields replace fields, children of the same name are changed, other children are added. An asset starts from another in the same way.
/// </summary>
internal static class TemplateUse
{
    /// <param name="template">Answers the root of a template with its own uses worked out.</param>
    public static ContentNode Expand(ContentNode entity, Func<ContentNode, ContentNode?> template)
    {
        if (entity.Entries == null)
            return entity;
        var entries = new List<(string Key, ContentNode Value)>(entity.Entries.Count);
        ContentNode? basis = null;
        foreach (var (key, value) in entity.Entries)
            if (key == "use")
                basis = template(value);
            else
                entries.Add((key, key == "children" ? new(value.File, value.Line) { Items = [.. (value.Items ?? []).Select(child => Expand(child, template))] } : value));
        var own = entity.With(entries);
        return basis == null ? own : Merge(basis, own);
    }

    private static ContentNode Merge(ContentNode below, ContentNode above)
    {
        if (below.Entries == null || above.Entries == null)
            return above;
        var merged = below.Entries.ToList();
        foreach (var (key, value) in above.Entries)
        {
            var at = merged.FindIndex(entry => entry.Key == key);
            if (at < 0)
                merged.Add((key, value));
            else if (key == "children")
                merged[at] = (key, MergeChildren(merged[at].Value, value));
            else if (char.IsUpper(key[0]) && value.IsNothing)
                continue;
            else
                merged[at] = (key, Merge(merged[at].Value, value));
        }
        return above.With(merged);
    }

    private static ContentNode MergeChildren(ContentNode below, ContentNode above)
    {
        var children = (below.Items ?? []).ToList();
        var known = children.Count;
        foreach (var child in above.Items ?? [])
        {
            var name = child["name"]?.Text;
            var at = name == null ? -1 : children.FindIndex(0, known, other => other["name"]?.Text == name);
            if (at < 0)
                children.Add(child);
            else
                children[at] = Merge(children[at], child);
        }
        return new(above.File, above.Line) { Items = children };
    }
}
