using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Caches rendered pictures on disk between runs, by a hash of their source. They are stored unpacked and mapped into memory, so that the
/// system can drop their pixels when it needs the memory. If an entry can't be read or written, the picture is rendered again.
/// </summary>
/// <param name="folder">The cache folder, or null to disable the cache.</param>
/// <param name="limit">Bytes that are kept from earlier runs. Each size of the window needs up to 1 GB.</param>
/// <param name="reserve">Bytes that stay free on the disk, since the player's progress needs them more.</param>
public sealed class PictureCache(string? folder, long limit = 2L << 30, long reserve = 256L << 20)
{
    /// <summary>Part of the hash. Increase it when the rendering or the format of the files changes.</summary>
    private const int Version = 3;

    private static readonly TimeSpan Unused = TimeSpan.FromDays(30);

    /// <summary>How exactly the cache knows when a picture was last used.</summary>
    private static readonly TimeSpan Precision = TimeSpan.FromDays(1);

    private readonly Lock _sweeping = new();
    private bool _isSwept;

    /// <summary>Uses the folder of the current user.</summary>
    public PictureCache() : this(FindFolder()) { }

    /// <summary>Returns the prefix for the file names of a picture.</summary>
    /// <param name="drawing">The texts that it depends on. Some are large, so they are neither joined nor copied.</param>
    internal static string KeyOf(params ReadOnlySpan<string> drawing)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Span<byte> bytes = stackalloc byte[4096];
        Append($"{Version}\n", bytes);
        foreach (var text in drawing) Append(text, bytes);
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));

        void Append(string text, Span<byte> bytes)
        {
            var encoder = Encoding.UTF8.GetEncoder();
            for (var rest = text.AsSpan(); !rest.IsEmpty;)
            {
                encoder.Convert(rest, bytes, flush: true, out var read, out var written, out _);
                hash.AppendData(bytes[..written]);
                rest = rest[read..];
            }
        }
    }

    internal SKImage Get(string key, SKImageInfo size, Func<SKImage> paint)
    {
        if (folder is null) return paint();
        if (TryGet(key, size) is { } cached) return cached;
        var painted = paint();
        using (var pixels = painted.PeekPixels()) TryWrite(FileOf(key, size), pixels.GetPixelSpan());
        if (TryGet(key, size) is not { } written) return painted;
        painted.Dispose();
        return written;
    }

    /// <returns>Null if the picture is not in the cache.</returns>
    internal SKImage? TryGet(string key, SKImageInfo size) => folder is null ? null : TryMap(FileOf(key, size), size.BytesSize)?.ToImage(size);

    private string FileOf(string key, SKImageInfo size) => Path.Combine(folder!, $"{key}-{size.Width}x{size.Height}");

    /// <summary>Caches numbers that were calculated from a picture.</summary>
    internal float[] GetNumbers(string key, int count, Func<float[]> measure)
    {
        if (folder is null) return measure();
        var file = Path.Combine(folder, $"{key}-{count}");
        using (var cached = TryMap(file, count * sizeof(float)))
            if (cached is not null) return MemoryMarshal.Cast<byte, float>(cached.Bytes).ToArray();
        var measured = measure();
        TryWrite(file, MemoryMarshal.AsBytes<float>(measured));
        return measured;
    }

    private MappedFile? TryMap(string file, int length)
    {
        try
        {
            MakeRoom();
            if (!File.Exists(file)) return null;
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Precision) File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return MappedFile.TryOpen(file, length);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return null; }
    }

    /// <summary>Write to a temporary file first, since other processes may read the same file.</summary>
    private void TryWrite(string file, ReadOnlySpan<byte> bytes)
    {
        try
        {
            Directory.CreateDirectory(folder!);
            if (FreeSpace < reserve + bytes.Length) return;
            var half = $"{file}.{Guid.NewGuid():n}";
            MappedFile.Write(half, bytes);
            File.Move(half, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>Counts as unlimited if it is unknown, as for folders on a network.</summary>
    private long FreeSpace
    {
        get
        {
            try { return new DriveInfo(folder!).AvailableFreeSpace; }
            catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException) { return long.MaxValue / 2; }
        }
    }

    /// <summary>
    /// Makes room for the player's progress. Only the first call does so, before any picture is in use: deleted files take up room while they are
    /// mapped, and Windows doesn't delete them then.
    /// </summary>
    public void MakeRoom()
    {
        lock (_sweeping)
        {
            if (_isSwept) return;
            _isSwept = true;
            try { Sweep(); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
        }
    }

    /// <summary>Deletes what was not used for a long time, and what exceeds the limit or the room on the disk.</summary>
    private void Sweep()
    {
        if (!Directory.Exists(folder)) return;
        var files = new DirectoryInfo(folder).GetFiles();
        var room = Math.Min(limit, FreeSpace - reserve + files.Sum(static file => file.Length));
        var size = 0L;
        foreach (var file in files.OrderByDescending(static file => file.LastWriteTimeUtc))
        {
            if ((size += file.Length) <= room && DateTime.UtcNow - file.LastWriteTimeUtc <= Unused) continue;
            try { file.Delete(); }
            // Another instance of the game uses it.
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
        }
    }

    private static string? FindFolder()
    {
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return folder == "" ? null : Path.Combine(folder, "Vantorial", "pictures");
    }
}
