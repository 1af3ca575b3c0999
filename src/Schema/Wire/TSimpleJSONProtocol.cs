namespace QV.Wire;

/// <summary>
/// A JSON format for humans: field names as keys, indented, secrets masked, dates on one line. It can't be parsed back;
/// reading expects the format of <see cref="TJSONProtocol"/>.
/// </summary>
public class TSimpleJSONProtocol : TJSONProtocol
{
    private const string Dates = "DateTimeUTC";

    /// <summary>The separators before each number of a date: 2026/1/31  8:05:00  (…).</summary>
    private static readonly string[] DateSeparators = ["", "/", "/", "  ", ":", ":", "  ("];

    private int _dateNumber = -1;

    /// <summary>The start and depth of a record that is used as a key. JSON keys must be strings, so the record is converted to one.</summary>
    private (int Start, int Depth)? _key;

    private bool IsInDate => _dateNumber >= 0;

    private protected override string NumberFormat => "G15";

    /// <summary>Returns the line break and indentation before each member or item.</summary>
    private protected virtual string Indentation(int depth) => _key is null ? "\n" + new string(' ', depth * 4) : "";

    private protected virtual string Colon => ": ";

    private protected override void Separate()
    {
        if (IsInDate)
        {
            Text.Put(_dateNumber < DateSeparators.Length ? DateSeparators[_dateNumber] : "");
            _dateNumber++;
            return;
        }
        if (Depth == 0) return;
        var separator = Around.Next();
        if (separator == ':') Text.Put(Colon);
        else Text.Put((separator == ',' ? "," : "") + Indentation(Depth));
    }

    private protected override void Close(char bracket)
    {
        Text.Put(Indentation(Depth - 1));
        base.Close(bracket);
    }

    public override void WriteStructBegin(string name)
    {
        if (name == Dates)
        {
            Separate();
            Text.Put('"');
            _dateNumber = 0;
            return;
        }
        var isKey = _key is null && Depth > 0 && Around.IsKeyNext;
        Separate();
        if (isKey)
        {
            Text.Put('"');
            _key = (Text.Written.Length, Depth);
        }
        Begin('{', isObject: true);
    }

    public override void WriteStructEnd()
    {
        if (IsInDate) Text.Put(")\"");
        else base.WriteStructEnd();
        _dateNumber = -1;
        if (_key is not { } key || key.Depth != Depth) return;
        Text.Escape(key.Start);
        Text.Put('"');
        _key = null;
    }

    public override void WriteFieldBegin(string name, TType type, short id)
    {
        if (!IsInDate) WriteString(name);
    }

    public override void WriteFieldEnd() { }

    public override void WriteSecret(string value) => WriteString(FieldShape.Mask);

    protected override void WriteListBegin(TType item, int count) => Open('[', isObject: false);

    protected override void WriteMapBegin(TType key, TType value, int count)
    {
        Open('[', isObject: false);
        Open('{', isObject: true);
    }
}
