using System.Security.Cryptography;
using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>
/// The bundles that don't ship with the game. Each folder in downloads/ is one, with the same paths as in content/.
/// Each file that a screen can load is registered as an asset by its path.
/// </summary>
public sealed class Downloads : Chapter
{
    /// <summary>The order of background downloads. Bundles that are not listed come last.</summary>
    private static readonly string[] Order = ["interval", "winter_square", "winter_guest", "posters"];

    /// <summary>Bundles that depend on others.</summary>
    private static readonly Dictionary<string, List<string>> Needs = new() { ["winter_guest"] = ["winter_square"] };

    /// <summary>The packed bundles by name.</summary>
    public static IReadOnlyDictionary<string, byte[]> Packed => All.Value;

    private static readonly Lazy<Dictionary<string, byte[]>> All = new(() =>
        Directory.EnumerateDirectories(Folder).Order(StringComparer.Ordinal).ToDictionary(folder => Path.GetFileName(folder), Pack));

    private static string Folder
    {
        get
        {
            using var assets = new Assets();
            return Path.Combine(assets.Folder, "..", "downloads");
        }
    }

    /// <summary>Opens the unpacked folders of the bundles.</summary>
    public static Dictionary<string, Assets> Open(Assets shipped) =>
        Packed.Keys.ToDictionary(id => id, id => new Assets(Path.GetFullPath(Path.Combine(Folder, id)), shipped));

    public override void Write()
    {
        // The bundles lie beside the configuration file.
        Data.BundlePaths = new("", "./");
        Data.AndroidBundles = [];
        foreach (var (id, packed) in Packed.OrderBy(bundle => Array.IndexOf(Order, bundle.Key) is var place and >= 0 ? place : Order.Length))
        {
            Data.Bundles[id] = new() { BundleId = id, Priority = Data.Bundles.Count + 1 };
            Data.AndroidBundles[id] = new(id, $"{id}-{Convert.ToHexStringLower(SHA256.HashData(packed))[..12]}.bin", BundleFile.Checksum(packed),
                Needs.GetValueOrDefault(id, []), packed.Length);
            foreach (var (path, type) in AssetsIn(id))
            {
                Data.Assets[path] = Members.Complete(new Asset { AssetId = path, AssetPath = path, BundleId = id, AssetType = type });
                if (type == AssetType.Music) AddMusic(path, id);
            }
        }
        Data.AndroidDownloadSettings = new()
        {
            InitialTitle = Text("The theatre is growing"),
            InitialBody = Text("New scenery comes by post while you play. This parcel has {0}; everything together has {1}."),
            InitialButton = Text("GOOD"),
            InitialAutomaticDisplay = Text("Always bring it at once"),
            OngoingTitle = Text("A parcel of scenery"),
            OngoingBody = Text("This place is not here yet. It takes {0} to bring it."),
            OngoingButton = Text("BRING IT"),
            OngoingAutomaticDisplay = Text("Don't ask again"),
            SettingsAutomaticDisplay = Text("Download new scenes automatically"),
            // The dialog shows with the first download. Its "don't ask again" box is ticked, so most players see it once.
            ShowInitialDialog = true,
            AutomaticDefault = true,
            ShowOngoingDialog = true,
            OngoingThresholdBytes = 10_000,
            PlayerRankThreshold = 10,
            TotalDownloadBytes = Packed.Values.Sum(packed => packed.Length),
        };
    }

    private void AddMusic(string path, string bundle)
    {
        var track = Path.GetFileName(path);
        Data.MusicAssets[track] = Members.Complete(new MusicAsset { MusicAssetId = track, AssetPath = path, BundleId = bundle });
    }

    private static IEnumerable<(string Path, AssetType Type)> AssetsIn(string bundle)
    {
        var folder = Path.Combine(Folder, bundle);
        var files = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal);
        return files.Select(file => AssetOfFile(Path.GetRelativePath(folder, file).Replace('\\', '/'))).OfType<(string, AssetType)>();
    }

    /// <returns>Null for files that only other files use: clips, effects, and parts of figures and pages.</returns>
    private static (string Path, AssetType Type)? AssetOfFile(string file)
    {
        var path = Path.ChangeExtension(file, null);
        var folder = Path.GetDirectoryName(file)!.Replace('\\', '/');
        return (file.Split('/'), Path.GetExtension(file)) switch
        {
            (["figures", .., "figure.json"], _) => (folder, AssetType.HeroAnimated),
            (["figures", .., "portrait.svg"], _) => (path, AssetType.HeroPortrait),
            (["stages", .., "stage.json"], _) => (folder, AssetType.Environment),
            (["stages", ..], ".svg") => (path, AssetType.Environment),
            (["pages", .., "index.html"], _) => (folder, AssetType.HTMLArchive),
            (["pictures", ..], ".svg" or ".png") => (path, AssetType.Image),
            (["sounds", "music", ..], _) => (path, AssetType.Music),
            (["sounds", ..], _) => (path, AssetType.Sound),
            (["templates", "ambient", ..], _) => (path, AssetType.HeroAmbientFX),
            (["templates", ..], _) => (path, AssetType.Prefab),
            _ => null,
        };
    }

    private static byte[] Pack(string folder) =>
        BundleFile.Pack(folder, Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file)));
}
