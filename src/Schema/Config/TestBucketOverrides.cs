using System.Collections;
using QV.Wire;

namespace QV.Config;

/// <summary>
/// Puts the values of test buckets into a configuration, and what was there before back again. A bucket replaces whole
/// records and whole entries of tables; where two want the same one, the later wins.
/// </summary>
public sealed class TestBucketOverrides
{
    /// <summary>Members pair by name: most have other ids in the bucket than in the configuration.</summary>
    private static readonly (string Member, bool IsTable)[] Plan =
    [
        .. from field in TestBucket.StaticShape.Fields
           where Data.StaticShape.IndexOf(field.Member) >= 0
           where field.Kind is TType.Map or TType.Struct
           select (field.Member, field.Kind == TType.Map),
    ];

    private readonly Stack<Action<Data>> _undo = new();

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
            var former = data[member];
            if (!isTable || former is null)
            {
                _undo.Push(data => data[member] = former);
                // A table of its own: a later bucket may add to it.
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
            var former = had ? table[key] : null;
            _undo.Push(_ =>
            {
                if (had) table[key] = former;
                else table.Remove(key);
            });
            table[key] = entry.Value;
        }
    }
}
