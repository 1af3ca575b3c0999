using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Deletes downloaded bundles when the disk runs short of space. They can be downloaded again.</summary>
public sealed class StorageManager : Singleton<StorageManager>
{
    public int GetCacheAvailableMBytes() => (int)Math.Min(World.Service<Device>().FreeSpace >> 20, int.MaxValue);

    public bool IsAvailableCacheInsufficient() =>
        ConfigManager.Data?.StorageSettingsAndroid is { } settings && settings.MinAvailableCacheKiloBytes / 1024 > GetCacheAvailableMBytes();

    public void CleanCacheIfNeeded()
    {
        var before = GetCacheAvailableMBytes();
        World.Log.Info($"Cache Available: {before}mb");
        if (!IsAvailableCacheInsufficient()) return;
        if (World.Service<BundleCache>().Clear()) World.Log.Info($"Cache cleared: available {before}mb -> {GetCacheAvailableMBytes()}mb");
        else World.Log.Warning($"Cache clear failed: available {before}mb");
    }
}
