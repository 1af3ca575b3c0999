namespace QV;

/// <summary>A comparison function where a comparer is asked for.</summary>
public sealed class FunctionalComparer<T> : IComparer<T>
{
    private readonly Func<T, T, int> _comparer;

    private FunctionalComparer(Func<T, T, int> comparer) => _comparer = comparer;

    public static FunctionalComparer<T> Create(Func<T, T, int> comparer) => new(comparer);

    public int Compare(T? x, T? y) => _comparer(x!, y!);
}
