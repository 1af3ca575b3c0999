using System.Text;

namespace QV.Wire;

/// <summary>
/// What all generated records share: reading and writing field by field, the is-set flags of optional members, the
/// text form, and access to members by name. Records are compared by identity, unless their schema says otherwise.
/// </summary>
public abstract class Record
{
    /// <summary>Answers of <see cref="ReadField"/> besides the number of a required field.</summary>
    protected const int Taken = -1, Unknown = -2;

    private const int FlagsInOne = 64;

    private ulong _raised;

    public abstract RecordShape Shape { get; }

    protected virtual int RequiredCount => 0;

    /// <summary>Fills this record: what the input lacks keeps its value. Unknown fields are skipped.</summary>
    public void Read(TProtocol protocol)
    {
        Span<ulong> seen = stackalloc ulong[RequiredCount / FlagsInOne + 1];
        seen.Clear();
        protocol.Enter();
        try
        {
            protocol.ReadStructBegin();
            for (;;)
            {
                var type = protocol.ReadFieldBegin(out var id);
                if (type == TType.Stop) break;
                var answer = ReadField(protocol, id, type);
                if (answer == Unknown) protocol.Skip(type);
                else if (answer >= 0) seen[answer / FlagsInOne] |= 1UL << answer;
                protocol.ReadFieldEnd();
            }
            protocol.ReadStructEnd();
        }
        finally { protocol.Leave(); }
        for (var i = 0; i < RequiredCount; i++)
            if ((seen[i / FlagsInOne] & 1UL << i) == 0) throw Missing(Shape.Fields.Where(field => field.Required).ElementAt(i).Member);
    }

    public void Write(TProtocol protocol)
    {
        protocol.Enter();
        try
        {
            protocol.WriteStructBegin(Shape.WireName);
            WriteFields(protocol);
            protocol.WriteFieldStop();
            protocol.WriteStructEnd();
        }
        finally { protocol.Leave(); }
    }

    /// <summary>By member name, as template scripts and texts reach configuration and profile.</summary>
    public object? this[string member]
    {
        get => GetMember(Index(member));
        set => SetMember(Index(member), value);
    }

    public bool TryGet(string member, out object? value)
    {
        var index = Shape.IndexOf(member);
        value = index < 0 ? null : GetMember(index);
        return index >= 0;
    }

    /// <summary>Whether writing would emit the member.</summary>
    public bool IsSet(string member) => IsPresent(Index(member));

    /// <summary>For people and logs; nothing reads it back.</summary>
    public override string ToString()
    {
        var text = new StringBuilder(Shape.WireName).Append('(');
        // The text of records whose first field is required begins with a separator; logs are compared as they are.
        var first = Shape.Fields is not [{ Required: true }, ..];
        for (var i = 0; i < Shape.Fields.Count; i++)
        {
            var field = Shape.Fields[i];
            if (!field.Required && !IsPresent(i)) continue;
            if (!first) text.Append(", ");
            first = false;
            text.Append(field.Member).Append(": ").Append(Describe(field, GetMember(i)));
        }
        return text.Append(')').ToString();
    }

    protected virtual int ReadField(TProtocol protocol, int id, TType type) => Unknown;

    protected virtual void WriteFields(TProtocol protocol) { }

    protected virtual object? GetMember(int index) => null;

    protected virtual void SetMember(int index, object? value) { }

    /// <summary>The flag of a member, or -1 for required ones.</summary>
    protected virtual int FlagOf(int index) => -1;

    protected virtual void Raise(int flag) => _raised |= 1UL << flag;

    protected virtual bool IsRaised(int flag) => (_raised & 1UL << flag) != 0;

    protected static TProtocolException Missing(string member) =>
        new(TProtocolException.Kind.InvalidData, $"required field {member} not set");

    private bool IsPresent(int index)
    {
        var flag = FlagOf(index);
        return (flag < 0 || IsRaised(flag)) && GetMember(index) is not null;
    }

    private int Index(string member) => Shape.IndexOf(member) is >= 0 and var index
        ? index
        : throw new KeyNotFoundException($"{Shape.Name} has no member {member}");

    private static string? Describe(FieldShape field, object? value) => value switch
    {
        _ when field.Secret => FieldShape.Mask,
        null => field.Type is "string" ? "" : "<null>",
        string or Record => value.ToString(),
        System.Collections.IEnumerable => field.Type,
        IFormattable number => number.ToString(null, System.Globalization.CultureInfo.InvariantCulture),
        _ => value.ToString(),
    };
}

/// <summary>A record with more optional members than one number has bits.</summary>
public abstract class WideRecord : Record
{
    private UInt128 _raised;

    protected override void Raise(int flag) => _raised |= UInt128.One << flag;

    protected override bool IsRaised(int flag) => (_raised & UInt128.One << flag) != 0;
}
