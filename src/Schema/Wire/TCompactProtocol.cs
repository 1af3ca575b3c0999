/*
 * Stores records as compact binary data and reads them back, driven by the begin, value and end
 * calls of the base class. An instance either reads a given array or writes to a pooled one, with
 * _at as the position in both cases. Reads check the end of the input in NextByte and Take, while
 * writes call Reserve, which may replace the buffer. Field ids are stored relative to _lastId, so
 * opening and closing of structs must pair up. A bool field travels inside its header, which ties
 * ReadBool and WriteBool to the field call before them.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace QV.Wire;

/// <summary>A compact binary format: variable-length integers, and field ids as differences.</summary>
public class TCompactProtocol : TProtocol
{
    private const int BoolTrue = 1, BoolFalse = 2;

    private const int LongestVarint = 10;

    /// <summary>The maximum size of a field header in bytes.</summary>
    private const int LongestHeader = 4;

    private const int FirstRoom = 256;

    private static ReadOnlySpan<byte> ToCompact => [0, 0, BoolTrue, 3, 7, 0, 4, 0, 5, 0, 6, 8, 12, 11, 10, 9];

    /// <summary>
    /// Indexed by the stored kind. Bool appears twice because kinds 1 and 2 are bool fields with
    /// the values true and false.
    /// </summary>
    private static ReadOnlySpan<byte> FromCompact =>
    [
        (byte)TType.Stop, (byte)TType.Bool, (byte)TType.Bool, (byte)TType.Byte, (byte)TType.I16, (byte)TType.I32, (byte)TType.I64, (byte)TType.Double,
        (byte)TType.String, (byte)TType.List, (byte)TType.Set, (byte)TType.Map, (byte)TType.Struct,
    ];

    private readonly short[] _lastIds = new short[DepthLimit + 2];
    private int _structs;
    private short _lastId;

    /// <summary>The value of a bool while reading. The format stores it in the field header.</summary>
    private int _boolInHeader;

    /// <summary>The id of a bool field while writing. Its header is written together with the value.</summary>
    private short _pendingBool = -1;

    private byte[] _bytes;
    private int _at;
    private readonly bool _isWriting;

    /// <summary>Creates a reader.</summary>
    public TCompactProtocol(byte[] bytes) => _bytes = bytes;

    /// <summary>Creates a writer with its own buffer, see <see cref="Written"/>.</summary>
    public TCompactProtocol() => (_bytes, _isWriting) = (ArrayPool<byte>.Shared.Rent(FirstRoom), true);

    /// <summary>The written bytes. Valid until the next write or until the protocol is disposed.</summary>
    public ReadOnlySpan<byte> Written => _bytes.AsSpan(0, _at);

    public override int Left => _bytes.Length - _at;

    public override void Dispose()
    {
        // Only a writer rents its array; a reader's array belongs to the caller and must not enter
        // the pool. The empty array set below keeps a second call from returning the buffer twice.
        if (_isWriting && _bytes.Length > 0) ArrayPool<byte>.Shared.Return(_bytes);
        (_bytes, _at) = ([], 0);
    }

    // --- Reading

    public override void ReadStructBegin() => OpenStruct();

    public override void ReadStructEnd() => CloseStruct();

    [MethodImpl(HotPath)]
    public override TType ReadFieldBegin(out short id)
    {
        var header = NextByte();
        if (header == 0)
        {
            id = 0;
            return TType.Stop;
        }
        // The high four bits are the step from the previous id, the low four the kind. After id 3,
        // header 0x25 gives id 5 and kind 5, an I32. Step 0 means that the full id follows.
        var distance = header >> 4;
        id = distance == 0 ? ReadI16() : (short)(_lastId + distance);
        _lastId = id;
        var kind = header & 15;
        // Even a skipped bool field needs its ReadBool call, or the next bool would take the value
        // left here.
        if (kind <= BoolFalse) _boolInHeader = kind;
        return TypeOf(kind);
    }

    [MethodImpl(HotPath)]
    public override bool ReadBool()
    {
        var kind = _boolInHeader == 0 ? NextByte() : _boolInHeader;
        _boolInHeader = 0;
        return kind == BoolTrue;
    }

    public override sbyte ReadByte() => (sbyte)NextByte();
    public override short ReadI16() => (short)ReadI32();

    [MethodImpl(HotPath)]
    public override int ReadI32()
    {
        // The lowest bit is the sign, so that small negative numbers stay short too: raw 0, 1, 2,
        // 3 become 0, -1, 1, -2.
        var raw = ReadVarint32();
        return (int)(raw >> 1) ^ -(int)(raw & 1);
    }

    [MethodImpl(HotPath)]
    public override long ReadI64()
    {
        var raw = ReadVarint64();
        return (long)(raw >> 1) ^ -(long)(raw & 1);
    }

    public override double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(sizeof(double)));
    public override string ReadString() => Encoding.UTF8.GetString(Take(ReadSize()));
    public override byte[] ReadBinary() => Take(ReadSize()).ToArray();
    protected override void SkipString() => Take(ReadSize());

    [MethodImpl(HotPath)]
    protected override int ReadListBegin(out TType item)
    {
        var header = NextByte();
        item = TypeOf(header & 15);
        // Counts up to 14 fit into the header. 15 announces a separate count, checked against one
        // byte for each item.
        return header >> 4 == 15 ? ReadCount(1) : header >> 4;
    }

    protected override int ReadMapBegin(out TType key, out TType value)
    {
        // A key and a value take at least a byte each. An empty map is just its zero count,
        // without a byte for the types; the caller compares types only for counts above 0.
        var count = ReadCount(2);
        var types = count == 0 ? 0 : NextByte();
        (key, value) = count == 0 ? default : (TypeOf(types >> 4), TypeOf(types & 15));
        return count;
    }

    [MethodImpl(HotPath)]
    protected uint ReadVarint32()
    {
        var first = NextByte();
        if (first < 128) return first;
        // Each byte adds 7 bits, lowest first, and its high bit says that more follow: 0xAC 0x02
        // is 44 + (2 << 7) = 300. The fifth byte, at shift 28, must be the last.
        var result = first & 127u;
        for (var shift = 7; shift < 35; shift += 7)
        {
            var next = NextByte();
            result |= (uint)(next & 127) << shift;
            if (next < 128) return result;
        }
        throw Invalid("a number of 32 bits does not end");
    }

    /// <summary>Throws if the size exceeds the remaining bytes.</summary>
    protected int ReadSize()
    {
        var size = ReadVarint32();
        // uint and int are compared as long, so a size above int.MaxValue is rejected before the
        // cast.
        return size <= Left ? (int)size : throw Invalid($"the input claims {size} more bytes and has {Left}");
    }

    protected ReadOnlySpan<byte> Take(int count)
    {
        if (count > Left) throw TooShort();
        _at += count;
        return _bytes.AsSpan(_at - count, count);
    }

    [MethodImpl(HotPath)]
    private ulong ReadVarint64()
    {
        var result = 0ul;
        for (var shift = 0; shift < 70; shift += 7)
        {
            var next = NextByte();
            result |= (ulong)(next & 127) << shift;
            if (next < 128) return result;
        }
        throw Invalid("a number of 64 bits does not end");
    }

    /// <summary>Rejects counts that exceed the remaining bytes, before any memory is allocated for the items.</summary>
    private int ReadCount(int bytesForOne)
    {
        var count = ReadVarint32();
        // Dividing avoids an overflow of count * bytesForOne. With 9 bytes left, a map can claim 4
        // entries at most.
        return count <= (uint)Left / (uint)bytesForOne ? (int)count : throw Invalid($"the input claims {count} items and has {Left} bytes");
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private byte NextByte()
    {
        var (bytes, at) = (_bytes, _at);
        if ((uint)at >= (uint)bytes.Length) throw TooShort();
        _at = at + 1;
        return bytes[at];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static TType TypeOf(int kind) => kind < FromCompact.Length ? (TType)FromCompact[kind] : throw UnknownType(kind);

    private static TProtocolException UnknownType(int kind) => Invalid($"Unknown data type {kind}");

    private static TProtocolException TooShort() => Invalid("the input ends too early");

    // --- Writing

    public override void WriteStructBegin(string name) => OpenStruct();

    public override void WriteStructEnd() => CloseStruct();

    public override void WriteFieldBegin(string name, TType type, short id)
    {
        if (type == TType.Bool) _pendingBool = id;
        else WriteHeader(ToCompact[(int)type], id);
    }

    public override void WriteFieldStop() => Put(0);

    public override void WriteBool(bool value)
    {
        var kind = (byte)(value ? BoolTrue : BoolFalse);
        if (_pendingBool < 0) Put(kind);
        else WriteHeader(kind, _pendingBool);
        _pendingBool = -1;
    }

    public override void WriteByte(sbyte value) => Put((byte)value);
    public override void WriteI16(short value) => WriteI32(value);
    /// <summary>
    /// Moves the sign to the lowest bit: -1 becomes 1, and 1 becomes 2. Without the cast to uint,
    /// widening to ulong would extend the sign and write ten bytes for a negative result.
    /// </summary>
    public override void WriteI32(int value) => WriteVarint((uint)(value << 1 ^ value >> 31));
    public override void WriteI64(long value) => WriteVarint((ulong)(value << 1 ^ value >> 63));
    public override void WriteDouble(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Room(sizeof(double)), value);

    public override void WriteString(string value)
    {
        // The size comes first. Assume that it takes as many bytes as for ASCII text, and move the text if that is
        // wrong.
        Reserve(LongestVarint + Encoding.UTF8.GetMaxByteCount(value.Length));
        // For 100 letters of two bytes each, room is 1 but the size 200 needs 2, so the text moves
        // by one. The call of Reserve must cover the prefix too: if WriteVarint had to grow the
        // buffer, the text after _at would not be copied.
        var room = VarintSize(value.Length);
        var size = Encoding.UTF8.GetBytes(value, _bytes.AsSpan(_at + room));
        if (VarintSize(size) is var needed && needed != room) _bytes.AsSpan(_at + room, size).CopyTo(_bytes.AsSpan(_at + needed));
        WriteVarint((uint)size);
        _at += size;
    }

    public override void WriteBinary(byte[] value)
    {
        WriteVarint((uint)value.Length);
        Put(value);
    }

    protected override void WriteListBegin(TType item, int count)
    {
        var kind = ToCompact[(int)item];
        if (count < 15) Put((byte)(count << 4 | kind));
        else
        {
            Put((byte)(15 << 4 | kind));
            WriteVarint((uint)count);
        }
    }

    protected override void WriteMapBegin(TType key, TType value, int count)
    {
        WriteVarint((uint)count);
        if (count > 0) Put((byte)(ToCompact[(int)key] << 4 | ToCompact[(int)value]));
    }

    protected void WriteVarint(ulong value)
    {
        Reserve(LongestVarint);
        var (bytes, at) = (_bytes, _at);
        for (; value >= 128; value >>= 7) bytes[at++] = (byte)(value | 128);
        bytes[at++] = (byte)value;
        _at = at;
    }

    protected void Put(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Room(bytes.Length));

    /// <summary>Inserts a table before a record that was already written.</summary>
    protected void InsertTable(int at, int count, ReadOnlySpan<byte> entries)
    {
        var room = VarintSize(count) + entries.Length;
        // Must run while _at still marks the end of the record, because Grow copies only the bytes
        // before _at. The extra LongestVarint keeps WriteVarint from growing the buffer once _at
        // is set back. The entries must not lie in this buffer, as the moved record could
        // overwrite them.
        Reserve(room + LongestVarint);
        _bytes.AsSpan(at, _at - at).CopyTo(_bytes.AsSpan(at + room));
        var end = _at + room;
        _at = at;
        WriteVarint((uint)count);
        Put(entries);
        _at = end;
    }

    /// <summary>
    /// Keeps the buffer for the next message. Struct state is not reset, so open structs must be
    /// closed first.
    /// </summary>
    internal void Clear() => _at = 0;

    private static int VarintSize(int value) => BitOperations.Log2((uint)value | 1) / 7 + 1;

    private void WriteHeader(byte kind, short id)
    {
        Reserve(LongestHeader);
        var distance = id - _lastId;
        _lastId = id;
        // Steps from 1 to 15 share a byte with the kind. A repeated, lower or distant id, such as
        // 20 after 3, is written in full after a step of 0.
        if (distance is > 0 and <= 15) _bytes[_at++] = (byte)(distance << 4 | kind);
        else
        {
            _bytes[_at++] = kind;
            WriteI16(id);
        }
    }

    private void Put(byte value)
    {
        Reserve(1);
        _bytes[_at++] = value;
    }

    private Span<byte> Room(int count)
    {
        Reserve(count);
        _at += count;
        return _bytes.AsSpan(_at - count, count);
    }

    private void Reserve(int count)
    {
        if (_bytes.Length - _at < count) Grow(count);
    }

    private void Grow(int count)
    {
        // The sum covers a single request larger than the doubled size. The copy has to come
        // before Return, after which another renter may overwrite the old array.
        var larger = ArrayPool<byte>.Shared.Rent(Math.Max(_bytes.Length * 2, _at + count));
        Written.CopyTo(larger);
        ArrayPool<byte>.Shared.Return(_bytes);
        _bytes = larger;
    }

    private void OpenStruct()
    {
        // An inner struct counts its ids from 0. When the struct in field 3 ends, 3 is restored,
        // and field 4 has the step 1 again.
        _lastIds[_structs++] = _lastId;
        _lastId = 0;
    }

    private void CloseStruct() => _lastId = _lastIds[--_structs];
}
