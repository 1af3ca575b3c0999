using System.Collections;
using QV.Wire;

namespace QV.Config;

/// <summary>
/// Applies the values of test buckets to a configuration, and restores the original values. A bucket replaces whole
/// records and whole table entries; if two buckets change the same one, the later wins.
/// </summary>
public sealed class TestBucketOverrides
{
    /// <summary>Members are matched by name, since most have different ids in the bucket and in the configuration.</summary>
    private static readonly (string Member, bool IsTable)[] Plan =
    [
        .. from field in TestBucket.StaticShape.Fields
           where Data.StaticShape.IndexOf(field.Member) >= 0
           where field.Kind is TType.Map or TType.Struct
           select (field.Member, field.Kind == TType.Map),
    ];

    private readonly Stack<Action<Data>> _undo = new();

    /// <summary>Whether a bucket changes the configuration.</summary>
    public static bool Has(TestBucket bucket) => Plan.Any(change => bucket[change.Member] is not null);

    public void Apply(Data data, IEnumerable<string> testBucketIds)
    {
        PutBack(data);
        foreach (var id in testBucketIds)
            if (data.TestBuckets.TryGetValue(id, out var bucket)) Apply(data, bucket);
    }

    private void PutBack(Data data)
    {
        while (_undo.TryPop(out var undo)) undo(data);
    }

    private void Apply(Data data, TestBucket bucket)
    {
        foreach (var (member, isTable) in Plan)
        {
            if (bucket[member] is not { } value) continue;
            var previous = data[member];
            if (!isTable || previous is null)
            {
                _undo.Push(data => data[member] = previous);
                // Copies the table, since a later bucket may add to it.
                data[member] = isTable ? Activator.CreateInstance(value.GetType()) : value;
            }
            if (isTable) Merge((IDictionary)data[member]!, (IDictionary)value);
        }
    }

    private void Merge(IDictionary table, IDictionary entries)
    {
        foreach (DictionaryEntry entry in entries)
        {
            var (key, had) = (entry.Key, table.Contains(entry.Key));
            var previous = had ? table[key] : null;
            _undo.Push(_ =>
            {
                if (had) table[key] = previous;
                else table.Remove(key);
            });
            table[key] = entry.Value;
        }
    }
}
