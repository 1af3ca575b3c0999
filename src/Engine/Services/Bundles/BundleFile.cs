using System.IO.Compression;
using System.IO.Hashing;

namespace Vantorial.Engine;

/// <summary>How bundles travel: files by their paths below content/, packed into one. The same files always give the same bytes.</summary>
public static class BundleFile
{
    private static readonly DateTimeOffset NoDate = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <param name="folder">What the files' paths begin in.</param>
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

    /// <summary>CRC-32: it finds damage, no forgery.</summary>
    public static long Checksum(ReadOnlySpan<byte> packed) => Crc32.HashToUInt32(packed);

    /// <summary>A path that would lead out of the folder is refused.</summary>
    internal static void Unpack(byte[] packed, string folder) => ZipFile.ExtractToDirectory(new MemoryStream(packed), folder);
}
