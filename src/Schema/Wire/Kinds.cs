/*
 * Pairs each C# type with its wire type and the protocol calls that read and write it. Simple
 * types are fixed fields; List, Set and Map build on the kinds of their items, so they nest, as in
 * List(Map(String, I32)). Enums and collections are created once for each closed type and kept in
 * Kind<T>.Known. Enums travel as I32 by reinterpreting their bits, which requires an underlying
 * type of four bytes.
 */
using System.Runtime.CompilerServices;

namespace QV.Wire;

/// <summary>The <see cref="Kind{T}"/> of each type except records, which have theirs in <see cref="RecordShape{T}"/>.</summary>
public static class Kinds
{
    public static readonly Kind<bool> Bool = new(TType.Bool, static protocol => protocol.ReadBool(), static (protocol, value) => protocol.WriteBool(value));
    public static readonly Kind<sbyte> Byte = new(TType.Byte, static protocol => protocol.ReadByte(), static (protocol, value) => protocol.WriteByte(value));
    public static readonly Kind<short> I16 = new(TType.I16, static protocol => protocol.ReadI16(), static (protocol, value) => protocol.WriteI16(value));
    public static readonly Kind<int> I32 = new(TType.I32, static protocol => protocol.ReadI32(), static (protocol, value) => protocol.WriteI32(value));
    public static readonly Kind<long> I64 = new(TType.I64, static protocol => protocol.ReadI64(), static (protocol, value) => protocol.WriteI64(value));
    public static readonly Kind<double> Double =
        new(TType.Double, static protocol => protocol.ReadDouble(), static (protocol, value) => protocol.WriteDouble(value));
    public static readonly Kind<string> String =
        new(TType.String, static protocol => protocol.ReadString(), static (protocol, value) => protocol.WriteString(value));
    /// <summary>
    /// Has the same wire type as String, so the type read from the data can't tell text from bytes;
    /// the schema has to.
    /// </summary>
    public static readonly Kind<byte[]> Binary =
        new(TType.String, static protocol => protocol.ReadBinary(), static (protocol, value) => protocol.WriteBinary(value));

    /// <summary>Unknown values are preserved.</summary>
    public static Kind<T> Enum<T>() where T : struct, Enum => Kind<T>.Known ??= new(TType.I32,
        static protocol => Unsafe.BitCast<int, T>(protocol.ReadI32()), static (protocol, value) => protocol.WriteI32(Unsafe.BitCast<T, int>(value)));

    /// <summary>
    /// The cache depends on T alone: the first item kind is captured, and a later call with another
    /// kind for the same T gets the first one. Each T therefore needs one way to be read and
    /// written.
    /// </summary>
    public static Kind<List<T>> List<T>(Kind<T> item) => Kind<List<T>>.Known ??= new(TType.List,
        protocol => protocol.ReadList(item), (protocol, list) => protocol.WriteList(list, item));

    public static Kind<HashSet<T>> Set<T>(Kind<T> item) => Kind<HashSet<T>>.Known ??= new(TType.Set,
        protocol => protocol.ReadSet(item), (protocol, set) => protocol.WriteSet(set, item));

    /// <summary>
    /// Cached by the pair of key and value types, with the kinds from the first call.
    /// </summary>
    public static Kind<OrderedMap<TKey, TValue>> Map<TKey, TValue>(Kind<TKey> key, Kind<TValue> value) where TKey : notnull =>
        Kind<OrderedMap<TKey, TValue>>.Known ??= new(TType.Map,
            protocol => protocol.ReadMap(key, value), (protocol, map) => protocol.WriteMap(map, key, value));
}
