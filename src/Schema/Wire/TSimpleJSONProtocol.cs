namespace QV.Wire;

/// <summary>
/// Records as JSON for people: keyed by field names, indented, secrets masked, dates on one line. Nothing reads it
/// back; what it reads is the JSON of <see cref="TJSONProtocol"/>.
/// </summary>
public class TSimpleJSONProtocol : TJSONProtocol
{
    private const string Dates = "DateTimeUTC";

    /// <summary>What stands before each number of a date: 2026/1/31  8:05:00  (…).</summary>
    private static readonly string[] DateSeparators = ["", "/", "/", "  ", ":", ":", "  ("];

    private int _dateNumber = -1;

    /// <summary>JSON has texts for keys. A record that is a key becomes one; this is where it began and how deep.</summary>
    private (int Start, int Depth)? _key;

    private bool IsInDate => _dateNumber >= 0;

    private protected override string NumberFormat => "G15";

    /// <summary>Before each member and item: a new line, as far in as it is deep.</summary>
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
