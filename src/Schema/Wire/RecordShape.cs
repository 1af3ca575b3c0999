namespace QV.Wire;

/// <summary>The schema of a record at runtime.</summary>
/// <param name="wireName">The name used on the wire.</param>
/// <param name="name">Namespace and class.</param>
/// <param name="required">The number of required fields.</param>
/// <param name="fields">One line for each field, in the order of declaration. Parsed on first use.</param>
public abstract class RecordShape(string wireName, string name, int required, string fields)
{
    private FieldShape[]? _fields;
    private Dictionary<string, int>? _indexes;

    public string WireName => wireName;
    public string Name => name;
    public int RequiredCount => required;

    /// <summary>The fields in the order of declaration, which can differ from the order of their ids.</summary>
    public IReadOnlyList<FieldShape> Fields => _fields ??= [.. fields.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(FieldShape.Parse)];

    public abstract Record Make();

    /// <summary>Returns the index of a member in <see cref="Fields"/>, or -1.</summary>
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
