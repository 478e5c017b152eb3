namespace Vorn.Core;

public static class DictionaryExtensions
{
    /// <summary>What stands there, made when it is asked for first.</summary>
    public static TValue GetOrNew<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey id) where TValue : new() =>
        dict.TryGetValue(id, out var value) ? value : dict[id] = new();
}

public static class ListUtilities
{
    /// <summary>Fast removal for lists whose order does not matter: the last element takes the free place.</summary>
    public static bool RemoveUnordered<T>(this List<T> list, T element)
    {
        var index = list.IndexOf(element);
        if (index < 0)
            return false;
        list.RemoveUnordered(index);
        return true;
    }

    public static void RemoveUnordered<T>(this List<T> list, int index)
    {
        if (index < 0 || index >= list.Count)
            throw new IndexOutOfRangeException();
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
    }
}
