namespace QV.Wire;

/// <summary>What the schema says of a record.</summary>
/// <param name="wireName">The name that it writes.</param>
/// <param name="name">Namespace and class.</param>
/// <param name="required">How many fields are required.</param>
/// <param name="fields">A line for each field, in the order of its declaration; read when somebody asks for the first time.</param>
public abstract class RecordShape(string wireName, string name, int required, string fields)
{
    private FieldShape[]? _fields;
    private Dictionary<string, int>? _indexes;

    public string WireName => wireName;
    public string Name => name;
    public int RequiredCount => required;

    /// <summary>In the order of their declaration, which is not always that of their ids.</summary>
    public IReadOnlyList<FieldShape> Fields => _fields ??= [.. fields.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(FieldShape.Parse)];

    public abstract Record Make();

    /// <summary>The place of a member among the fields, or -1.</summary>
    public int IndexOf(string member)
    {
        _indexes ??= Fields.Index().ToDictionary(field => field.Item.Member, field => field.Index);
        return _indexes.TryGetValue(member, out var index) ? index : -1;
    }
}

public sealed class RecordShape<T>(string wireName, string name, int required, string fields, Func<T> make) : RecordShape(wireName, name, required, fields)
    where T : Record
{
    private Kind<T>? _kind;

    public Kind<T> Kind => _kind ??= new(TType.Struct, protocol => protocol.ReadRecord(make()), static (protocol, record) => record.Write(protocol));

    public override Record Make() => make();
}

/// <param name="Wire">The name in texts that carry names.</param>
/// <param name="Member">The name in C#.</param>
/// <param name="Kind">How it travels; enumerations are numbers.</param>
/// <param name="Type">As the schema writes it, with the full names of records and enumerations.</param>
/// <param name="Secret">Never shown in texts and dumps.</param>
/// <param name="Default">As the schema writes it.</param>
public sealed record FieldShape(int Id, string Wire, string Member, TType Kind, string Type, bool Required, bool Secret, string? Default)
{
    public const string Mask = "***";

    /// <summary>"7 required String string userName UserName", with "secret" and "= DEFAULT" behind it where they apply.</summary>
    internal static FieldShape Parse(string line)
    {
        var (words, value) = line.Split(" = ", 2) is [var before, var after] ? (before.Split(' '), after) : (line.Split(' '), null);
        return new(int.Parse(words[0]), words[4], words[5], Enum.Parse<TType>(words[2]), words[3], words[1] == "required", words.Length > 6, value);
    }
}
