using System.IO.Compression;
using System.IO.Hashing;

namespace Vantorial.Engine;

/// <summary>The file format of bundles: a ZIP archive with paths relative to content/. The same files always result in the same bytes.</summary>
public static class BundleFile
{
    /// <summary>The maximum unpacked size is this many times the packed one, and some bytes for small bundles. Ours grow up to 6 times.</summary>
    private const long MaxGrowth = 30, SpareBytes = 1 << 20;

    private static readonly DateTimeOffset NoDate = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <param name="folder">The folder to which the file paths are relative.</param>
    public static byte[] Pack(string folder, IEnumerable<string> files)
    {
        var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var file in files.Order(StringComparer.Ordinal))
            {
                var entry = archive.CreateEntry(file.Replace('\\', '/'));
                entry.LastWriteTime = NoDate;
                using var into = entry.Open();
                into.Write(File.ReadAllBytes(Path.Combine(folder, file)));
            }
        }
        return packed.ToArray();
    }

    /// <summary>A CRC-32 checksum. Detects damage, but not manipulation.</summary>
    public static long Checksum(ReadOnlySpan<byte> packed) => Crc32.HashToUInt32(packed);

    /// <summary>Extracts the archive. Throws if a path leads out of the folder, or if the files would be too large.</summary>
    internal static void Unpack(byte[] packed, string folder)
    {
        using var archive = new ZipArchive(new MemoryStream(packed));
        // Entries without compression are written in their packed size, even if they declare another one.
        if (archive.Entries.Sum(static entry => Math.Max(entry.Length, entry.CompressedLength)) > MaxGrowth * packed.Length + SpareBytes)
            throw new InvalidDataException("the bundle unpacks to too many bytes");
        archive.ExtractToDirectory(folder);
    }
}
