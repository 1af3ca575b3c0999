using System.Globalization;

namespace QV;

/// <summary>Extensions for collections and values.</summary>
public static partial class MethodExtensions
{
    /// <summary>Used only for shuffling, so that shuffles don't affect other random sequences.</summary>
    [ThreadStatic] private static Random? _rng;

    public static IList<T> Shuffle<T>(this IList<T> list) => list.Shuffle(_rng ??= new Random());

    /// <summary>
    /// Shuffles from the last element to the first, with one random number per step. Callers rely on that order.
    /// </summary>
    public static IList<T> Shuffle<T>(this IList<T> list, Random random)
    {
        for (var n = list.Count; n > 1;)
        {
            var k = random.Next(n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
        return list;
    }

    public static void Enqueue<T>(this Queue<T> queue, IEnumerable<T> things)
    {
        foreach (var item in things) queue.Enqueue(item);
    }

    public static bool ContainsAny<T>(this IEnumerable<T> list, IEnumerable<T> things) => things.Any(new HashSet<T>(list).Contains);

    /// <summary>
    /// Inserts by binary search. The position among equal elements is the one the search ends at; rankings rely on
    /// that order.
    /// </summary>
    public static void SortedInsert<T>(this List<T> list, T obj, IComparer<T> comparer)
    {
        var index = list.BinarySearch(obj, comparer);
        list.Insert(index < 0 ? ~index : index, obj);
    }

    public static void Remove<T>(this Stack<T> stack, T r) where T : notnull
    {
        var kept = stack.Where(item => !item.Equals(r)).Reverse().ToArray();
        stack.Clear();
        foreach (var item in kept) stack.Push(item);
    }

    public static int IndexOf<T>(this T[] data, T value) => Array.FindIndex(data, item => Equals(item, value));

    /// <param name="length">-1 copies to the end.</param>
    public static T[] SubArray<T>(this T[] data, int index, int length = -1) =>
        data.AsSpan(index, length == -1 ? data.Length - index : length).ToArray();

    /// <summary>
    /// Returns the last element if the index is too large, and the default value for an empty list.
    /// </summary>
    public static T? BoundedGetAt<T>(this IList<T> list, int index) => list.Count == 0 ? default : list[Math.Min(index, list.Count - 1)];

    public static IEnumerable<T> ConcatItem<T>(this IEnumerable<T> target, T item) => target.Append(item);

    /// <summary>Calls each action with the element at the same index, up to the shorter of the two lists.</summary>
    public static void SafeApply<T>(this IEnumerable<T> things, params IEnumerable<Action<T>>[] functions)
    {
        foreach (var (item, function) in things.Zip(functions.SelectMany(group => group))) function(item);
    }

    public static bool InRange(this int i, int lowerInclusive, int upperInclusive) => i >= lowerInclusive && i <= upperInclusive;

    /// <summary>Compares components as decimals, not as integers: 1.5 comes after 1.10.</summary>
    public static int CompareVersion(this string va, string vb)
    {
        var (a, b) = (va.Split('.'), vb.Split('.'));
        for (var i = 0; i < Math.Min(a.Length, b.Length); i++)
        {
            if (a[i] == b[i]) continue;
            var length = Math.Max(a[i].Length, b[i].Length);
            var (left, right) = (a[i].PadRight(length, '0'), b[i].PadRight(length, '0'));
            if (!int.TryParse(left, NumberStyles.Integer, CultureInfo.InvariantCulture, out var x)
                || !int.TryParse(right, NumberStyles.Integer, CultureInfo.InvariantCulture, out var y))
                return string.Compare(left, right, StringComparison.CurrentCulture);
            if (x != y) return x - y;
        }
        return string.Compare(va, vb, StringComparison.CurrentCulture);
    }

    /// <summary>Enumeration values count as numbers.</summary>
    public static bool IsNumericType(this object o) => NumberText.IsNumber(o);
}
