using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>A reference-counted request for one version of a bundle.</summary>
public sealed class BundleRequest(PlatformBundle platformBundle, List<BundleRequest> dependencies, Action<BundleRequest> forgotten) : IWait
{
    /// <summary>Seconds without progress after which a download has failed.</summary>
    private const double StallSeconds = 6;

    private AssetBundle? _bundle;
    private bool _destroyed;

    /// <summary>Caches <see cref="Done"/>, since the number of paths to a shared dependency can double with each level.</summary>
    private bool _done;

    public PlatformBundle PlatformBundle => platformBundle;
    public string IdentifierKey { get; } = MakeIdentifierKey(platformBundle);
    public bool IsExecuting { get; private set; }

    /// <summary>The number of callers and dependent bundles that need it.</summary>
    public int References { get; private set; }

    /// <summary>Whether the bundle is downloaded rather than read from the disk cache.</summary>
    public bool IsDownloading { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public double Progress { get; private set; }

    /// <summary>Whether the bundle and all its dependencies are loaded.</summary>
    public bool Done => _done = _done || (_bundle is not null && dependencies.TrueForAll(static needed => needed.Done));

    public AssetBundle? LoadedBundle => Done ? _bundle : null;

    bool IWait.KeepWaiting => !Done;

    public static string MakeIdentifierKey(PlatformBundle bundle) =>
        string.IsNullOrEmpty(bundle.IdentifierKey) ? $"{bundle.BundleId} ({bundle.Crc})" : bundle.IdentifierKey;

    public void Retain() => References++;

    public void Release()
    {
        if (--References > 0 || IsExecuting) return;
        Destroy();
    }

    internal void Start(Action ended)
    {
        IsExecuting = true;
        BundleRoutines.Instance.StartRoutine(Execute(ended));
    }

    private IEnumerator Execute(Action ended)
    {
        var (address, cache) = (BundleManager.AddressOf(platformBundle), World.Current.Service<BundleCache>());
        for (var (attempts, delay) = (1, 1.0); _bundle is null; attempts++)
        {
            IsDownloading = !cache.Has(address);
            if (IsDownloading) World.Current.Log.Info(Util.Format("Downloading bundle {0} ({1:N0}kb)", IdentifierKey, platformBundle.Size / 1024));
            using var load = BundlePreemptiveDownloader.Instance.TakeOverDownload(platformBundle) ?? cache.Load(address, platformBundle.Crc);
            var stalled = false;
            for (var (progress, deadline) = (-1.0, 0.0); !load.Done && !stalled;)
            {
                var now = World.Current.Clock.RealTime;
                if (load.Progress != progress) (progress, deadline) = (load.Progress, now + StallSeconds);
                else stalled = IsDownloading && now > deadline;
                Progress = load.Progress;
                yield return null;
            }
            _bundle = load.Bundle;
            if (_bundle is not null) break;

            World.Current.Log.Error(
                $"Error ({attempts}) downloading asset bundle {IdentifierKey}: '{(stalled ? "TimeoutError" : load.Error)}' from '{address}'");
            // Doesn't ask the player to retry if the bundle is no longer needed.
            if (References <= 0) break;
            if (!stalled) delay *= 2;
            if (attempts % ThriftServer.RequestAttempts != 0) yield return Wait.Real(delay);
            else
            {
                // From here on, the player decides about retries.
                var ticket = NetworkStatusManager.Instance.RequestRetryTicket(attempts);
                while (!ticket.CanRetry) yield return null;
                delay = 1;
            }
        }
        if (_bundle is not null) NetworkStatusManager.Instance.DownloadDidComplete();
        IsExecuting = IsDownloading = false;
        if (References <= 0) Destroy();
        ended();
    }

    private void Destroy()
    {
        if (_destroyed) return;
        _destroyed = true;
        foreach (var needed in dependencies) needed.Release();
        _bundle?.Unload();
        forgotten(this);
    }
}
