using System.Security.Cryptography;
using System.Text;

namespace Vantorial.Engine;

/// <summary>Loads bundles, and caches them on disk by their address. Unused ones are deleted after a while.</summary>
public sealed class BundleCache
{
    private readonly World _world = World.Current;
    private readonly string _folder = Directory.CreateDirectory(Path.Combine(World.Current.Service<Device>().CacheFolder, "bundles")).FullName;
    private readonly List<string> _open = [];
    private int _swept;

    /// <summary>How long a bundle is kept after its last use.</summary>
    public TimeSpan Lifetime { get; set; } = TimeSpan.FromDays(7);

    public bool Has(string address) => Directory.EnumerateDirectories(_folder, $"{DigestOf(address)}-*").Any();

    /// <summary>Loads the bundle from the cache if the checksum matches, otherwise from its address: a URL or a file path.</summary>
    public BundleLoad Load(string address, long checksum) => new(this, _world, address, checksum);

    /// <summary>Deletes all bundles that are not in use.</summary>
    /// <returns>Whether all were deleted.</returns>
    public bool Clear() => Remove(static _ => true);

    internal AssetBundle? Find(string address, long checksum)
    {
        if (Interlocked.Exchange(ref _swept, 1) == 0) Remove(folder => DateTime.UtcNow - Directory.GetLastWriteTimeUtc(folder) > Lifetime);
        var folder = FolderOf(address, checksum);
        lock (_open)
        {
            if (!Directory.Exists(folder)) return null;
            Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow);
            return Open(folder);
        }
    }

    /// <summary>Unpacks into a temporary folder first, so that the cache never contains a partial bundle. Replaces other versions.</summary>
    internal AssetBundle Keep(string address, long checksum, byte[] packed)
    {
        var folder = FolderOf(address, checksum);
        var fresh = Path.Combine(_folder, $"{Guid.NewGuid():n}.new");
        lock (_open)
        {
            try
            {
                BundleFile.Unpack(packed, fresh);
                if (!Directory.Exists(folder)) Directory.Move(fresh, folder);
            }
            finally
            {
                if (Directory.Exists(fresh)) Directory.Delete(fresh, recursive: true);
            }
            Remove(other => other != folder && Path.GetFileName(other).StartsWith(DigestOf(address), StringComparison.Ordinal));
            return Open(folder);
        }
    }

    /// <summary>Must be called with the lock held.</summary>
    private AssetBundle Open(string folder)
    {
        _open.Add(folder);
        return new(_world, folder, () =>
        {
            lock (_open) _open.Remove(folder);
        });
    }

    private bool Remove(Func<string, bool> isUnwanted)
    {
        lock (_open)
        {
            try
            {
                foreach (var folder in Directory.EnumerateDirectories(_folder).Except(_open).Where(isUnwanted).ToList())
                {
                    // Rename first, so that a partially deleted bundle is not mistaken for a complete one.
                    var removed = folder.EndsWith(".gone", StringComparison.Ordinal) ? folder : $"{folder}.gone";
                    if (removed != folder) Directory.Move(folder, removed);
                    Directory.Delete(removed, recursive: true);
                }
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
        }
    }

    /// <summary>Addresses are untrusted input, so paths use only their hash.</summary>
    private static string DigestOf(string address) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(address)).AsSpan(0, 16));

    private string FolderOf(string address, long checksum) => Path.Combine(_folder, $"{DigestOf(address)}-{checksum:x8}");
}
