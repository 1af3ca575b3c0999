/*
 * Fills records of any shape with pseudo-random values by reflection. Make goes through the fields
 * of a shape and asks Value for each member; Value calls Make again for nested records and itself
 * for the entries of collections. The depth passed along limits this recursion. Every choice draws
 * from one Random, so adding, removing or reordering draws changes all later values of a seed.
 */
using System.Collections;
using QV.Wire;
using Record = QV.Wire.Record;

namespace Vantorial.Schema.Tests;

/// <summary>Generates records with pseudo-random values. The same seed gives the same values.</summary>
/// <param name="tableSize">The average number of entries in each collection of the top-level record.</param>
public sealed class RecordGenerator(int seed, int tableSize = 2)
{
    private const int DeepestFill = 4;

    /// <summary>
    /// The last word has quotation marks, a letter outside ASCII and a line break, to exercise
    /// escaping and encoding.
    /// </summary>
    private static readonly string[] Words = ["fire", "seer", "tide", "pool", "ancient", "guild", "of", "the", "brave", "gem", "crown", "ember", "\"ü\"\n"];

    private readonly Random _random = new(seed);

    public Record Make(RecordShape shape) => Make(shape, depth: 0);

    /// <summary>Sets most members. Beyond a certain depth, only the required ones.</summary>
    private Record Make(RecordShape shape, int depth)
    {
        var record = shape.Make();
        foreach (var field in shape.Fields)
        {
            // An optional member is left out in one of three cases, and without exception from
            // depth 4 on, which ends the recursion of records that contain their own kind.
            if (!field.Required && (depth >= DeepestFill || _random.Next(3) == 0)) continue;
            var type = record.GetType().GetProperty(field.Member)!.PropertyType;
            record[field.Member] = Value(Nullable.GetUnderlyingType(type) ?? type, depth + 1);
        }
        return record;
    }

    private object Value(Type type, int depth)
    {
        if (type == typeof(string)) return Text();
        if (type == typeof(bool)) return _random.Next(2) == 0;
        if (type == typeof(double)) return (_random.NextDouble() - 0.5) * 1e6;
        if (type == typeof(byte[])) return new byte[] { 1, 2, 255 };
        // The range from -3 to 39 can also give numbers that the enum doesn't declare.
        if (type.IsEnum) return Enum.ToObject(type, _random.Next(-3, 40));
        // bool and double are primitive too, so they must be handled above. Values from -100 to 99
        // fit into even a signed byte.
        if (type.IsPrimitive) return Convert.ChangeType(_random.Next(-100, 100), type);
        if (type.IsAssignableTo(typeof(Record))) return Make(Records.Find(type.FullName!)!, depth);

        var parts = type.GetGenericArguments();
        var collection = Activator.CreateInstance(type)!;
        var add = type.GetMethod("Add", parts);
        for (var count = Count(depth); count > 0; count--)
        {
            // The indexer lets a repeated random key replace the earlier entry, where Add would
            // throw. A map can therefore end up with fewer entries than were counted.
            if (collection is IDictionary map) map[Value(parts[0], depth)] = Value(parts[1], depth);
            else add!.Invoke(collection, [Value(parts[0], depth)]);
        }
        return collection;
    }

    /// <summary>
    /// Members of the top-level record have depth 1 and get 0 to 2 * tableSize - 1 entries, so 0 to
    /// 3 for a size of 2. Deeper ones get 0 to 3, and beyond the limit collections stay empty, even
    /// required ones.
    /// </summary>
    private int Count(int depth) => depth > DeepestFill ? 0 : depth == 1 ? _random.Next(tableSize * 2) : _random.Next(4);

    /// <summary>Half of the texts are ids, which repeat; the others are longer texts.</summary>
    private string Text() => _random.Next(2) == 0
        ? $"{Words[_random.Next(Words.Length)]}_{_random.Next(500)}"
        : string.Join(' ', Enumerable.Range(0, _random.Next(1, 9)).Select(_ => Words[_random.Next(Words.Length)]));
}
