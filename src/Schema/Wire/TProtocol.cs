using System.Runtime.CompilerServices;

namespace QV.Wire;

/// <summary>
/// Base class of the serialization formats. An instance handles one message on one thread. Readers work on complete
/// data in memory, so that invalid lengths in the input can't cause large allocations or waiting.
/// </summary>
public abstract class TProtocol : IDisposable
{
    public const int DepthLimit = 64;

    /// <summary>The maximum initial capacity of a collection. Larger ones grow as their items are read.</summary>
    private const int TrustedCount = 16384;

    /// <summary>
    /// For methods that run for every value. Loading the configuration at startup would otherwise run unoptimized code,
    /// before tiered compilation starts to optimize it. Release builds are compiled ahead of time, but not methods with this option.
    /// </summary>
#if DEBUG
    protected internal const MethodImplOptions HotPath = MethodImplOptions.AggressiveOptimization;
#else
    protected internal const MethodImplOptions HotPath = default;
#endif

    private int _depth;

    /// <summary>Returns the buffer to the pool. Code that writes many messages should call this.</summary>
    public virtual void Dispose() { }

    // --- Reading

    /// <summary>
    /// Whether missing required fields get their default or an empty value, for records stored by older versions.
    /// Otherwise such input is rejected.
    /// </summary>
    public bool FillsMissingFields { get; init; }

    /// <summary>The number of unread bytes.</summary>
    public abstract int Left { get; }

    public T Read<T>() where T : Record, new() => ReadRecord(new T());

    [MethodImpl(HotPath)]
    public T ReadRecord<T>(T record) where T : Record
    {
        record.Read(this);
        return record;
    }

    public abstract void ReadStructBegin();
    public abstract void ReadStructEnd();
    public abstract TType ReadFieldBegin(out short id);
    public virtual void ReadFieldEnd() { }
    public abstract bool ReadBool();
    public abstract sbyte ReadByte();
    public abstract short ReadI16();
    public abstract int ReadI32();
    public abstract long ReadI64();
    public abstract double ReadDouble();
    public abstract string ReadString();
    public abstract byte[] ReadBinary();
    protected abstract int ReadListBegin(out TType item);
    protected virtual void ReadListEnd() { }
    protected abstract int ReadMapBegin(out TType key, out TType value);
    protected virtual void ReadMapEnd() { }

    [MethodImpl(HotPath)]
    public List<T> ReadList<T>(Kind<T> item)
    {
        var count = ReadListBegin(out var itemType);
        Expect(item.Type, itemType, count);
        var list = new List<T>(Math.Min(count, TrustedCount));
        var read = item.Read;
        for (; count > 0; count--) list.Add(read(this));
        ReadListEnd();
        return list;
    }

    public HashSet<T> ReadSet<T>(Kind<T> item)
    {
        var count = ReadListBegin(out var itemType);
        Expect(item.Type, itemType, count);
        var set = new HashSet<T>(Math.Min(count, TrustedCount));
        for (; count > 0; count--) set.Add(item.Read(this));
        ReadListEnd();
        return set;
    }

    /// <summary>Reads a map. If a key is repeated, the first position and the last value are used.</summary>
    public OrderedMap<TKey, TValue> ReadMap<TKey, TValue>(Kind<TKey> key, Kind<TValue> value) where TKey : notnull
    {
        var count = ReadMapBegin(out var foundKey, out var foundValue);
        Expect(key.Type, foundKey, count);
        Expect(value.Type, foundValue, count);
        var map = new OrderedMap<TKey, TValue>(Math.Min(count, TrustedCount));
        for (; count > 0; count--)
        {
            var entry = key.Read(this);
            map[entry] = value.Read(this);
        }
        ReadMapEnd();
        return map;
    }

    /// <summary>Skips a value with all its content.</summary>
    public void Skip(TType type)
    {
        Enter();
        try { SkipValue(type); }
        finally { Leave(); }
    }

    private void SkipValue(TType type)
    {
        switch (type)
        {
            case TType.Bool: ReadBool(); break;
            case TType.Byte: ReadByte(); break;
            case TType.I16: ReadI16(); break;
            case TType.I32: ReadI32(); break;
            case TType.I64: ReadI64(); break;
            case TType.Double: ReadDouble(); break;
            case TType.String: SkipString(); break;
            case TType.Struct:
                ReadStructBegin();
                for (TType field; (field = ReadFieldBegin(out _)) != TType.Stop; ReadFieldEnd()) Skip(field);
                ReadStructEnd();
                break;
            case TType.List or TType.Set:
                for (var left = ReadListBegin(out var item); left > 0; left--) Skip(item);
                ReadListEnd();
                break;
            case TType.Map:
                for (var left = ReadMapBegin(out var key, out var value); left > 0; left--)
                {
                    Skip(key);
                    Skip(value);
                }
                ReadMapEnd();
                break;
            default:
                throw Invalid($"Unknown data type {(int)type}");
        }
    }

    /// <summary>Skips a text or binary value. Protocols that encode them differently override this.</summary>
    protected virtual void SkipString() => ReadBinary();

    // --- Writing

    public abstract void WriteStructBegin(string name);
    public abstract void WriteStructEnd();
    public abstract void WriteFieldBegin(string name, TType type, short id);
    public virtual void WriteFieldEnd() { }
    public abstract void WriteFieldStop();
    public abstract void WriteBool(bool value);
    public abstract void WriteByte(sbyte value);
    public abstract void WriteI16(short value);
    public abstract void WriteI32(int value);
    public abstract void WriteI64(long value);
    public abstract void WriteDouble(double value);
    public abstract void WriteString(string value);
    public abstract void WriteBinary(byte[] value);
    protected abstract void WriteListBegin(TType item, int count);
    protected virtual void WriteListEnd() { }
    protected abstract void WriteMapBegin(TType key, TType value, int count);
    protected virtual void WriteMapEnd() { }

    /// <summary>Writes a secret value. Formats for humans override this to mask it.</summary>
    public virtual void WriteSecret(string value) => WriteString(value);

    public void WriteList<T>(List<T> list, Kind<T> item)
    {
        WriteListBegin(item.Type, list.Count);
        var write = item.Write;
        foreach (var value in list) write(this, value);
        WriteListEnd();
    }

    public void WriteSet<T>(HashSet<T> set, Kind<T> item)
    {
        WriteListBegin(item.Type, set.Count);
        foreach (var value in set) item.Write(this, value);
        WriteListEnd();
    }

    public void WriteMap<TKey, TValue>(OrderedMap<TKey, TValue> map, Kind<TKey> key, Kind<TValue> value) where TKey : notnull
    {
        WriteMapBegin(key.Type, value.Type, map.Count);
        foreach (var entry in map)
        {
            key.Write(this, entry.Key);
            value.Write(this, entry.Value);
        }
        WriteMapEnd();
    }

    // --- Whole fields, for generated records

    public void WriteField(string name, short id, bool value)
    {
        WriteFieldBegin(name, TType.Bool, id);
        WriteBool(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, sbyte value)
    {
        WriteFieldBegin(name, TType.Byte, id);
        WriteByte(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, short value)
    {
        WriteFieldBegin(name, TType.I16, id);
        WriteI16(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, int value)
    {
        WriteFieldBegin(name, TType.I32, id);
        WriteI32(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, long value)
    {
        WriteFieldBegin(name, TType.I64, id);
        WriteI64(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, double value)
    {
        WriteFieldBegin(name, TType.Double, id);
        WriteDouble(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, string value)
    {
        WriteFieldBegin(name, TType.String, id);
        WriteString(value);
        WriteFieldEnd();
    }

    public void WriteSecretField(string name, short id, string value)
    {
        WriteFieldBegin(name, TType.String, id);
        WriteSecret(value);
        WriteFieldEnd();
    }

    public void WriteField(string name, short id, byte[] value)
    {
        WriteFieldBegin(name, TType.String, id);
        WriteBinary(value);
        WriteFieldEnd();
    }

    public void WriteRecordField(string name, short id, Record value)
    {
        WriteFieldBegin(name, TType.Struct, id);
        value.Write(this);
        WriteFieldEnd();
    }

    public void WriteField<T>(string name, short id, List<T> value, Kind<T> item)
    {
        WriteFieldBegin(name, TType.List, id);
        WriteList(value, item);
        WriteFieldEnd();
    }

    public void WriteField<T>(string name, short id, HashSet<T> value, Kind<T> item)
    {
        WriteFieldBegin(name, TType.Set, id);
        WriteSet(value, item);
        WriteFieldEnd();
    }

    public void WriteField<TKey, TValue>(string name, short id, OrderedMap<TKey, TValue> value, Kind<TKey> key, Kind<TValue> held) where TKey : notnull
    {
        WriteFieldBegin(name, TType.Map, id);
        WriteMap(value, key, held);
        WriteFieldEnd();
    }

    protected static TProtocolException Invalid(string message, Exception? cause = null) =>
        new(TProtocolException.Kind.InvalidData, message, cause);

    /// <summary>Counts the nesting depth, for each record and each skipped value.</summary>
    internal void Enter()
    {
        if (_depth == DepthLimit) throw new TProtocolException(TProtocolException.Kind.DepthLimit, "Depth limit exceeded");
        _depth++;
    }

    internal void Leave() => _depth--;

    private static void Expect(TType expected, TType actual, int count)
    {
        if (count > 0 && expected != actual) throw Invalid($"a collection holds values of type {(int)actual}, not {(int)expected}");
    }
}
