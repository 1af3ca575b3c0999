using World = Vantorial.Engine.World;

namespace QV;

public partial class BundleManager
{
    /// <summary>The maximum number of lines in a log message.</summary>
    private const int LinesPerMessage = 10;

    /// <summary>Logs all bundles and assets that are loaded or requested, with their reference counts.</summary>
    public void PrintStateOfManager()
    {
        string[] lines =
        [
            "Bundles:", .. _bundles.Values.Select(Describe).Order(StringComparer.Ordinal),
            "Assets:", .. _assets.Values.Select(Describe).Order(StringComparer.Ordinal),
        ];
        foreach (var part in lines.Chunk(LinesPerMessage)) World.Current.Log.Info(string.Join('\n', part));
    }

    private string Describe(BundleRequest bundle)
    {
        var state = _pending.Contains(bundle) ? 'P' : bundle.IsExecuting ? 'L' : 'D';
        return $" ({state}|{bundle.References}) {bundle.IdentifierKey}";
    }

    private string Describe(AssetRequestBase asset)
    {
        var isCached = CacheFor(asset.AssetType).Contains(asset);
        var state = asset.Done ? 'D' : asset.BundleRequest is { Done: false } ? 'W' : 'L';
        var cache = ConfigManager.Data?.AssetTypesToCache?.GetValueOrDefault(asset.AssetType)?.AssetCacheId ?? "other";
        var (_, _, type) = asset.Key;
        // The cache holds a reference too.
        return $"{cache} ({state} {(isCached ? 'C' : 'N')} {asset.References - (isCached ? 1 : 0)}) | {asset.BundleRequest?.IdentifierKey ?? "content"} | "
            + $"{asset.AssetPath} ({type})";
    }
}
