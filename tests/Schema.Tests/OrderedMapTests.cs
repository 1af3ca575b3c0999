using System.Diagnostics;
using QV;

namespace Vantorial.Schema.Tests;

public sealed class OrderedMapTests
{
    /// <summary>Compares the map with a plain list of its entries after random operations.</summary>
    [Theory]
    [InlineData(6)]
    [InlineData(60)]
    [InlineData(600)]
    public void Maps_keep_their_order_after_random_changes(int keys)
    {
        var random = new Random(keys);
        var map = new OrderedMap<string, int>();
        var list = new List<KeyValuePair<string, int>>();
        for (var step = 0; step < 5000; step++)
        {
            var key = $"{random.Next(keys)}";
            var place = list.FindIndex(entry => entry.Key == key);
            if (random.Next(2) == 0)
            {
                map[key] = step;
                if (place < 0) list.Add(new(key, step));
                else list[place] = new(key, step);
            }
            else
            {
                Assert.Equal(place >= 0, map.Remove(key));
                if (place >= 0) list.RemoveAt(place);
            }
            if (step % 50 > 0) continue;
            Assert.Equal(list, map);
            Assert.Equal(list.Select(entry => entry.Value), map.Values);
            if (list.Count > 0) Assert.Equal(list[^1], map.GetAt(list.Count - 1));
        }
    }

    [Fact]
    public void Removing_entries_from_the_front_is_fast()
    {
        var map = new OrderedMap<int, int>(Enumerable.Range(0, 500_000).Select(i => KeyValuePair.Create(i, i)));
        for (var i = 0; i < 500_000; i++) map.Remove(i);
        Assert.Empty(map);
    }

    [Fact]
    public void Keys_with_the_same_low_bits_are_found_quickly()
    {
        var time = Stopwatch.StartNew();
        var map = new OrderedMap<int, int>();
        for (var i = 0; i < 1 << 18; i++) map[i << 14] = i;
        // It usually takes milliseconds. A search through all keys would take minutes.
        Assert.True(time.Elapsed < TimeSpan.FromSeconds(15), $"it took {time.Elapsed}");
    }

    [Fact]
    public void Enumeration_allows_new_values_but_no_new_entries()
    {
        var map = new OrderedMap<string, int> { ["a"] = 1, ["b"] = 2 };
        foreach (var (key, value) in map) map[key] = value * 2;
        Assert.Equal([2, 4], map.Values);
        Assert.Throws<InvalidOperationException>(() =>
        {
            foreach (var key in map.Keys) map[$"{key}{key}"] = 0;
        });
    }

    [Fact]
    public void Empty_collection_expressions_of_keys_and_values_are_empty()
    {
        OrderedMap<string, int>.KeyCollection keys = [];
        OrderedMap<string, int>.ValueCollection values = [];
        Assert.Empty(keys.ToList());
        Assert.Empty(values.ToList());
        Assert.False(keys.Contains("a"));
    }
}
