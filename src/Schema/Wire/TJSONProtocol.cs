/*
 * Writes and reads records as JSON in which each field is an object that names the type of its
 * value. A stack of Place entries, one for each open bracket, decides whether a comma or a colon
 * comes next. Separate advances it while writing and ReadSeparator while reading, so each value
 * must pass through one of them exactly once. Subclasses can change the written layout through
 * Separate, Close and NumberFormat, which reading doesn't use.
 */
using System.Globalization;
using System.Text;

namespace QV.Wire;

/// <summary>A JSON format with field ids and type names: {"1":{"str":"abc"}}.</summary>
public class TJSONProtocol : TProtocol
{
    private static readonly (TType Type, string Name)[] TypeNames =
    [
        (TType.Bool, "tf"), (TType.Byte, "i8"), (TType.I16, "i16"), (TType.I32, "i32"), (TType.I64, "i64"), (TType.Double, "dbl"),
        (TType.Struct, "rec"), (TType.String, "str"), (TType.Map, "map"), (TType.List, "lst"), (TType.Set, "set"),
    ];

    private readonly byte[] _bytes;
    /// <summary>
    /// Entry 0 stands for the top level, outside any bracket. Its default value is not an object,
    /// so a number written there is not treated as a key.
    /// </summary>
    private Place[] _places = new Place[16];
    private int _at;

    /// <summary>Creates a reader.</summary>
    public TJSONProtocol(byte[] bytes) => _bytes = bytes;

    /// <summary>Creates a writer, see <see cref="Written"/>.</summary>
    public TJSONProtocol() : this([]) { }

    public ReadOnlySpan<byte> Written => Text.Written;

    public override int Left => _bytes.Length - _at;

    /// <summary>An open object or array, with the number of values written so far.</summary>
    private protected struct Place(bool isObject)
    {
        /// <summary>
        /// Counts keys and values separately. In an object, successive calls of Next return null,
        /// ':', ',' and ':'; in an array null and then commas.
        /// </summary>
        private int _count;

        /// <summary>Whether the next value is a key. Numbers are quoted in keys.</summary>
        public readonly bool IsKey => isObject && _count % 2 == 1;
        /// <summary>
        /// Meant for use before Next. IsKey is right only after it, when the value at hand is
        /// already counted.
        /// </summary>
        public readonly bool IsKeyNext => isObject && _count % 2 == 0;

        /// <summary>Returns the separator before the next value.</summary>
        public char? Next() => _count++ == 0 ? null : isObject && _count % 2 == 0 ? ':' : ',';
    }

    private protected JsonText Text { get; } = new();

    /// <summary>The number of open objects and arrays.</summary>
    private protected int Depth { get; private set; }

    /// <summary>
    /// A reference, so that Next counts in the array and not in a copy. Don't hold it across Push,
    /// which may replace the array.
    /// </summary>
    private protected ref Place Around => ref _places[Depth];

    /// <summary>The round-trip format.</summary>
    private protected virtual string NumberFormat => "R";

    private protected virtual void Separate()
    {
        if (Depth > 0 && Around.Next() is { } separator) Text.Put(separator);
    }

    private protected void Open(char bracket, bool isObject)
    {
        Separate();
        Begin(bracket, isObject);
    }

    private protected void Begin(char bracket, bool isObject)
    {
        Text.Put(bracket);
        Push(isObject);
    }

    private protected virtual void Close(char bracket)
    {
        Depth--;
        Text.Put(bracket);
    }

    private void Push(bool isObject)
    {
        // Depth 16 is the first without a slot and doubles the array to 32. The new Place replaces
        // that of an earlier sibling, so counting restarts at zero.
        if (++Depth == _places.Length) Array.Resize(ref _places, Depth * 2);
        _places[Depth] = new(isObject);
    }

    // --- Writing

    public override void WriteStructBegin(string name) => Open('{', isObject: true);
    public override void WriteStructEnd() => Close('}');

    public override void WriteFieldBegin(string name, TType type, short id)
    {
        // The id is a key of the struct, and the type name is the key of an inner object: field 1
        // with the i32 value 5 becomes "1":{"i32":5}. WriteFieldEnd closes the inner object.
        WriteI16(id);
        Open('{', isObject: true);
        WriteString(NameOf(type));
    }

    public override void WriteFieldEnd() => Close('}');
    public override void WriteFieldStop() { }
    public override void WriteBool(bool value) => WriteI64(value ? 1 : 0);
    public override void WriteByte(sbyte value) => WriteI64(value);
    public override void WriteI16(short value) => WriteI64(value);
    public override void WriteI32(int value) => WriteI64(value);

    public override void WriteI64(long value)
    {
        // Has to come before IsKey is read, which describes the value counted last.
        Separate();
        Text.Number(value, Around.IsKey);
    }

    public override void WriteDouble(double value)
    {
        Separate();
        Text.Number(value, NumberFormat, Around.IsKey);
    }

    public override void WriteString(string value)
    {
        Separate();
        Text.Quote(value);
    }

    public override void WriteBinary(byte[] value)
    {
        Separate();
        Text.Base64(value);
    }

    protected override void WriteListBegin(TType item, int count)
    {
        // Type and count are the first items of the array, so two numbers look like ["i32",2,5,6].
        Open('[', isObject: false);
        WriteString(NameOf(item));
        WriteI32(count);
    }

    protected override void WriteListEnd() => Close(']');

    protected override void WriteMapBegin(TType key, TType value, int count)
    {
        // The entries go into an object inside the array, as in ["str","i32",1,{"a":5}], which is
        // why WriteMapEnd closes two brackets.
        Open('[', isObject: false);
        WriteString(NameOf(key));
        WriteString(NameOf(value));
        WriteI32(count);
        Open('{', isObject: true);
    }

    protected override void WriteMapEnd()
    {
        Close('}');
        Close(']');
    }

    // --- Reading

    public override void ReadStructBegin() => Enter('{', isObject: true);
    public override void ReadStructEnd() => Exit('}');

    public override TType ReadFieldBegin(out short id)
    {
        id = 0;
        // Checked before a separator is read, because none precedes the closing brace. The brace
        // stays unread for ReadStructEnd.
        if (Peek() == '}') return TType.Stop;
        id = ReadI16();
        Enter('{', isObject: true);
        return TypeOf(ReadString());
    }

    public override void ReadFieldEnd() => Exit('}');
    public override bool ReadBool() => ReadI64() != 0;
    public override sbyte ReadByte() => (sbyte)ReadI64();
    public override short ReadI16() => (short)ReadI64();
    public override int ReadI32() => (int)ReadI64();
    public override long ReadI64() => long.TryParse(ReadNumber(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value)
        ? value : throw Invalid("Bad data encounted in numeric data");

    public override double ReadDouble() => double.TryParse(ReadNumber(), NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
        ? value : throw Invalid("Bad data encounted in numeric data");

    public override string ReadString()
    {
        ReadSeparator();
        return Encoding.UTF8.GetString(ReadQuoted());
    }

    public override byte[] ReadBinary()
    {
        ReadSeparator();
        // Accepts input with or without padding: "QQ" is filled up to "QQ==". A length of 5 would
        // get three signs, which the decoder rejects.
        var text = Encoding.ASCII.GetString(ReadQuoted()).TrimEnd('=');
        try { return Convert.FromBase64String(text.PadRight((text.Length + 3) / 4 * 4, '=')); }
        catch (FormatException error) { throw Invalid("a binary value is not Base64", error); }
    }

    /// <summary>
    /// Binary values are quoted text as well, so this skips both. The inherited version calls
    /// ReadBinary, which rejects text that isn't Base64.
    /// </summary>
    protected override void SkipString() => ReadString();

    protected override int ReadListBegin(out TType item)
    {
        Enter('[', isObject: false);
        item = TypeOf(ReadString());
        return ReadCount();
    }

    protected override void ReadListEnd() => Exit(']');

    protected override int ReadMapBegin(out TType key, out TType value)
    {
        Enter('[', isObject: false);
        key = TypeOf(ReadString());
        value = TypeOf(ReadString());
        var count = ReadCount();
        Enter('{', isObject: true);
        return count;
    }

    protected override void ReadMapEnd()
    {
        Exit('}');
        Exit(']');
    }

    /// <summary>
    /// An item takes at least one byte, which limits the count. The comparison is done in long,
    /// before the cast to int.
    /// </summary>
    private int ReadCount() =>
        ReadI64() is >= 0 and var count && count <= _bytes.Length - _at ? (int)count : throw Invalid("the input claims more items than it has bytes");

    private void Enter(char bracket, bool isObject)
    {
        ReadSeparator();
        Expect(bracket);
        Push(isObject);
    }

    private void Exit(char bracket)
    {
        Expect(bracket);
        Depth--;
    }

    private void ReadSeparator()
    {
        // The next byte must match exactly, so spaces and line breaks between values are errors,
        // as is a comma before a closing bracket.
        if (Depth > 0 && Around.Next() is { } separator) Expect(separator);
    }

    private string ReadNumber()
    {
        ReadSeparator();
        if (Peek() == '"') return Encoding.ASCII.GetString(ReadQuoted());
        var start = _at;
        while (_at < _bytes.Length && (char)_bytes[_at] is >= '0' and <= '9' or '-' or '+' or '.' or 'e' or 'E') _at++;
        return Encoding.ASCII.GetString(_bytes, start, _at - start);
    }

    private byte[] ReadQuoted()
    {
        Expect('"');
        var text = new MemoryStream();
        while (true)
        {
            var c = Next();
            if (c == '"') return text.ToArray();
            if (c != '\\') text.WriteByte((byte)c);
            else text.Write(ReadEscaped());
        }
    }

    private byte[] ReadEscaped()
    {
        var c = Next();
        // Both strings have the same order: n is at index 5 of the first, and the line feed at
        // index 5 of the second.
        if (c != 'u') return "\"\\/bfnrt".IndexOf(c) is >= 0 and var known ? [(byte)"\"\\/\b\f\n\r\t"[known]] : throw Invalid("Expected control char");
        var unit = ReadHex();
        var units = char.IsHighSurrogate(unit) && Next() == '\\' && Next() == 'u' ? [unit, ReadHex()] : new[] { unit };
        return Encoding.UTF8.GetBytes(units);
    }

    private char ReadHex()
    {
        var digits = string.Concat(Next(), Next(), Next(), Next());
        return ushort.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var unit)
            ? (char)unit
            : throw Invalid("Expected hex character");
    }

    private char Peek() => _at < _bytes.Length ? (char)_bytes[_at] : throw Invalid("the input ends too early");

    private char Next()
    {
        var c = Peek();
        _at++;
        return c;
    }

    private void Expect(char expected)
    {
        if (Next() is var found && found != expected) throw Invalid($"Unexpected character:{found}");
    }

    /// <summary>
    /// Find returns a default tuple if nothing matches, so a null name is the sign of an unknown
    /// type.
    /// </summary>
    private static string NameOf(TType type) => Array.Find(TypeNames, entry => entry.Type == type).Name ?? throw Unrecognized();

    private static TType TypeOf(string name) =>
        Array.Find(TypeNames, entry => entry.Name == name) is { Name: not null } found ? found.Type : throw Unrecognized();

    private static TProtocolException Unrecognized() => new(TProtocolException.Kind.NotImplemented, "Unrecognized type");
}
