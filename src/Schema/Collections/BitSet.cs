using System.Collections;

namespace QV;

/// <summary>
/// A subset of a fixed, sorted set of elements. Testing for common elements takes one AND per 32 elements.
/// <see cref="Create"/> creates the full set, <see cref="Subset"/> its subsets.
/// </summary>
public sealed class BitSet<T> : IEnumerable<T> where T : notnull
{
    private readonly BitSet<T>? _superset;
    private readonly Dictionary<T, int>? _reverserMap;
    private readonly List<T>? _backingSet;
    private readonly uint[] _membership;
    private readonly int _hash;

    private BitSet(IEnumerable<T>? elements)
    {
        _backingSet = [];
        _reverserMap = [];
        foreach (var element in (elements ?? []).Order())
        {
            if (!_reverserMap.TryAdd(element, _backingSet.Count)) continue;
            _backingSet.Add(element);
            _hash ^= element.GetHashCode();
        }
        _membership = new uint[(_backingSet.Count + 31) / 32];
        Array.Fill(_membership, uint.MaxValue);
    }

    private BitSet(BitSet<T> superset)
    {
        _superset = superset;
        _membership = new uint[superset._membership.Length];
    }

    public IReadOnlyList<T> BackingSet => All._backingSet!;
    public int Hash => All._hash;

    private BitSet<T> All => _superset ?? this;

    public static BitSet<T> Create(IEnumerable<T>? elements) => new(elements);

    public BitSet<T> Subset(IEnumerable<T>? elements)
    {
        var subset = new BitSet<T>(All);
        foreach (var element in elements ?? []) subset.Add(element);
        return subset;
    }

    public void Add(T element)
    {
        var at = PositionOf(element);
        _membership[at >> 5] |= 1u << at;
    }

    public void Remove(T element)
    {
        var at = PositionOf(element);
        _membership[at >> 5] &= ~(1u << at);
    }

    public bool Intersects(BitSet<T> other)
    {
        if (Hash != other.Hash || _membership.Length != other._membership.Length) return IntersectsByOrder(other);
        for (var i = 0; i < _membership.Length; i++)
            if ((_membership[i] & other._membership[i]) != 0) return true;
        return false;
    }

    public bool Intersects(T element) => All._reverserMap!.TryGetValue(element, out var at) && Has(at);

    public IEnumerator<T> GetEnumerator()
    {
        var elements = BackingSet;
        for (var i = 0; i < elements.Count; i++)
            if (Has(i)) yield return elements[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private bool Has(int at) => (_membership[at >> 5] & 1u << at) != 0;

    private int PositionOf(T element) => All._reverserMap!.TryGetValue(element, out var at)
        ? at
        : throw new ArgumentException($"Subset elements not contained in superset:{element}");

    /// <summary>The sets have different base sets. Both are sorted, so one pass over them is enough.</summary>
    private bool IntersectsByOrder(BitSet<T> other)
    {
        using var values = GetEnumerator();
        using var others = other.GetEnumerator();
        if (!values.MoveNext() || !others.MoveNext()) return false;
        while (true)
        {
            var order = Comparer<T>.Default.Compare(values.Current, others.Current);
            if (order == 0) return true;
            if (!(order < 0 ? values : others).MoveNext()) return false;
        }
    }
}
