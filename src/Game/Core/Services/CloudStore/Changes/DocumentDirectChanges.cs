/*
 * Records edits that callers make by path and later applies them both to a write batch and to the
 * local copy of the server's state. Numbers are brought to the database's types on the way in, and
 * recorded value paths are kept from lying inside one another. CommitChanges fills the batch,
 * while SyncServerData repeats the same edits in the local maps. If a write fails, Forget marks
 * the touched fields instead, so that a later comparison finds them different.
 */
using System.Globalization;

namespace Vorn.Core.VornCloudStore;

/// <summary>Edits that a caller names himself, by path. An edit of a parent takes the place of those below it.</summary>
public sealed class DocumentDirectChanges
{
    private readonly DocumentDeltaChanges _directDeltaChanges = new();

    public bool DeltaChangesDetected => _directDeltaChanges.DeltaChangesDetected;

    public void UpdateValueAtPath(string path, object value) => AddAtPath(path, value);

    public void DeleteValueAtPath(string path) => AddAtPath(path, FieldValue.Delete);

    public void AddEntriesToList(string path, IEnumerable<object?> items)
    {
        // Looks for edits strictly above the path. A value recorded at this very path does not
        // stop the list change, which is then applied after that value.
        if (SuperPathExists(path))
            CloudStoreLog.Info("Super path of list detected. Ignoring list changes as changes will be submitted by super object");
        else
            _directDeltaChanges.AddListValue(path, [.. items.Select(Get64BitValueIfNumeric)]);
    }

    public void RemoveEntriesFromList(string path, IEnumerable<object?> items)
    {
        if (SuperPathExists(path))
            CloudStoreLog.Info("Super path detected. Ignoring list changes as changes will be submitted by super object");
        else
            _directDeltaChanges.RemoveListItems(path, [.. items.Select(Get64BitValueIfNumeric)]);
    }

    internal void SyncServerData(Dictionary<string, object?> serverData) => DictionaryDataDeltaChangeSync.SyncServerData(serverData, _directDeltaChanges);

    internal void CommitChanges(DocumentReference document, WriteBatch batch) => _directDeltaChanges.CommitChanges(document, batch);

    /// <summary>Takes up what came later, as if it had been recorded here.</summary>
    internal void Append(DocumentDirectChanges later)
    {
        // Values go first because AddAtPath drops list changes at or below its path; the other
        // order would lose list changes that came with the later edits.
        foreach (var (path, value) in later._directDeltaChanges.deltaData)
            AddAtPath(path, value);
        foreach (var (path, list) in later._directDeltaChanges.deltaListItems)
        {
            AddEntriesToList(path, list.AddedItems);
            RemoveEntriesFromList(path, list.RemovedItems);
        }
    }

    internal DocumentDeltaChanges Changes => _directDeltaChanges;

    private void AddAtPath(string path, object? value)
    {
        var edits = _directDeltaChanges.deltaData;
        // A path already recorded passed these checks when it was added, so just its value is
        // replaced.
        if (!edits.ContainsKey(path))
        {
            if (SuperPathExists(path))
            {
                CloudStoreLog.Info($"Super path already added. Ignoring new path as value already is covered in current change set: {path}");
                return;
            }
            // Recording "a" removes "a.b" and "a.c.d" but leaves "ab", since IsBelow asks for the
            // dot. The array is a snapshot, as the loop removes from the dictionary it searches.
            foreach (var below in edits.Keys.Where(other => FieldPath.IsBelow(other, path)).ToArray())
            {
                CloudStoreLog.Info("New super path detected. Removing base path");
                edits.Remove(below);
            }
        }
        _directDeltaChanges.AddDeltaData(path, Get64BitValueIfNumeric(value));
        // List changes at the path itself go too: the new value replaces the whole list they were
        // meant for.
        foreach (var list in _directDeltaChanges.deltaListItems.Keys.Where(other => other == path || FieldPath.IsBelow(other, path)).ToArray())
        {
            CloudStoreLog.Info("New super path detected. Removing list base path");
            _directDeltaChanges.deltaListItems.Remove(list);
        }
    }

    private bool SuperPathExists(string path) => _directDeltaChanges.deltaData.Keys.Any(above => FieldPath.IsBelow(path, above));

    /// <summary>
    /// One integer type matters because list items are compared with Equals, where an int 5 and a
    /// long 5 differ. A ulong above long.MaxValue throws OverflowException. Double, string and
    /// other types pass unchanged.
    /// </summary>
    private static object? Get64BitValueIfNumeric(object? value) => value switch
    {
        sbyte or byte or short or ushort or int or uint or ulong => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        float or decimal => DocumentMapping.ToValue(value),
        _ => value,
    };
}

/// <summary>Makes the same edits in the copy of the server's state.</summary>
internal static class DictionaryDataDeltaChangeSync
{
    private const string Unknown = "\0";

    public static void SyncServerData(Dictionary<string, object?> serverData, DocumentDeltaChanges changes)
    {
        // Values before lists, in the order CommitChanges uses, so that a list change at a path
        // also given a value works on the new value.
        foreach (var (path, value) in changes.deltaData)
            UpdateAtPath(serverData, path, value);
        foreach (var (path, list) in changes.deltaListItems)
            UpdateListAtPath(serverData, path, list);
    }

    private static void UpdateAtPath(Dictionary<string, object?> data, string path, object? value)
    {
        var (map, key) = Walk(data, path);
        // Delete is an instruction and must not be stored as a value.
        if (value == FieldValue.Delete)
            map.Remove(key);
        else
            map[key] = DocumentMapping.ToValue(value);
    }

    /// <summary>Changes that failed may still arrive. Whatever these fields hold later differs from this, and is sent.</summary>
    public static void Forget(Dictionary<string, object?> serverData, DocumentDeltaChanges changes)
    {
        // Lists are marked as a whole. The next comparison then sees a string against a list,
        // finds them unequal and sends the full list.
        foreach (var path in changes.deltaData.Keys.Concat(changes.deltaListItems.Keys))
            UpdateAtPath(serverData, path, Unknown);
    }

    private static void UpdateListAtPath(Dictionary<string, object?> data, string path, DeltaListItems changes)
    {
        var (map, key) = Walk(data, path);
        // A missing field or one that holds no list counts as empty.
        var list = map.GetValueOrDefault(key) as List<object?> ?? [];
        // [1, 2] with 3 added and 1 removed becomes [2, 3]. Union also drops repeats that were
        // already in the list, and the old list object is left untouched.
        map[key] = list.Union(changes.AddedItems).Except(changes.RemovedItems).ToList();
    }

    /// <summary>
    /// Finds the map that holds the last key. For "a.b.c" it enters a, then b, and returns b's map
    /// with "c". A step that is missing or holds no map is replaced by an empty map, even when the
    /// caller goes on to remove the key.
    /// </summary>
    private static (Dictionary<string, object?> Map, string Key) Walk(Dictionary<string, object?> map, string path)
    {
        var keys = FieldPath.Split(path);
        foreach (var key in keys[..^1])
        {
            if (map.GetValueOrDefault(key) is not Dictionary<string, object?> inner)
                map[key] = inner = [];
            map = inner;
        }
        return (map, keys[^1]);
    }
}
