/*
 * Gives access to the schema's records and enums, searching for them on first use and keeping the
 * result for later calls.
 */
namespace QV.Wire;

/// <summary>All records and enums of the schema.</summary>
public static partial class Records
{
    private static readonly Lazy<RecordShape[]> Found = new(FindRecords);
    private static readonly Lazy<Type[]> FoundEnums = new(FindEnums);
    /// <summary>
    /// Names must be unique, since ToDictionary throws on a duplicate. Find returns null for an
    /// unknown name.
    /// </summary>
    private static readonly Lazy<Dictionary<string, RecordShape>> ByName = new(() => All.ToDictionary(shape => shape.Name));

    public static IReadOnlyList<RecordShape> All => Found.Value;
    public static IReadOnlyList<Type> Enums => FoundEnums.Value;

    /// <param name="name">Namespace and class.</param>
    public static RecordShape? Find(string name) => ByName.Value.GetValueOrDefault(name);

    private static partial RecordShape[] FindRecords();
    private static partial Type[] FindEnums();
}
