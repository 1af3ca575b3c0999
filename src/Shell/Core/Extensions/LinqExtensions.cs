/*
 * Chooses LINQ's ascending or descending sort by a flag; the sorting is deferred until the result
 * is enumerated.
 */
namespace QV;

public static class LinqExtensions
{
    /// <summary>A stable sort in both directions.</summary>
    public static IOrderedEnumerable<T> OrderBy<T, TKey>(this IEnumerable<T> source, Func<T, TKey> keySelector, bool descending) =>
        descending ? source.OrderByDescending(keySelector) : source.OrderBy(keySelector);
}
