namespace QV;

/// <summary>Adapts a comparison function to a comparer.</summary>
public sealed class FunctionalComparer<T> : IComparer<T>
{
    private readonly Func<T, T, int> _comparer;

    private FunctionalComparer(Func<T, T, int> comparer) => _comparer = comparer;

    public static FunctionalComparer<T> Create(Func<T, T, int> comparer) => new(comparer);

    public int Compare(T? x, T? y) => _comparer(x!, y!);
}
