using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace QV.Wire;

/// <summary>
/// What all generated records share: reading and writing field by field, the is-set flags of optional members, the
/// text form, and access to members by name. Records are compared by identity, unless their schema says otherwise.
/// </summary>
public abstract class Record
{
    /// <summary>Answers of <see cref="ReadField"/> besides the numbers of required fields.</summary>
    protected const int Taken = -1, Unknown = -2;

    private const int FlagsInOne = 64;

    public abstract RecordShape Shape { get; }

    /// <summary>Fills this record: what the input lacks keeps its value. Unknown fields are skipped.</summary>
    [MethodImpl(TProtocol.AtOnce)]
    public void Read(TProtocol protocol)
    {
        var seen = new Seen();
        protocol.Enter();
        try
        {
            protocol.ReadStructBegin();
            for (;;)
            {
                var type = protocol.ReadFieldBegin(out var id);
                if (type == TType.Stop) break;
                var answer = ReadField(protocol, id, type);
                if (answer >= 0) seen[answer / FlagsInOne] |= 1UL << answer;
                else if (answer == Unknown) protocol.Skip(type);
                protocol.ReadFieldEnd();
            }
            protocol.ReadStructEnd();
        }
        finally { protocol.Leave(); }

        var missing = Shape.RequiredCount;
        foreach (var flags in seen) missing -= BitOperations.PopCount(flags);
        if (missing == 0) return;
        foreach (var (number, field) in Shape.Fields.Where(field => field.Required).Index())
        {
            if ((seen[number / FlagsInOne] & 1UL << number) != 0) continue;
            if (!protocol.FillsMissingFields) throw Missing(field.Member);
            FillMissing(field.Member);
        }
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

    /// <summary>Reads a value into its member.</summary>
    /// <returns>Required fields answer with their number among the required ones.</returns>
    protected virtual int ReadField(TProtocol protocol, int id, TType type) => Unknown;

    /// <summary>In the order of their ids.</summary>
    protected virtual void WriteFields(TProtocol protocol) { }

    protected virtual object? GetMember(int index) => null;

    protected virtual void SetMember(int index, object? value) { }

    /// <summary>The is-set flag of an optional member. Others have none; they count as set.</summary>
    protected virtual bool IsRaised(int index) => true;

    protected static TProtocolException Missing(string member) =>
        new(TProtocolException.Kind.InvalidData, $"required field {member} not set");

    /// <summary>Gives a required member an empty value, unless the schema has a default for it.</summary>
    private void FillMissing(string member)
    {
        if (this[member] is not null) return;
        var type = GetType().GetProperty(member)!.PropertyType;
        object value = type == typeof(string) ? "" : type == typeof(byte[]) ? Array.Empty<byte>() : Activator.CreateInstance(type)!;
        if (value is Record record)
            foreach (var field in record.Shape.Fields)
                if (field.Required) record.FillMissing(field.Member);
        this[member] = value;
    }

    private bool IsPresent(int index) => IsRaised(index) && GetMember(index) is not null;

    private int Index(string member) => Shape.IndexOf(member) is >= 0 and var index
        ? index
        : throw new KeyNotFoundException($"{Shape.Name} has no member {member}");

    private static string? Describe(FieldShape field, object? value) => value switch
    {
        _ when field.Secret => FieldShape.Mask,
        null => field.Type is "string" ? "" : "<null>",
        string or Record => value.ToString(),
        IEnumerable => field.Type,
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString(),
    };

    /// <summary>A bit for each required field; no record has more.</summary>
    [InlineArray(3)]
    private struct Seen
    {
        private ulong _flags;
    }
}
