/*
 * Collects the edits for one document write: values by field path, and additions and removals for
 * lists. Callers record through DocumentDeltaChanges, which keeps one DeltaListItems per path and
 * drops it once its edits cancel out. CommitChanges then puts everything into a batch, values
 * before list edits. NeedWholeDocument is a separate signal that CommitChanges does not read, so
 * the caller has to check it.
 */
using System.Text;

namespace Vorn.Core.VornCloudStore;

/// <summary>What a list gains and loses. Adding cancels a pending removal of the same value, and the other way round.</summary>
public sealed class DeltaListItems
{
    public OrderedSet AddedItems { get; } = new();
    public OrderedSet RemovedItems { get; } = new();

    public bool IsEmpty => AddedItems.Count == 0 && RemovedItems.Count == 0;

    public void AddItems(IReadOnlyCollection<object?> items) => Move(items, AddedItems, RemovedItems);

    public void RemoveItems(IReadOnlyCollection<object?> items) => Move(items, RemovedItems, AddedItems);

    /// <summary>
    /// An item pending on the other side is taken off there and not added here, so the two sets
    /// stay disjoint. With 5 waiting for removal, adding 5 leaves both empty.
    /// </summary>
    private static void Move(IReadOnlyCollection<object?> items, OrderedSet into, OrderedSet outOf)
    {
        // Without Distinct, adding [5, 5] over a pending removal of 5 would cancel it with the
        // first and record an addition with the second.
        foreach (var item in items.Distinct())
            if (!outOf.Remove(item))
                into.Add(item);
    }

    /// <summary>Values in the order they came, each once.</summary>
    public sealed class OrderedSet : List<object?>
    {
        /// <summary>
        /// Hides List.Add rather than overriding it, so the check for duplicates runs just for
        /// calls made through OrderedSet itself.
        /// </summary>
        public new void Add(object? item)
        {
            if (!Contains(item))
                base.Add(item);
        }
    }
}

/// <summary>Changes by field path that fill one write.</summary>
public sealed class DocumentDeltaChanges
{
    public readonly OrderedDictionary<string, object?> deltaData = [];
    public readonly OrderedDictionary<string, DeltaListItems> deltaListItems = [];

    /// <summary>A list of records differs, which no update by path can express.</summary>
    public bool NeedWholeDocument { get; set; }

    /// <summary>
    /// Does not cover NeedWholeDocument, which can be set while this is false.
    /// </summary>
    public bool DeltaChangesDetected => deltaData.Count > 0 || deltaListItems.Count > 0;

    public void AddDeltaData(string path, object? value) => deltaData[path] = value;

    public void AddListValue(string path, IReadOnlyCollection<object?> items) => ChangeList(path, list => list.AddItems(items));

    public void RemoveListItems(string path, IReadOnlyCollection<object?> items) => ChangeList(path, list => list.RemoveItems(items));

    internal void CommitChanges(DocumentReference document, WriteBatch batch)
    {
        batch.Update(document, deltaData);
        foreach (var (path, list) in deltaListItems)
        {
            // Additions and removals go as separate updates because each is its own operation on
            // the same path.
            if (list.AddedItems.Count > 0)
                batch.Update(document, [new(path, FieldValue.ArrayUnion(list.AddedItems))]);
            if (list.RemovedItems.Count > 0)
                batch.Update(document, [new(path, FieldValue.ArrayRemove(list.RemovedItems))]);
        }
    }

    public override string ToString()
    {
        var text = new StringBuilder("Delta changes detected\n");
        foreach (var (path, value) in deltaData)
            text.Append($"  {path} {value}\n");
        foreach (var list in deltaListItems.Values)
        {
            text.Append("Added: \n").AppendJoin("", list.AddedItems.Select(item => $"  {item}\n"));
            text.Append("Removed: \n").AppendJoin("", list.RemovedItems.Select(item => $"  {item}\n"));
        }
        return text.ToString();
    }

    private void ChangeList(string path, Action<DeltaListItems> change)
    {
        if (!deltaListItems.TryGetValue(path, out var list))
            deltaListItems[path] = list = new();
        change(list);
        // An entry without items would keep DeltaChangesDetected true with nothing to send.
        if (list.IsEmpty)
            deltaListItems.Remove(path);
    }
}
