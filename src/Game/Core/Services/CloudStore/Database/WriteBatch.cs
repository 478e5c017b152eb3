namespace Vorn.Core.VornCloudStore;

/// <summary>Stands for a value that only the service can work out.</summary>
public sealed class FieldValue
{
    private FieldValue(string json, string text) => (Json, Text) = (json, text);

    public static FieldValue Delete { get; } = new("\"delete\":true", "(delete)");

    internal string Json { get; }
    private string Text { get; }

    /// <summary>Adds what the list doesn't hold yet.</summary>
    public static FieldValue ArrayUnion(IEnumerable<object?> items) => new($"\"add\":{DocumentValues.Write(items)}", "(add)");

    /// <summary>Removes all equal items.</summary>
    public static FieldValue ArrayRemove(IEnumerable<object?> items) => new($"\"remove\":{DocumentValues.Write(items)}", "(remove)");

    public override string ToString() => Text;
}

/// <summary>Writes that take effect together or not at all.</summary>
public sealed class WriteBatch(DocumentDatabase database)
{
    private readonly List<string> _writes = [];

    public WriteBatch Set(DocumentReference document, Dictionary<string, object?> fields)
    {
        _writes.Add($$"""{"document":{{Json.Write(document.Path)}},"set":{{DocumentValues.Write(fields)}}}""");
        return this;
    }

    /// <summary>Changes fields of a document that exists; parent maps that are missing are made.</summary>
    public WriteBatch Update(DocumentReference document, IEnumerable<KeyValuePair<string, object?>> changes)
    {
        var fields = changes.Select(change =>
            $$"""{"path":{{Json.Write(FieldPath.Split(change.Key).Select(DocumentValues.EscapeKey))}},{{(change.Value is FieldValue value ? value.Json : $"\"value\":{DocumentValues.Write(change.Value)}")}}}""");
        _writes.Add($$"""{"document":{{Json.Write(document.Path)}},"update":[{{string.Join(',', fields)}}]}""");
        return this;
    }

    /// <param name="device">
    /// Whose the documents are. With it the writes outlive this process, but not another device's taking over: whatever that has
    /// written since would be undone.
    /// </param>
    public Task CommitAsync(string? device = null) => database.Commit($"[{string.Join(',', _writes)}]", device);
}
