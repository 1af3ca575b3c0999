using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Downloads the bundles of later screens one after another, while the player allows it and nothing more important is
/// loading. A screen that needs a bundle now takes over its download.
/// </summary>
public sealed class BundlePreemptiveDownloader : Singleton<BundlePreemptiveDownloader>
{
    private const double StallSeconds = 6;
    private const float RetrySeconds = 1;

    private Routine? _downloadRoutine;
    private BundleLoad? _webRequest;
    private PlatformBundle? _claimedBundle;

    private static Data Data => ConfigManager.Data;

    /// <summary>Restarts with the bundles of the new configuration.</summary>
    public void ConfigChanged()
    {
        _downloadRoutine?.Stop();
        _downloadRoutine = null;
        if (_webRequest is not null) World.Log.Info($"PreemptiveDownloader: canceling due to new config: {_webRequest.Address}");
        DropDownload();
        // Configurations built in memory have no address to load bundles from.
        if (Data.Bundles is { Count: > 0 } && ConfigManager.Path is { Length: > 0 }) _downloadRoutine = StartRoutine(Download());
    }

    /// <returns>The download of that bundle, now owned by the caller, or null if there is none.</returns>
    public BundleLoad? TakeOverDownload(PlatformBundle platformBundle)
    {
        if (platformBundle != _claimedBundle) return null;
        var taken = _webRequest;
        (_webRequest, _claimedBundle) = (null, null);
        return taken;
    }

    protected override void OnDestroyed() => DropDownload();

    private IEnumerator Download()
    {
        World.Log.Info("PreemptiveDownloader: starting");
        var bundles = Data.Bundles.Values.Where(static bundle => bundle.Priority > 0).OrderBy(bundle => bundle.Priority);
        foreach (var bundle in bundles.SelectMany(bundle => BundleAndDependencies(bundle, [])).Distinct().ToList())
        {
            var platformBundle = GetPlatformBundle(bundle);
            var address = BundleManager.AddressOf(platformBundle);
            while (true)
            {
                while (!MayDownload() || BundleManager.Instance.IsLoading(platformBundle)) yield return Wait.Real(RetrySeconds);
                if (World.Service<BundleCache>().Has(address)) break;
                yield return Fetch(platformBundle, address);
                if (!World.Service<BundleCache>().Has(address)) yield return Wait.Real(RetrySeconds);
            }
        }
        World.Log.Info("PreemptiveDownloader: done");
    }

    private static PlatformBundle GetPlatformBundle(Bundle bundle) => Data.AndroidBundles![bundle.BundleId];

    /// <summary>Returns dependencies before the bundles that need them.</summary>
    private static IEnumerable<Bundle> BundleAndDependencies(Bundle bundle, HashSet<Bundle> seen)
    {
        seen.Add(bundle);
        foreach (var id in GetPlatformBundle(bundle).Dependencies)
            if (Data.Bundles[id] is var needed && !seen.Contains(needed))
                foreach (var dependency in BundleAndDependencies(needed, seen)) yield return dependency;
        yield return bundle;
    }

    private static bool MayDownload() =>
        ProfileManager.Player is not null && BundleManager.Instance is { AutomaticDownload: true, IsInitialDialogDone: true }
        && !SceneManager.Instance.DisableAssetDownloading && !StorageManager.Instance.IsAvailableCacheInsufficient()
        && !NetworkStatusManager.Instance.HasPendingErrors;

    /// <summary>Only fills the disk cache.</summary>
    private IEnumerator Fetch(PlatformBundle platformBundle, string address)
    {
        (_claimedBundle, _webRequest) = (platformBundle, World.Service<BundleCache>().Load(address, platformBundle.Crc));
        World.Log.Info(Util.Format("PreemptiveDownloader: downloading: {0} ({1:N0}kb)", address, platformBundle.Size / 1024));
        var isLate = false;
        for (var (progress, deadline) = (-1.0, 0.0); _webRequest is { Done: false } load && !isLate;)
        {
            if (load.Progress != progress) (progress, deadline) = (load.Progress, Clock.RealTime + StallSeconds);
            else isLate = Clock.RealTime > deadline;
            yield return null;
        }
        if (_webRequest is null) World.Log.Info($"PreemptiveDownloader: BundleManager took over download: {address}");
        else if (isLate) World.Log.Error($"PreemptiveDownloader: timed out: {address}");
        else if (_webRequest.Error is { } error) World.Log.Error($"PreemptiveDownloader: download failed w/ error \"{error}\": {address}");
        else World.Log.Info($"PreemptiveDownloader: success: {address}");
        DropDownload();
    }

    private void DropDownload()
    {
        _webRequest?.Bundle?.Unload();
        _webRequest?.Dispose();
        (_webRequest, _claimedBundle) = (null, null);
    }
}
