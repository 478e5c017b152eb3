/*
 * Compares the server's copy of a document with its new state and records the differences as
 * changes by path. CompareMaps descends through nested maps, hands lists to CompareLists and
 * compares other values directly. Lists of records can't be expressed by path, so a difference
 * there asks for the whole document instead. The dirty flag stands apart: GetDeltaChanges neither
 * reads nor sets it.
 */
namespace Vorn.Core.VornCloudStore;

/// <summary>Finds what has to change to turn one state of a document into another.</summary>
public sealed class DocumentDiffChanges
{
    /// <summary>
    /// A tick is 100 nanoseconds, so 12345678 and 12345671 ticks both come to 1234567 microseconds
    /// and count as equal.
    /// </summary>
    private const long TicksInMicrosecond = 10;

    internal bool _isRootDocumentDirty;

    public bool IsSetToDirty => _isRootDocumentDirty;

    public void SetDocumentDirty() => _isRootDocumentDirty = true;

    public DocumentDeltaChanges GetDeltaChanges(Dictionary<string, object?> serverData, Dictionary<string, object?> newData)
    {
        var changes = new DocumentDeltaChanges();
        CompareMaps(changes, serverData, newData, "");
        return changes;
    }

    /// <summary>
    /// From {a: {b: 1}} to {a: {b: 2, c: 3}} this records a.b = 2 and a.c = 3. Values of different
    /// kinds, such as a map against a list, are unequal and replaced whole. Numbers must share a
    /// type, since a long 5 does not equal an int 5.
    /// </summary>
    private static void CompareMaps(DocumentDeltaChanges changes, Dictionary<string, object?> server, Dictionary<string, object?> now, string prefix)
    {
        foreach (var (key, value) in now)
        {
            var path = FieldPath.Join(prefix, key);
            // A missing field reads as null, so a new null against no field is no change.
            var old = server.GetValueOrDefault(key);
            if (value == null || old == null)
            {
                if (value != old)
                    changes.AddDeltaData(path, value);
            }
            else if (value is Dictionary<string, object?> map && old is Dictionary<string, object?> oldMap)
                CompareMaps(changes, oldMap, map, path);
            else if (value is List<object?> list && old is List<object?> oldList)
                CompareLists(changes, oldList, list, path);
            else if (!AreEqual(old, value))
                changes.AddDeltaData(path, value);
        }
        // Absent keys are deleted, whereas a key present with null was written as null above.
        foreach (var key in server.Keys)
            if (!now.ContainsKey(key))
            {
                var path = FieldPath.Join(prefix, key);
                CloudStoreLog.Debug($"Deleting field: {path}");
                changes.AddDeltaData(path, FieldValue.Delete);
            }
    }

    /// <summary>The database keeps whole microseconds.</summary>
    private static bool AreEqual(object old, object value) => value is DateTime time
        ? old is DateTime oldTime && oldTime.Ticks / TicksInMicrosecond == time.Ticks / TicksInMicrosecond
        : old.Equals(value);

    /// <summary>Lists count as sets of plain values; those that hold records only go with the whole document.</summary>
    private static void CompareLists(DocumentDeltaChanges changes, List<object?> server, List<object?> now, string path)
    {
        if (HoldsRecords(now) || HoldsRecords(server))
        {
            if (!DocumentMapping.IsStill(now, server))
            {
                Log.Info("Found custom object list. Ignoring");
                changes.NeedWholeDocument = true;
            }
            return;
        }
        // Set differences ignore order and repeats: [1, 2] to [2, 3, 3] removes 1 and adds 3 once,
        // and [1, 2] to [2, 1] changes nothing.
        var removed = server.Except(now).ToList();
        foreach (var item in removed)
            CloudStoreLog.Debug(item ?? "null");
        if (removed.Count > 0)
            changes.RemoveListItems(path, removed);
        var added = now.Except(server).ToList();
        if (added.Count > 0)
            changes.AddListValue(path, added);
    }

    /// <summary>
    /// The first item decides for the whole list. A null there counts as a record, because
    /// IsLeafNode is false for null.
    /// </summary>
    private static bool HoldsRecords(List<object?> list) => list.Count > 0 && !NodeDetection.IsLeafNode(list[0]);
}
