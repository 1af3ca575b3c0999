using System.Collections;

namespace Vantorial.Engine;

/// <summary>
/// The children or components of an object, in order. <c>foreach</c> iterates over a snapshot, so the loop body may add
/// and remove items.
/// </summary>
public sealed class Members<T> : IReadOnlyList<T> where T : EngineObject
{
    private List<T> _items = [];
    private int _readers;

    public int Count => _items.Count;

    public T this[int index] => _items[index];

    internal int IndexOf(T item) => _items.IndexOf(item);

    internal void Add(T item) => Changing().Add(item);

    internal void Insert(int index, T item) => Changing().Insert(index, item);

    internal void Remove(T item) => Changing().Remove(item);

    public Reader GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Copies the list first if it is being enumerated.</summary>
    private List<T> Changing()
    {
        if (_readers > 0) (_items, _readers) = ([.. _items], 0);
        return _items;
    }

    public struct Reader : IEnumerator<T>
    {
        private readonly Members<T> _from;
        private readonly List<T> _items;
        private int _at = -1;

        public readonly T Current => _items[_at];
        readonly object IEnumerator.Current => Current;

        internal Reader(Members<T> from)
        {
            (_from, _items) = (from, from._items);
            _from._readers++;
        }

        public bool MoveNext() => ++_at < _items.Count;
        public void Reset() => _at = -1;

        public readonly void Dispose()
        {
            if (_from._items == _items) _from._readers--;
        }
    }
}
