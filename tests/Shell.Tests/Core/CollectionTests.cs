/*
 * Tests the collection types and list helpers through their visible results: contents, order,
 * callbacks and exceptions. Each test builds its own small collection, so they share no state and
 * can run in any order. Many expectations depend on order, because the structures promise one,
 * such as newest first in the cache or sorted items in a list. Where a callback reports what
 * happened, the test records the calls in a list and compares the whole list.
 */
using System.Collections;

namespace QV.Tests.Core;

public sealed class CollectionTests
{
    [Fact]
    public void Overlapping_subsets_are_detected()
    {
        // The items arrive in descending order with 3 repeated, yet a subset lists its items in
        // ascending order. Forty items are more than the bits of one 32-bit word.
        var all = BitSet<int>.Create(Enumerable.Range(0, 40).Reverse().Append(3));
        var some = all.Subset([39, 3]);
        Assert.Equal([3, 39], some);
        Assert.True(some.Intersects(all) && some.Intersects(39) && some.Intersects(all.Subset([3])));
        // An item outside the full set doesn't intersect, and a null subset counts as empty.
        Assert.False(some.Intersects(all.Subset([4])) || some.Intersects(99) || all.Subset(null).Intersects(all));
        some.Remove(3);
        Assert.Equal([39], some);

        // This set was created separately and holds other items, so the comparison must go by
        // value: 39 is common to both, 8 is not.
        var strangers = BitSet<int>.Create([7, 39, 100]);
        Assert.True(some.Intersects(strangers));
        Assert.False(all.Subset([8]).Intersects(strangers));
        Assert.Contains("77", Assert.Throws<ArgumentException>(() => all.Subset([77])).Message);
    }

    [Fact]
    public void The_cache_evicts_the_oldest_item()
    {
        var log = new List<string>();
        var cache = new LRUCache<string>(3, item => log.Add($"+{item}"), item => log.Add($"-{item}"));
        // Adding "a" again only makes it the newest, without a callback, so "d" pushes out "b"
        // instead.
        foreach (var item in new[] { "a", "b", "c", "a", "d" }) cache.Add(item);
        Assert.Equal(["d", "a", "c"], cache.ToList());
        // The non-generic enumerator starts at the oldest item, whereas the generic one behind
        // ToList starts at the newest.
        var backwards = ((IEnumerable)cache).GetEnumerator();
        Assert.True(backwards.MoveNext());
        Assert.Equal("c", backwards.Current);
        // Shrinking to zero evicts the rest from the oldest on: c, a, d. After that "e" is neither
        // kept nor reported.
        cache.ChangeCapacity(0);
        cache.Add("e");
        Assert.Equal(["+a", "+b", "+c", "-b", "+d", "-c", "-a", "-d"], log);
    }

    [Fact]
    public void A_linked_list_maintains_its_head_and_tail()
    {
        var list = new DoublyLinkedList<int>();
        var two = new DoublyLinkedListNode<int>(2);
        list.AddTail(two);
        list.AddBefore(two, 1);
        list.AddAfter(two, 3);
        Assert.Equal([1, 2, 3], list);
        // The removed node is used again, so removal has to leave it fit for another insertion.
        // The list goes from 1, 3 to 2, 1, 3 and loses its tail.
        list.Remove(two);
        list.AddHead(two);
        list.RemoveTail();
        Assert.Equal([2, 1], list);
        list.RemoveHead();
        list.RemoveHead();
        Assert.Null(list.Head ?? list.Tail);
    }

    [Fact]
    public void The_index_finds_substrings_and_ignores_unknown_words()
    {
        var index = new SearchIndex<string>(2);
        index.AddObject("first", ["abc", "aaa"]);
        index.AddObject("second", ["bcd", "x"]);
        // The unknown "zz" doesn't narrow the result, but known words do: "bc" matches both
        // objects, and adding "cd" leaves only the second. A word of one letter finds nothing with
        // an index length of 2, even though "x" was added.
        Assert.Equal(["first"], index.Search("ab zz"));
        Assert.Equal(["first", "second"], index.Search("bc").Order());
        Assert.Equal(["second"], index.Search("bc cd"));
        Assert.Empty(index.Search("x"));
        Assert.Empty(index.Search(""));
    }

    [Fact]
    public void A_started_enumeration_can_be_read_once()
    {
        var once = new SingleShotEnumerable<int>(new List<int> { 1, 2 }.GetEnumerator());
        // This comparison uses up the one permitted enumeration.
        Assert.Equal([1, 2], once);
        Assert.Equal("GetEnumerator can only be called once", Assert.Throws<InvalidOperationException>(() => once.GetEnumerator()).Message);
    }

    [Fact]
    public void Sorted_inserts_keep_the_defined_order_of_equal_items()
    {
        var list = new List<(int Key, string Name)> { (1, "a"), (3, "b"), (5, "c") };
        var byKey = Comparer<(int Key, string Name)>.Create((x, y) => x.Key - y.Key);
        // An item goes before those with an equal key, as (3, "new") before "b", unless the key
        // equals that of the last item: (5, "last") goes after "c".
        foreach (var item in new[] { (3, "new"), (5, "last"), (1, "first"), (4, "new") }) list.AddSorted(item, byKey);
        Assert.Equal("first a new b new c last", string.Join(' ', list.Select(item => item.Name)));
    }

    [Fact]
    public void The_differences_between_two_lists_are_reported()
    {
        // The numbers are the old and the new index, with -1 for absent: A is removed from 0, B
        // moves from 1 to 0, and D is added at 2.
        var steps = new List<(char, int, int)>();
        "ABC".ToList().TransformationsToList([.. "BCD"], (item, from, to) => steps.Add((item, from, to)));
        Assert.Equal([('A', 0, -1), ('B', 1, 0), ('C', 2, 1), ('D', -1, 2)], steps);
    }

    [Fact]
    public void Collection_helpers_handle_edge_cases()
    {
        // The last item given is on top. Both 2s are removed and the others keep their order.
        var stack = new Stack<int>([3, 2, 1, 2]);
        stack.Remove(2);
        Assert.Equal([1, 3], stack);
        int[] data = [1, 2, 3];
        // A start equal to the length gives an empty array, but a count that reaches past the end
        // throws.
        Assert.Empty(data.SubArray(3));
        Assert.ThrowsAny<ArgumentException>(() => data.SubArray(2, 2));
        // An index past the end gives the last item, and an empty array gives the default value.
        Assert.Equal((3, 0), (data.BoundedGetAt(99), Array.Empty<int>().BoundedGetAt(0)));
        var calls = new List<int>();
        // Item 1 goes to the first argument's action and item 2 to the second's; item 3 has no
        // counterpart and is skipped.
        data.SafeApply([calls.Add], [calls.Add]);
        Assert.Equal([1, 2], calls);
        Assert.Equal([5, 1], new[] { 1, 5 }.OrderBy(x => x, descending: true));
    }
}
