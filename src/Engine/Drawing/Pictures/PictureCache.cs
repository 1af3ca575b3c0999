using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Caches rendered pictures on disk between runs, by a hash of their source. If an entry can't be read or written, the
/// picture is rendered again.
/// </summary>
/// <param name="folder">The cache folder, or null to disable the cache.</param>
public sealed class PictureCache(string? folder)
{
    /// <summary>Part of the hash. Increase it when the rendering changes.</summary>
    private const int Version = 1;

    private static readonly TimeSpan Unused = TimeSpan.FromDays(30);

    private int _swept;

    public static PictureCache OfUser()
    {
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return new(folder == "" ? null : Path.Combine(folder, "Vantorial", "pictures"));
    }

    /// <summary>Returns the prefix for the file names of a picture.</summary>
    internal static string KeyOf(string drawing) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Version}\n{drawing}")).AsSpan(0, 16));

    internal SKImage Get(string key, SKImageInfo size, Func<SKImage> paint)
    {
        if (folder is null) return paint();
        var file = Path.Combine(folder, $"{key}-{size.Width}x{size.Height}");
        if (TryRead(file, size.BytesSize) is { } cached) return SKImage.FromPixelCopy(size, cached);
        var painted = paint();
        using var pixels = painted.PeekPixels();
        TryWrite(file, pixels.GetPixelSpan());
        return painted;
    }

    /// <summary>Caches numbers that were calculated from a picture.</summary>
    internal float[] GetNumbers(string key, int count, Func<float[]> measure)
    {
        if (folder is null) return measure();
        var file = Path.Combine(folder, $"{key}-{count}");
        if (TryRead(file, count * sizeof(float)) is { } cached) return MemoryMarshal.Cast<byte, float>(cached).ToArray();
        var measured = measure();
        TryWrite(file, MemoryMarshal.AsBytes<float>(measured));
        return measured;
    }

    /// <summary>The compressed format contains a checksum, so damaged files are detected.</summary>
    private static byte[]? TryRead(string file, int length)
    {
        try
        {
            if (!File.Exists(file)) return null;
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Unused / 2) File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            using var packed = new ZLibStream(File.OpenRead(file), CompressionMode.Decompress);
            var bytes = new byte[length];
            packed.ReadExactly(bytes);
            return packed.ReadByte() < 0 ? bytes : null;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException) { return null; }
    }

    /// <summary>Write to a temporary file first, since other processes may read the same file.</summary>
    private void TryWrite(string file, ReadOnlySpan<byte> bytes)
    {
        try
        {
            Directory.CreateDirectory(folder!);
            if (Interlocked.Exchange(ref _swept, 1) == 0) Sweep();
            var half = $"{file}.{Guid.NewGuid():n}";
            using (var packed = new ZLibStream(File.Create(half), CompressionLevel.Fastest)) packed.Write(bytes);
            File.Move(half, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
    }

    private void Sweep()
    {
        foreach (var file in new DirectoryInfo(folder!).EnumerateFiles())
            if (DateTime.UtcNow - file.LastWriteTimeUtc > Unused) file.Delete();
    }
}
