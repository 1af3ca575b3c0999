using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace QV.Wire;

/// <summary>
/// Base class of all generated records. Provides reading, writing, flags for optional members, text output, and access
/// to members by name. Records are compared by reference, unless the schema defines otherwise.
/// </summary>
public abstract class Record
{
    /// <summary>The results of <see cref="ReadField"/> for optional and for unknown fields.</summary>
    protected const int Taken = -1, Unknown = -2;

    private const int FlagsInOne = 64;

    public abstract RecordShape Shape { get; }

    /// <summary>Reads into this record. Members that are missing in the input keep their value; unknown fields are skipped.</summary>
    [MethodImpl(TProtocol.HotPath)]
    public void Read(TProtocol protocol)
    {
        var seen = new Seen();
        protocol.Enter();
        try
        {
            protocol.ReadStructBegin();
            while (true)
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

    /// <summary>Accesses a member by name, for scripts and text templates.</summary>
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

    /// <summary>Whether the member would be written.</summary>
    public bool IsSet(string member) => IsPresent(Index(member));

    /// <summary>Returns a text for logs, which can't be parsed back.</summary>
    public override string ToString()
    {
        var text = new StringBuilder(Shape.WireName).Append('(');
        // If the first field is required, the text starts with a separator. Keep this, since logs are compared
        // literally.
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
    /// <returns>The index among the required fields, or one of the constants above.</returns>
    protected virtual int ReadField(TProtocol protocol, int id, TType type) => Unknown;

    /// <summary>Writes the fields in the order of their ids.</summary>
    protected virtual void WriteFields(TProtocol protocol) { }

    protected virtual object? GetMember(int index) => null;

    protected virtual void SetMember(int index, object? value) { }

    /// <summary>Whether an optional member is set. Always true for required ones.</summary>
    protected virtual bool IsRaised(int index) => true;

    protected static TProtocolException Missing(string member) =>
        new(TProtocolException.Kind.InvalidData, $"required field {member} not set");

    /// <summary>Sets a required member to an empty value, unless the schema has a default.</summary>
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
        null => field.Kind == TType.Struct ? "<null>" : "",
        string or Record => value.ToString(),
        IEnumerable => field.Type,
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString(),
    };

    /// <summary>One flag for each required field. No record has more than this.</summary>
    [InlineArray(3)]
    private struct Seen
    {
        private ulong _flags;
    }
}
