using System.Collections;
using System.Reflection;
using QV.Config;
using QV.Wire;

namespace QV.Content;

/// <summary>Traverses the members of records.</summary>
public static class Members
{
    /// <summary>Sets every missing required member to its empty value, at any depth.</summary>
    public static T Complete<T>(T record) where T : Record
    {
        foreach (var field in record.Shape.Fields)
        {
            if (record[field.Member] is { } value) CompleteAll(value);
            else if (field.Required)
                record[field.Member] = Empty(record.GetType().GetProperty(field.Member, BindingFlags.Public | BindingFlags.Instance)!.PropertyType);
        }
        return record;
    }

    /// <summary>Returns the record and all nested records, each with its path, such as "Heroes[fire_seer]".</summary>
    public static IEnumerable<(string Place, Record Record)> Walk(Record record, string place = "")
    {
        yield return (place, record);
        foreach (var field in record.Shape.Fields)
        {
            var at = place.Length == 0 ? field.Member : $"{place}.{field.Member}";
            foreach (var inner in WalkValue(record[field.Member], at)) yield return inner;
        }
    }

    private static IEnumerable<(string, Record)> WalkValue(object? value, string place) => value switch
    {
        Record inner => Walk(inner, place),
        string or null => [],
        IDictionary map => map.Keys.Cast<object>().SelectMany(key => WalkValue(map[key], $"{place}[{key}]")),
        IEnumerable list => list.Cast<object>().SelectMany((item, index) => WalkValue(item, $"{place}[{index}]")),
        _ => [],
    };

    private static void CompleteAll(object value)
    {
        if (value is Record record) Complete(record);
        else if (value is IDictionary map) foreach (var item in map.Values) CompleteAll(item);
        else if (value is not string and IEnumerable list) foreach (var item in list) CompleteAll(item);
    }

    private static object Empty(Type type) =>
        type == typeof(string) ? ""
        : type == typeof(DateTimeUTC) ? DateTimeUTC.Epoc
        : Activator.CreateInstance(type) is Record record ? Complete(record)
        : Activator.CreateInstance(type)!;
}
