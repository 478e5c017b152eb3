/*
 * Elements lie in a backing list that grows by appending until it holds maxSize, after which Add
 * overwrites slots in a circle and moves an offset that marks the oldest. The indexer turns a
 * logical position into a slot, and enumeration, CopyTo and Remove go through it, so they work
 * from oldest to newest. The offset differs from 0 only while the list is full, which lets a
 * partly filled list be read with the same modulo.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>A list of limited length: once full, each new element takes the place of the oldest. Element 0 is the oldest.</summary>
public sealed class RingBufferList<T>(int initialSize, int maxSize) : IList<T>
{
    private readonly List<T> _list = new(initialSize);
    private readonly int _maxSize = maxSize;
    private int _currentStartOfList;

    public int Count => _list.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => index >= 0 && index < Count ? _list[(index + _currentStartOfList) % _maxSize] : throw new IndexOutOfRangeException();
        set => throw new NotSupportedException();
    }

    public void Add(T item)
    {
        if (Count < _maxSize)
        {
            _list.Add(item);
            return;
        }
        // With a maximum of 3, adding A, B, C, D stores D, B, C and moves the start to 1: element
        // 0 is B, and element 2 is D, in slot (2 + 1) % 3 = 0.
        _list[_currentStartOfList] = item;
        _currentStartOfList = (_currentStartOfList + 1) % _maxSize;
    }

    public void Clear()
    {
        _list.Clear();
        _currentStartOfList = 0;
    }

    public bool Contains(T item) => _list.Contains(item);

    public void CopyTo(T[] array, int arrayIndex)
    {
        foreach (var item in this)
            array[arrayIndex++] = item;
    }

    public int IndexOf(T item)
    {
        var stored = _list.IndexOf(item);
        // Turns the slot back into a logical position: in that same list D is found in slot 0,
        // before the start, and gives 0 - 1 + 3 = 2.
        return stored < 0 ? -1 : stored >= _currentStartOfList ? stored - _currentStartOfList : stored - _currentStartOfList + Count;
    }

    public void Insert(int index, T item) => throw new NotSupportedException();

    public bool Remove(T item)
    {
        for (var i = 0; i < Count; i++)
            if (EqualityComparer<T>.Default.Equals(this[i], item))
            {
                RemoveAt(i);
                return true;
            }
        return false;
    }

    public void RemoveAt(int index)
    {
        if (index < 0 || index >= Count)
            throw new IndexOutOfRangeException();
        // The copy is taken in logical order before Clear sets the start to 0, so the remaining
        // elements go back unrotated and the next Add can append.
        var kept = this.ToList();
        kept.RemoveAt(index);
        Clear();
        _list.AddRange(kept);
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < Count; i++)
            yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
