using System.Security.Cryptography;
using System.Text;

namespace Vantorial.Engine;

/// <summary>
/// Bundles that are on this machine already, by the address that they came from, and the way to those that are not. What
/// nobody has used for a while goes.
/// </summary>
public sealed class BundleCache
{
    private readonly World _world = World.Current;
    private readonly string _folder = Directory.CreateDirectory(Path.Combine(World.Current.Service<Device>().CacheFolder, "bundles")).FullName;
    private readonly List<string> _open = [];
    private int _swept;

    /// <summary>Bundles stay for so long after their last use.</summary>
    public TimeSpan Lifetime { get; set; } = TimeSpan.FromDays(7);

    public bool Has(string address) => Directory.EnumerateDirectories(_folder, $"{DigestOf(address)}-*").Any();

    /// <summary>The bundle from here if its checksum is the same, else from its address: on the web, or a file.</summary>
    public BundleLoad Load(string address, long checksum) => new(this, _world, address, checksum);

    /// <summary>Throws away all bundles that are not loaded.</summary>
    /// <returns>Whether they are gone.</returns>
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

    /// <summary>It appears as a whole or not at all, and takes the place of other versions.</summary>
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

    /// <summary>The caller holds the lock.</summary>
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
                    // A half-deleted bundle must not look like a whole one.
                    var gone = folder.EndsWith(".gone", StringComparison.Ordinal) ? folder : $"{folder}.gone";
                    if (gone != folder) Directory.Move(folder, gone);
                    Directory.Delete(gone, recursive: true);
                }
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
        }
    }

    /// <summary>Addresses come from outside: they are never part of a path.</summary>
    private static string DigestOf(string address) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(address)).AsSpan(0, 16));

    private string FolderOf(string address, long checksum) => Path.Combine(_folder, $"{DigestOf(address)}-{checksum:x8}");
}
