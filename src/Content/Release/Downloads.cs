using System.Collections.Concurrent;
using System.Security.Cryptography;
using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>
/// What does not ship with the game: each folder in downloads/ is a bundle, with its files where they would be in content/.
/// </summary>
public sealed class Downloads : Chapter
{
    /// <summary>The bundles' files, by the bundles' names.</summary>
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

    public override void Write()
    {
        // Beside the configuration's own file.
        Data.BundlePaths = new("", "./");
        Data.AndroidBundles = [];
        foreach (var (id, packed) in Packed)
        {
            Data.Bundles[id] = new() { BundleId = id, Priority = Data.Bundles.Count + 1 };
            Data.AndroidBundles[id] = new(id, $"{id}-{Convert.ToHexStringLower(SHA256.HashData(packed))[..12]}.bin", BundleFile.Checksum(packed), [], packed.Length);
            foreach (var path in PathsIn(id)) Data.Assets[path] = Members.Complete(new Asset { AssetId = path, AssetPath = path, BundleId = id, AssetType = AssetType.Environment });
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
            // One question in all for most players: it comes with the first parcel, and its box is ticked.
            ShowInitialDialog = true,
            AutomaticDefault = true,
            ShowOngoingDialog = true,
            OngoingThresholdBytes = 10_000,
            PlayerRankThreshold = 10,
            TotalDownloadBytes = Packed.Values.Sum(packed => packed.Length),
        };
    }

    /// <summary>All that can be asked for: the stages, and each sheet of theirs.</summary>
    private static IEnumerable<string> PathsIn(string bundle) =>
        from stage in Directory.EnumerateDirectories(Path.Combine(Folder, bundle, "stages"))
        let path = $"stages/{Path.GetFileName(stage)}"
        from sheet in Directory.EnumerateFiles(stage, "*.svg").Order(StringComparer.Ordinal).Select(file => $"{path}/{Path.GetFileNameWithoutExtension(file)}").Prepend(path)
        select sheet;

    private static byte[] Pack(string folder) =>
        BundleFile.Pack(folder, Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file)));
}
