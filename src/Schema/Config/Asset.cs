namespace QV.Config;

public partial class Asset
{
    private const char Separator = '/';

    public static IEqualityComparer<Asset> IdComparer { get; } =
        EqualityComparer<Asset>.Create((one, other) => one?.AssetId == other?.AssetId, asset => asset.AssetId.GetHashCode());

    public string GetAssetPath() => PathOf(AssetPath, AssetPathSp, IsSetAssetPathSp);

    /// <summary>A path split into its parts counts before the whole one, even when it has no parts.</summary>
    internal static string PathOf(string whole, List<string>? parts, bool isSplit) =>
        isSplit ? string.Join(Separator, parts ?? []) : whole;
}
