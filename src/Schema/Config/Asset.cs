namespace QV.Config;

public partial class Asset
{
    private const char Separator = '/';

    public string GetAssetPath() => PathOf(AssetPath, AssetPathSp, IsSetAssetPathSp);

    /// <summary>Returns the path of an asset. If it is stored in parts, these are used instead of the whole path, even if there are none.</summary>
    internal static string PathOf(string whole, List<string>? parts, bool isSplit) =>
        isSplit ? string.Join(Separator, parts ?? []) : whole;
}
