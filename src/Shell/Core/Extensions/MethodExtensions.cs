using System.Globalization;

namespace QV;

/// <summary>The game's common stock of small operations on collections and values.</summary>
public static partial class MethodExtensions
{
    /// <summary>Only shuffles draw from it, so that they disturb no other sequence of chances.</summary>
    [ThreadStatic] private static Random? _rng;

    public static IList<T> Shuffle<T>(this IList<T> list) => list.Shuffle(_rng ??= new Random());

    /// <summary>From the last place to the first, with one draw for each but that.</summary>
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
        foreach (var thing in things) queue.Enqueue(thing);
    }

    public static bool ContainsAny<T>(this IEnumerable<T> list, IEnumerable<T> things) => things.Any(new HashSet<T>(list).Contains);

    /// <summary>Equal elements land where halving meets them; rankings rely on that very order.</summary>
    public static void SortedInsert<T>(this List<T> list, T obj, IComparer<T> comparer)
    {
        var at = list.BinarySearch(obj, comparer);
        list.Insert(at < 0 ? ~at : at, obj);
    }

    public static void Remove<T>(this Stack<T> stack, T r) where T : notnull
    {
        var kept = stack.Where(item => !item.Equals(r)).Reverse().ToArray();
        stack.Clear();
        foreach (var item in kept) stack.Push(item);
    }

    public static int IndexOf<T>(this T[] data, T value) => Array.FindIndex(data, item => Equals(item, value));

    /// <param name="length">-1 for all the rest.</param>
    public static T[] SubArray<T>(this T[] data, int index, int length = -1) =>
        data.AsSpan(index, length == -1 ? data.Length - index : length).ToArray();

    /// <summary>The last element for an index beyond it, the default value for an empty list.</summary>
    public static T? BoundedGetAt<T>(this IList<T> list, int index) => list.Count == 0 ? default : list[Math.Min(index, list.Count - 1)];

    public static IEnumerable<T> ConcatItem<T>(this IEnumerable<T> target, T item) => target.Append(item);

    /// <summary>Gives the first thing to the first function, and so on, as far as both go.</summary>
    public static void SafeApply<T>(this IEnumerable<T> things, params IEnumerable<Action<T>>[] functions)
    {
        foreach (var (thing, function) in things.Zip(functions.SelectMany(some => some))) function(thing);
    }

    public static bool InRange(this int i, int lowerInclusive, int upperInclusive) => i >= lowerInclusive && i <= upperInclusive;

    /// <summary>Components count like decimals, not like numbers: 1.5 comes after 1.10.</summary>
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

    /// <summary>Enumerations count by the numbers behind them.</summary>
    public static bool IsNumericType(this object o) => NumberText.IsNumber(o);
}
