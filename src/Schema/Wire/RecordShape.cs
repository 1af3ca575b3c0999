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
