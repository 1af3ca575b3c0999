namespace QV.Wire;

/// <summary>What the schema says of a record, in the order of its declaration.</summary>
/// <param name="WireName">The name that it writes.</param>
/// <param name="Name">Namespace and class.</param>
public sealed record RecordShape(string WireName, string Name, Func<Record> Make, IReadOnlyList<FieldShape> Fields)
{
    private Dictionary<string, int>? _indexes;

    public int IndexOf(string member)
    {
        _indexes ??= Fields.Index().ToDictionary(field => field.Item.Member, field => field.Index);
        return _indexes.TryGetValue(member, out var index) ? index : -1;
    }
}

/// <param name="Wire">The name in texts that carry names.</param>
/// <param name="Member">The name in C#.</param>
/// <param name="Secret">Never shown in texts and dumps.</param>
/// <param name="Default">As the schema writes it.</param>
public sealed record FieldShape(int Id, string Wire, string Member, string Type, bool Required, bool Secret, string? Default)
{
    public const string Mask = "***";
}

/// <summary>All records and enumerations of the schema.</summary>
public static partial class Records
{
    private static readonly Lazy<RecordShape[]> Found = new(FindRecords);
    private static readonly Lazy<Type[]> FoundEnums = new(FindEnums);

    public static IReadOnlyList<RecordShape> All => Found.Value;
    public static IReadOnlyList<Type> Enums => FoundEnums.Value;

    private static partial RecordShape[] FindRecords();
    private static partial Type[] FindEnums();
}
