using Thrift.Protocol.Entities;
using Thrift.Transport.Client;
using Library = Thrift.Protocol.TCompactProtocol;
using Theirs = Thrift.Protocol.Entities.TType;
using TType = QV.Wire.TType;

namespace Vantorial.Bench;

/// <summary>
/// Reads and writes our records with the compact protocol of the Thrift library, for comparison. It only uses memory,
/// so its tasks complete synchronously.
/// </summary>
public sealed class ThriftLibrary(TMemoryBufferTransport memory) : QV.Wire.TProtocol
{
    private readonly Library _library = new(memory);

    public override int Left => memory.Length - memory.Position;

    public override void ReadStructBegin() => _library.ReadStructBeginAsync(default).GetAwaiter().GetResult();
    public override void ReadStructEnd() => _library.ReadStructEndAsync(default).GetAwaiter().GetResult();

    public override TType ReadFieldBegin(out short id)
    {
        var field = _library.ReadFieldBeginAsync(default).GetAwaiter().GetResult();
        id = field.ID;
        return (TType)field.Type;
    }

    public override void ReadFieldEnd() => _library.ReadFieldEndAsync(default).GetAwaiter().GetResult();
    public override bool ReadBool() => _library.ReadBoolAsync(default).GetAwaiter().GetResult();
    public override sbyte ReadByte() => _library.ReadByteAsync(default).GetAwaiter().GetResult();
    public override short ReadI16() => _library.ReadI16Async(default).GetAwaiter().GetResult();
    public override int ReadI32() => _library.ReadI32Async(default).GetAwaiter().GetResult();
    public override long ReadI64() => _library.ReadI64Async(default).GetAwaiter().GetResult();
    public override double ReadDouble() => _library.ReadDoubleAsync(default).GetAwaiter().GetResult();
    public override string ReadString() => _library.ReadStringAsync(default).GetAwaiter().GetResult();
    public override byte[] ReadBinary() => _library.ReadBinaryAsync(default).GetAwaiter().GetResult();

    protected override int ReadListBegin(out TType item)
    {
        var list = _library.ReadListBeginAsync(default).GetAwaiter().GetResult();
        item = (TType)list.ElementType;
        return list.Count;
    }

    protected override int ReadMapBegin(out TType key, out TType value)
    {
        var map = _library.ReadMapBeginAsync(default).GetAwaiter().GetResult();
        (key, value) = ((TType)map.KeyType, (TType)map.ValueType);
        return map.Count;
    }

    public override void WriteStructBegin(string name) => _library.WriteStructBeginAsync(new(name), default).GetAwaiter().GetResult();
    public override void WriteStructEnd() => _library.WriteStructEndAsync(default).GetAwaiter().GetResult();
    public override void WriteFieldBegin(string name, TType type, short id) =>
        _library.WriteFieldBeginAsync(new(name, (Theirs)type, id), default).GetAwaiter().GetResult();
    public override void WriteFieldEnd() => _library.WriteFieldEndAsync(default).GetAwaiter().GetResult();
    public override void WriteFieldStop() => _library.WriteFieldStopAsync(default).GetAwaiter().GetResult();
    public override void WriteBool(bool value) => _library.WriteBoolAsync(value, default).GetAwaiter().GetResult();
    public override void WriteByte(sbyte value) => _library.WriteByteAsync(value, default).GetAwaiter().GetResult();
    public override void WriteI16(short value) => _library.WriteI16Async(value, default).GetAwaiter().GetResult();
    public override void WriteI32(int value) => _library.WriteI32Async(value, default).GetAwaiter().GetResult();
    public override void WriteI64(long value) => _library.WriteI64Async(value, default).GetAwaiter().GetResult();
    public override void WriteDouble(double value) => _library.WriteDoubleAsync(value, default).GetAwaiter().GetResult();
    public override void WriteString(string value) => _library.WriteStringAsync(value, default).GetAwaiter().GetResult();
    public override void WriteBinary(byte[] value) => _library.WriteBinaryAsync(value, default).GetAwaiter().GetResult();
    protected override void WriteListBegin(TType item, int count) =>
        _library.WriteListBeginAsync(new TList((Theirs)item, count), default).GetAwaiter().GetResult();
    protected override void WriteMapBegin(TType key, TType value, int count) =>
        _library.WriteMapBeginAsync(new TMap((Theirs)key, (Theirs)value, count), default).GetAwaiter().GetResult();
}
