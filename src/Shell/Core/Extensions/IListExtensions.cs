using Vantorial.Engine;

namespace QV;

public static class IListExtensions
{
    public static T RandomItem<T>(this IList<T> list) => list[World.Current.Random.Next(list.Count)];

    public static void AddSorted<T>(this List<T> list, T item) => list.AddSorted(item, Comparer<T>.Default);

    /// <summary>Items equal to the last element are inserted after it, items equal to the first before it.</summary>
    public static void AddSorted<T>(this List<T> list, T item, IComparer<T> cmp)
    {
        if (list.Count == 0 || cmp.Compare(list[^1], item) <= 0) list.Add(item);
        else if (cmp.Compare(list[0], item) < 0) list.SortedInsert(item, cmp);
        else list.Insert(0, item);
    }

    /// <summary>
    /// Reports the differences between two lists: item, old index and new index, with -1 for "absent".
    /// </summary>
    public static void TransformationsToList<T>(this IList<T> list1, IList<T> list2, Action<T, int, int>? callback)
    {
        if (callback is null) return;
        for (var i = 0; i < list1.Count; i++)
            if (list2.IndexOf(list1[i]) < 0) callback(list1[i], i, -1);
        for (var i = 0; i < list2.Count; i++)
            if (list1.IndexOf(list2[i]) is var from && from != i) callback(list2[i], from, i);
    }
}
