using System.Collections;

namespace QV;

/// <summary>A least-recently-used cache that notifies its owner of added and evicted items.</summary>
public sealed class LRUCache<T>(int capacity = LRUCache.DEFAULT_CAPACITY, Action<T>? cacheAction = null, Action<T>? uncacheAction = null)
    : IEnumerable<T> where T : notnull
{
    private readonly Dictionary<T, DoublyLinkedListNode<T>> _dict = [];
    private readonly DoublyLinkedList<T> _list = new();

    public int Capacity { get; private set; } = capacity;

    public void Add(T item)
    {
        if (Capacity == 0 || (_list.Head is { } head && ReferenceEquals(head.Value, item))) return;
        if (_dict.TryGetValue(item, out var node))
        {
            _list.Remove(node);
            _list.AddHead(node);
            return;
        }
        if (_dict.Count >= Capacity) EvictLast();
        node = new(item);
        _list.AddHead(node);
        _dict.Add(item, node);
        cacheAction?.Invoke(item);
    }

    public bool Contains(T item) => _dict.ContainsKey(item);

    public void ChangeCapacity(int newCapacity)
    {
        Capacity = newCapacity;
        while (_dict.Count > Capacity) EvictLast();
    }

    /// <summary>From the most to the least recently used.</summary>
    public IEnumerator<T> GetEnumerator() => _list.GetEnumerator();

    /// <summary>From the least to the most recently used.</summary>
    IEnumerator IEnumerable.GetEnumerator() => new DoublyLinkedListEnumerator<T>(_list, reversed: true);

    private void EvictLast()
    {
        var last = _list.Tail!;
        _list.Remove(last);
        _dict.Remove(last.Value);
        uncacheAction?.Invoke(last.Value);
    }
}

public static class LRUCache
{
    public const int DEFAULT_CAPACITY = 5;
}
