using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace QV;

/// <summary>
/// A dictionary that keeps the insertion order. Replacing a value keeps its position; a key that is removed and added
/// again moves to the end. Removal takes constant time, and values may be replaced during enumeration.
/// </summary>
public sealed class OrderedMap<TKey, TValue> : IDictionary<TKey, TValue>, IReadOnlyDictionary<TKey, TValue>, IOrderedMap where TKey : notnull
{
    /// <summary>Up to this number of entries, a linear search is faster.</summary>
    private const int FewEntries = 8;

    private const int Smallest = 4;

    /// <summary>Marks a removed entry, in place of the index of the next one.</summary>
    private const int Gone = -2;

    private struct Entry
    {
        public int Hash;
        public int Next;
        public TKey Key;
        public TValue Value;
    }

    private Entry[] _entries;

    /// <summary>The first entry of each bucket, counted from 1. Null while there are few entries.</summary>
    private int[]? _buckets;

    /// <summary>The number of used entries, including removed ones that still take a slot.</summary>
    private int _used;
    private int _removed;
    private int _version;

    public OrderedMap() => _entries = [];

    public OrderedMap(int capacity)
    {
        _entries = capacity == 0 ? [] : new Entry[capacity];
        if (capacity > FewEntries) _buckets = new int[BucketsFor(capacity)];
    }

    public OrderedMap(IEnumerable<KeyValuePair<TKey, TValue>> entries) : this(entries.TryGetNonEnumeratedCount(out var count) ? count : 0)
    {
        foreach (var (key, value) in entries) Add(key, value);
    }

    public bool KeepsEntries { get; set; }

    public int Count => _used - _removed;

    public TValue this[TKey key]
    {
        get => Find(key) is >= 0 and var index ? _entries[index].Value : throw new KeyNotFoundException($"there is no {key} among the {Count} entries");
        set
        {
            if (Find(key) is >= 0 and var index) _entries[index].Value = KeepsEntries ? throw Duplicate(key) : value;
            else Append(key, value);
        }
    }

    /// <summary>Returns the values of the given keys, in that order. Throws if a key doesn't exist.</summary>
    public TValue[] All(List<TKey> keys)
    {
        if (keys.Count == 0) return [];
        var result = new TValue[keys.Count];
        for (var i = 0; i < result.Length; i++) result[i] = this[keys[i]];
        return result;
    }

    public KeyCollection Keys => new(this);
    public ValueCollection Values => new(this);
    IEnumerable<TKey> IReadOnlyDictionary<TKey, TValue>.Keys => Keys;
    IEnumerable<TValue> IReadOnlyDictionary<TKey, TValue>.Values => Values;

    public void Add(TKey key, TValue value)
    {
        if (!TryAdd(key, value)) throw Duplicate(key);
    }

    public bool TryAdd(TKey key, TValue value)
    {
        if (Find(key) >= 0) return false;
        Append(key, value);
        return true;
    }

    public bool ContainsKey(TKey key) => Find(key) >= 0;

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var index = Find(key);
        value = index >= 0 ? _entries[index].Value : default;
        return index >= 0;
    }

    public bool Remove(TKey key) => Remove(key, out _);

    public bool Remove(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var index = Find(key);
        value = default;
        if (index < 0) return false;
        value = _entries[index].Value;
        if (_buckets is not null) Unlink(index);
        _entries[index] = new() { Next = Gone };
        _version++;
        if (index == _used - 1) _used--;
        else if (++_removed > _used / 2) Rebuild(Math.Max(Smallest, Count * 2));
        return true;
    }

    public void Clear()
    {
        Array.Clear(_entries, 0, _used);
        if (_buckets is not null) Array.Clear(_buckets);
        _used = _removed = 0;
        _version++;
    }

    /// <summary>Returns the entry at an index of the insertion order.</summary>
    public KeyValuePair<TKey, TValue> GetAt(int index)
    {
        if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index), index, $"there are {Count} entries");
        if (_removed > 0)
            for (var i = 0; i <= index; i++)
                if (_entries[i].Next == Gone) index++;
        return new(_entries[index].Key, _entries[index].Value);
    }

    public Enumerator GetEnumerator() => new(this);

    private int Find(TKey key)
    {
        var hash = key.GetHashCode();
        var entries = _entries;
        if (_buckets is not { } buckets)
        {
            for (var i = 0; i < _used; i++)
                if (entries[i].Hash == hash && entries[i].Next != Gone && EqualityComparer<TKey>.Default.Equals(entries[i].Key, key)) return i;
            return -1;
        }
        for (var i = buckets[Bucket(hash, buckets)] - 1; i >= 0; i = entries[i].Next)
            if (entries[i].Hash == hash && EqualityComparer<TKey>.Default.Equals(entries[i].Key, key)) return i;
        return -1;
    }

    private void Append(TKey key, TValue value)
    {
        if (_used == _entries.Length) Rebuild(_removed > _used / 4 ? _used : Math.Max(Smallest, _used * 2));
        ref var entry = ref _entries[_used];
        entry.Hash = key.GetHashCode();
        entry.Next = -1;
        entry.Key = key;
        entry.Value = value;
        if (_buckets is not null) Link(_used);
        _used++;
        _version++;
    }

    /// <summary>Removes the gaps of deleted entries and grows the storage.</summary>
    private void Rebuild(int capacity)
    {
        var entries = new Entry[capacity];
        var used = 0;
        for (var i = 0; i < _used; i++)
            if (_entries[i].Next != Gone) entries[used++] = _entries[i];
        (_entries, _used, _removed) = (entries, used, 0);
        _buckets = capacity > FewEntries ? new int[BucketsFor(capacity)] : null;
        if (_buckets is null) return;
        for (var i = 0; i < used; i++) Link(i);
    }

    private void Link(int index)
    {
        ref var first = ref _buckets![Bucket(_entries[index].Hash, _buckets)];
        _entries[index].Next = first - 1;
        first = index + 1;
    }

    private void Unlink(int index)
    {
        ref var first = ref _buckets![Bucket(_entries[index].Hash, _buckets)];
        var next = _entries[index].Next;
        if (first == index + 1)
        {
            first = next + 1;
            return;
        }
        var before = first - 1;
        while (_entries[before].Next != index) before = _entries[before].Next;
        _entries[before].Next = next;
    }

    /// <summary>
    /// Multiplies the hash with a random factor per process. Integers are their own hash, so requests could otherwise
    /// force all keys into one bucket.
    /// </summary>
    private static int Bucket(int hash, int[] buckets) => (int)((ulong)((uint)hash * HashFactor.Value) * (uint)buckets.Length >> 32);

    private static ArgumentException Duplicate(TKey key) => new($"there are two entries \"{key}\"");

    private static int BucketsFor(int capacity) => (int)BitOperations.RoundUpToPowerOf2((uint)capacity);

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    // --- Members of IDictionary<TKey, TValue>

    ICollection<TKey> IDictionary<TKey, TValue>.Keys => Keys.ToArray();
    ICollection<TValue> IDictionary<TKey, TValue>.Values => Values.ToArray();
    bool ICollection<KeyValuePair<TKey, TValue>>.IsReadOnly => false;
    void ICollection<KeyValuePair<TKey, TValue>>.Add(KeyValuePair<TKey, TValue> entry) => Add(entry.Key, entry.Value);
    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> entry) => Holds(entry) && Remove(entry.Key);
    bool ICollection<KeyValuePair<TKey, TValue>>.Contains(KeyValuePair<TKey, TValue> entry) => Holds(entry);

    private bool Holds(KeyValuePair<TKey, TValue> entry) =>
        TryGetValue(entry.Key, out var value) && EqualityComparer<TValue>.Default.Equals(value, entry.Value);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int index)
    {
        foreach (var entry in this) array[index++] = entry;
    }

    // --- Members of IDictionary

    object? IDictionary.this[object key]
    {
        get => key is TKey typedKey && TryGetValue(typedKey, out var value) ? value : null;
        set => this[(TKey)key] = (TValue)value!;
    }

    ICollection IDictionary.Keys => Keys.ToArray();
    ICollection IDictionary.Values => Values.ToArray();
    bool IDictionary.IsFixedSize => false;
    bool IDictionary.IsReadOnly => false;
    bool ICollection.IsSynchronized => false;
    object ICollection.SyncRoot => this;
    void IDictionary.Add(object key, object? value) => Add((TKey)key, (TValue)value!);
    bool IDictionary.Contains(object key) => key is TKey typedKey && ContainsKey(typedKey);
    void IDictionary.Remove(object key) => Remove((TKey)key);
    void ICollection.CopyTo(Array array, int index) => this.ToArray().CopyTo(array, index);
    IDictionaryEnumerator IDictionary.GetEnumerator() => new EntryEnumerator(GetEnumerator());

    /// <summary>Throws after entries were added or removed during the enumeration, like other collections.</summary>
    public struct Enumerator : IEnumerator<KeyValuePair<TKey, TValue>>
    {
        private readonly OrderedMap<TKey, TValue> _map;
        private readonly int _version;
        private int _index = -1;

        internal Enumerator(OrderedMap<TKey, TValue> map) => (_map, _version) = (map, map._version);

        public readonly KeyValuePair<TKey, TValue> Current => new(Key, Value);

        internal readonly TKey Key => _map._entries[_index].Key;
        internal readonly TValue Value => _map._entries[_index].Value;

        public bool MoveNext()
        {
            if (_version != _map._version) throw new InvalidOperationException("entries were added or removed during the enumeration");
            while (++_index < _map._used)
                if (_map._entries[_index].Next != Gone) return true;
            return false;
        }

        public void Reset() => _index = -1;
        public readonly void Dispose() { }

        readonly object IEnumerator.Current => Current;
    }

    private sealed class EntryEnumerator(Enumerator entries) : IDictionaryEnumerator
    {
        private Enumerator _entries = entries;

        public DictionaryEntry Entry => new(Key, Value);
        public object Key => _entries.Key;
        public object? Value => _entries.Value;
        public object Current => Entry;
        public bool MoveNext() => _entries.MoveNext();
        public void Reset() => _entries.Reset();
    }

    /// <summary>The keys in their order. The default value, which <c>[]</c> creates, is empty.</summary>
    public readonly struct KeyCollection(OrderedMap<TKey, TValue> map) : IReadOnlyCollection<TKey>
    {
        private OrderedMap<TKey, TValue> Map => map ?? [];

        public int Count => Map.Count;
        public bool Contains(TKey key) => Map.ContainsKey(key);
        public Enumerator GetEnumerator() => new(Map.GetEnumerator());
        IEnumerator<TKey> IEnumerable<TKey>.GetEnumerator() => GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        public struct Enumerator(OrderedMap<TKey, TValue>.Enumerator entries) : IEnumerator<TKey>
        {
            private OrderedMap<TKey, TValue>.Enumerator _entries = entries;

            public readonly TKey Current => _entries.Key;
            readonly object IEnumerator.Current => Current;
            public bool MoveNext() => _entries.MoveNext();
            public void Reset() => _entries.Reset();
            public readonly void Dispose() { }
        }
    }

    /// <summary>The values in the order of their keys. The default value, which <c>[]</c> creates, is empty.</summary>
    public readonly struct ValueCollection(OrderedMap<TKey, TValue> map) : IReadOnlyCollection<TValue>
    {
        private OrderedMap<TKey, TValue> Map => map ?? [];

        public int Count => Map.Count;
        public Enumerator GetEnumerator() => new(Map.GetEnumerator());
        IEnumerator<TValue> IEnumerable<TValue>.GetEnumerator() => GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        public struct Enumerator(OrderedMap<TKey, TValue>.Enumerator entries) : IEnumerator<TValue>
        {
            private OrderedMap<TKey, TValue>.Enumerator _entries = entries;

            public readonly TValue Current => _entries.Value;
            readonly object? IEnumerator.Current => Current;
            public bool MoveNext() => _entries.MoveNext();
            public void Reset() => _entries.Reset();
            public readonly void Dispose() { }
        }
    }
}
