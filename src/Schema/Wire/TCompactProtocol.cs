using System.Buffers.Binary;
using System.Text;

namespace QV.Wire;

/// <summary>Small numbers in few bytes, fields by the distance of their ids.</summary>
public class TCompactProtocol : TProtocol
{
    private const int BoolTrue = 1, BoolFalse = 2;

    private static ReadOnlySpan<byte> ToCompact => [0, 0, BoolTrue, 3, 7, 0, 4, 0, 5, 0, 6, 8, 12, 11, 10, 9];

    private static ReadOnlySpan<byte> FromCompact =>
    [
        (byte)TType.Stop, (byte)TType.Bool, (byte)TType.Bool, (byte)TType.Byte, (byte)TType.I16, (byte)TType.I32, (byte)TType.I64, (byte)TType.Double,
        (byte)TType.String, (byte)TType.List, (byte)TType.Set, (byte)TType.Map, (byte)TType.Struct,
    ];

    private readonly short[] _lastIds = new short[DepthLimit + 2];
    private int _structs;
    private short _lastId;

    // A bool travels in the header of its field.
    private bool? _boolInHeader;
    private short _pendingBool = -1;

    private byte[] _bytes;
    private int _at;
    private int _end;

    /// <summary>Reads these bytes.</summary>
    public TCompactProtocol(byte[] bytes) : this(bytes, 0, bytes.Length) { }

    public TCompactProtocol(byte[] bytes, int start, int count) => (_bytes, _at, _end) = (bytes, start, start + count);

    /// <summary>Writes into a buffer of its own; <see cref="Written"/> is what it holds.</summary>
    public TCompactProtocol() : this(new byte[256], 0, 0) { }

    public ReadOnlySpan<byte> Written => _bytes.AsSpan(0, _at);

    /// <summary>Bytes not read yet.</summary>
    public int Left => _end - _at;

    // --- Reading

    public override void ReadStructBegin()
    {
        base.ReadStructBegin();
        OpenStruct();
    }

    public override void ReadStructEnd()
    {
        base.ReadStructEnd();
        CloseStruct();
    }

    public override TType ReadFieldBegin(out short id)
    {
        var header = NextByte();
        if (header == 0)
        {
            id = 0;
            return TType.Stop;
        }
        var distance = header >> 4;
        id = distance == 0 ? ReadI16() : (short)(_lastId + distance);
        _lastId = id;
        var kind = header & 15;
        if (kind is BoolTrue or BoolFalse) _boolInHeader = kind == BoolTrue;
        return TypeOf(kind);
    }

    public override bool ReadBool()
    {
        if (_boolInHeader is not { } value) return NextByte() == BoolTrue;
        _boolInHeader = null;
        return value;
    }

    public override sbyte ReadByte() => (sbyte)NextByte();
    public override short ReadI16() => (short)ReadI32();
    public override int ReadI32() => ReadVarint32() is var raw ? (int)(raw >> 1) ^ -(int)(raw & 1) : 0;
    public override long ReadI64() => ReadVarint64() is var raw ? (long)(raw >> 1) ^ -(long)(raw & 1) : 0;
    public override double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(sizeof(double)));
    public override string ReadString() => Encoding.UTF8.GetString(Take(ReadSize()));
    public override byte[] ReadBinary() => Take(ReadSize()).ToArray();
    protected override void SkipString() => Take(ReadSize());

    protected override int ReadListBegin(out TType item)
    {
        var header = NextByte();
        item = TypeOf(header & 15);
        return header >> 4 == 15 ? ReadCount(1) : header >> 4;
    }

    protected override int ReadMapBegin(out TType key, out TType value)
    {
        var count = ReadCount(2);
        var types = count == 0 ? 0 : NextByte();
        (key, value) = count == 0 ? default : (TypeOf(types >> 4), TypeOf(types & 15));
        return count;
    }

    protected uint ReadVarint32()
    {
        var result = 0u;
        for (var shift = 0; shift < 35; shift += 7)
        {
            var next = NextByte();
            result |= (uint)(next & 127) << shift;
            if (next < 128) return result;
        }
        throw Invalid("a number of 32 bits does not end");
    }

    /// <summary>No more bytes than there are.</summary>
    protected int ReadSize()
    {
        var size = ReadVarint32();
        return size <= Left ? (int)size : throw Invalid($"the input claims {size} more bytes and has {Left}");
    }

    protected ReadOnlySpan<byte> Take(int count)
    {
        if (count > Left) throw Invalid("the input ends too early");
        _at += count;
        return _bytes.AsSpan(_at - count, count);
    }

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

    /// <summary>Every item takes bytes; a count that can't be true is refused before anybody makes room for it.</summary>
    private int ReadCount(int bytesForOne)
    {
        var count = ReadVarint32();
        return count <= (uint)Left / (uint)bytesForOne ? (int)count : throw Invalid($"the input claims {count} items and has {Left} bytes");
    }

    private byte NextByte() => _at < _end ? _bytes[_at++] : throw Invalid("the input ends too early");

    private static TType TypeOf(int kind) => kind < FromCompact.Length ? (TType)FromCompact[kind] : throw Invalid($"Unknown data type {kind}");

    // --- Writing

    public override void WriteStructBegin(string name)
    {
        base.WriteStructBegin(name);
        OpenStruct();
    }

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
    public override void WriteI32(int value) => WriteVarint((uint)(value << 1 ^ value >> 31));
    public override void WriteI64(long value) => WriteVarint((ulong)(value << 1 ^ value >> 63));
    public override void WriteDouble(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Room(sizeof(double)), value);

    public override void WriteString(string value)
    {
        var size = Encoding.UTF8.GetByteCount(value);
        WriteVarint((uint)size);
        Encoding.UTF8.GetBytes(value, Room(size));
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
        for (; value >= 128; value >>= 7) Put((byte)(value | 128));
        Put((byte)value);
    }

    protected void Put(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Room(bytes.Length));

    /// <summary>Hands over what is written so far and begins anew.</summary>
    protected (byte[] Bytes, int Count) SwapBuffer(byte[] bytes, int count)
    {
        var former = (_bytes, _at);
        (_bytes, _at) = (bytes, count);
        return former;
    }

    private void WriteHeader(byte kind, short id)
    {
        var distance = id - _lastId;
        if (distance is > 0 and <= 15) Put((byte)(distance << 4 | kind));
        else
        {
            Put(kind);
            WriteI16(id);
        }
        _lastId = id;
    }

    private void Put(byte value)
    {
        if (_at == _bytes.Length) Array.Resize(ref _bytes, _bytes.Length * 2);
        _bytes[_at++] = value;
    }

    private Span<byte> Room(int count)
    {
        if (_bytes.Length - _at < count) Array.Resize(ref _bytes, Math.Max(_bytes.Length * 2, _at + count));
        _at += count;
        return _bytes.AsSpan(_at - count, count);
    }

    private void OpenStruct()
    {
        _lastIds[_structs++] = _lastId;
        _lastId = 0;
    }

    private void CloseStruct() => _lastId = _lastIds[--_structs];
}
