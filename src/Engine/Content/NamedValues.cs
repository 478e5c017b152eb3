namespace Vorn.Engine;

/// <summary>
/// Works out <c>values:</c> at the head of an asset: <c>$Speed</c> anywhere below stands for what is called Speed there, and a list joins
/// the list around it. Whoever starts from the asset only says what is different.
/// </summary>
internal static class NamedValues
{
    public static ContentNode PutIn(ContentNode asset)
    {
        if (asset["values"] is not { Entries: { } values })
            return asset;
        var used = new HashSet<string>();
        var filled = asset.With([.. asset.Entries!.Where(static entry => entry.Key != "values").Select(entry => (entry.Key, Fill(entry.Value, values, used)))]);
        // What comes from below may have lost its place; what the asset says itself is meant for something.
        foreach (var (name, value) in values)
            if (value.File == asset.File && !used.Contains(name))
                throw new ContentException(value, $"nothing asks for a value {name}.");
        return filled;
    }

    private static ContentNode Fill(ContentNode node, IReadOnlyList<(string Key, ContentNode Value)> values, HashSet<string> used)
    {
        if (node.Items != null)
            return new(node.File, node.Line) { Items = [.. node.Items.SelectMany(item => Fill(item, values, used) is var filled && item.Text != null ? filled.Items ?? [filled] : [filled])] };
        if (node.Entries != null)
            return node.With([.. node.Entries.Select(entry => (entry.Key, Fill(entry.Value, values, used)))]);
        if (node is not { IsQuoted: false, Text: ['$', .. var name] })
            return node;
        used.Add(name);
        var found = values.FirstOrDefault(value => value.Key == name).Value ?? throw new ContentException(node, $"there is no value {name}{Spelling.Suggest(name, values.Select(static value => value.Key))}.");
        // Without itself, or it would never end.
        return Fill(found, [.. values.Where(value => value.Key != name)], used);
    }
}
