/*
 * Wraps a list and raises events when its content changes. Add goes through Insert, which turns
 * away null and elements already present. The specific event comes first and Updated after it,
 * both synchronously on the caller's stack. The silent variants change the list without telling
 * anyone.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>A list without repeats that tells what changes in it.</summary>
public sealed class ObservedList<T> : IList<T>
{
    private readonly List<T> _list = [];

    public event Action? Updated;
    public event Action<int, T, T>? Changed;
    public event Action<T>? OnAdd;
    public event Action<T>? OnRemove;

    public int Count => _list.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _list[index];
        // Raises both events even if the new value equals the old; a bad index throws before
        // either.
        set
        {
            var old = _list[index];
            _list[index] = value;
            Changed?.Invoke(index, old, value);
            Updated?.Invoke();
        }
    }

    public void Add(T item) => Insert(Count, item);

    /// <summary>
    /// A refused item raises no event, and its index isn't checked.
    /// </summary>
    public void Insert(int index, T item)
    {
        if (item is null || _list.Contains(item))
            return;
        _list.Insert(index, item);
        OnAdd?.Invoke(item);
        Updated?.Invoke();
    }

    public void AddSilently(T item)
    {
        if (item is not null && !_list.Contains(item))
            _list.Add(item);
    }

    /// <summary>Tells before it looks: listeners hear of an element that was never there, too.</summary>
    public bool Remove(T item)
    {
        OnRemove?.Invoke(item);
        var removed = _list.Remove(item);
        Updated?.Invoke();
        return removed;
    }

    public bool RemoveSilently(T item) => _list.Remove(item);

    public void RemoveAt(int index)
    {
        // Read first, because listeners need the element after it has left the list.
        var item = _list[index];
        _list.RemoveAt(index);
        OnRemove?.Invoke(item);
        Updated?.Invoke();
    }

    /// <summary>
    /// Raises Updated alone, without OnRemove for the elements that went.
    /// </summary>
    public void Clear()
    {
        _list.Clear();
        Updated?.Invoke();
    }

    public void CopyTo(T[] array, int arrayIndex)
    {
        _list.CopyTo(array, arrayIndex);
        Updated?.Invoke();
    }

    public bool Contains(T item) => _list.Contains(item);
    public int IndexOf(T item) => _list.IndexOf(item);
    /// <summary>
    /// Changing the list during a foreach, also from a listener, makes the next step throw.
    /// </summary>
    public IEnumerator<T> GetEnumerator() => _list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
