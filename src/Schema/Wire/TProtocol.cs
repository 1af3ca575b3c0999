namespace QV.Wire;

/// <summary>
/// A way of putting records into bytes. One protocol object serves one body on one thread. Readers work on bytes that
/// are all there, so that no length that the input merely claims makes anybody allocate or wait.
/// </summary>
public abstract class TProtocol
{
    public const int DepthLimit = 64;

    /// <summary>A collection gets room for no more than this before its items have shown up.</summary>
    private const int TrustedCount = 1024;

    private int _depth;

    // --- Reading

    public virtual void ReadStructBegin() { }
    public virtual void ReadStructEnd() { }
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
    protected virtual int ReadSetBegin(out TType item) => ReadListBegin(out item);
    protected abstract int ReadMapBegin(out TType key, out TType value);
    protected virtual void ReadMapEnd() { }

    public List<T> ReadList<T>(TType item, Func<TProtocol, T> read)
    {
        var count = ReadListBegin(out var found);
        Expect(item, found, count);
        var list = new List<T>(Math.Min(count, TrustedCount));
        for (; count > 0; count--) list.Add(read(this));
        ReadListEnd();
        return list;
    }

    public HashSet<T> ReadSet<T>(TType item, Func<TProtocol, T> read)
    {
        var count = ReadSetBegin(out var found);
        Expect(item, found, count);
        var set = new HashSet<T>(Math.Min(count, TrustedCount));
        for (; count > 0; count--) set.Add(read(this));
        ReadListEnd();
        return set;
    }

    /// <summary>A repeated key keeps its first place and gets the last value.</summary>
    public OrderedDictionary<TKey, TValue> ReadMap<TKey, TValue>(TType key, TType value, Func<TProtocol, TKey> readKey, Func<TProtocol, TValue> readValue)
        where TKey : notnull
    {
        var count = ReadMapBegin(out var foundKey, out var foundValue);
        Expect(key, foundKey, count);
        Expect(value, foundValue, count);
        var map = new OrderedDictionary<TKey, TValue>(Math.Min(count, TrustedCount));
        for (; count > 0; count--)
        {
            var entry = readKey(this);
            map[entry] = readValue(this);
        }
        ReadMapEnd();
        return map;
    }

    /// <summary>Reads a value of that kind and forgets it, with everything inside.</summary>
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
                var count = type == TType.List ? ReadListBegin(out var item) : ReadSetBegin(out item);
                for (; count > 0; count--) Skip(item);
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

    /// <summary>Text and bytes look alike on the wire; a protocol that tells them apart says how to pass one by.</summary>
    protected virtual void SkipString() => ReadBinary();

    // --- Writing

    public virtual void WriteStructBegin(string name) { }
    public virtual void WriteStructEnd() { }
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
    protected virtual void WriteSetBegin(TType item, int count) => WriteListBegin(item, count);
    protected abstract void WriteMapBegin(TType key, TType value, int count);
    protected virtual void WriteMapEnd() { }

    /// <summary>Peers get the secret itself; forms that people read show a mask.</summary>
    public virtual void WriteSecret(string value) => WriteString(value);

    public void WriteList<T>(TType item, List<T> list, Action<TProtocol, T> write)
    {
        WriteListBegin(item, list.Count);
        foreach (var value in list) write(this, value);
        WriteListEnd();
    }

    public void WriteSet<T>(TType item, HashSet<T> set, Action<TProtocol, T> write)
    {
        WriteSetBegin(item, set.Count);
        foreach (var value in set) write(this, value);
        WriteListEnd();
    }

    public void WriteMap<TKey, TValue>(TType key, TType value, OrderedDictionary<TKey, TValue> map, Action<TProtocol, TKey> writeKey, Action<TProtocol, TValue> writeValue)
        where TKey : notnull
    {
        WriteMapBegin(key, value, map.Count);
        foreach (var entry in map)
        {
            writeKey(this, entry.Key);
            writeValue(this, entry.Value);
        }
        WriteMapEnd();
    }

    protected static TProtocolException Invalid(string message, Exception? cause = null) =>
        new(TProtocolException.Kind.InvalidData, message, cause);

    /// <summary>One level deeper, for each record that is read or written and each value that is skipped.</summary>
    internal void Enter()
    {
        if (_depth == DepthLimit) throw new TProtocolException(TProtocolException.Kind.DepthLimit, "Depth limit exceeded");
        _depth++;
    }

    internal void Leave() => _depth--;

    private static void Expect(TType expected, TType found, int count)
    {
        if (count > 0 && expected != found) throw Invalid($"a collection holds values of type {(int)found}, not {(int)expected}");
    }
}
