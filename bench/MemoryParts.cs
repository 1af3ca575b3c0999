using System.Globalization;

namespace Vantorial.Bench;

/// <summary>Finds out what the resident memory of this process consists of. Linux only.</summary>
internal static class MemoryParts
{
    private const string Managed = "managed", Native = "native", Code = "code", Libraries = "libraries", Driver = "driver", Pictures = "pictures";

    /// <summary>The libraries of the driver that renders on the processor.</summary>
    private static readonly string[] DriverLibraries = ["/libLLVM", "/dri/", "/libz3"];

    /// <returns>The megabytes of each part. Native memory includes textures if the processor renders. The system can drop libraries and pictures.</returns>
    public static IEnumerable<(string Name, double Megabytes)> Read()
    {
        var kilobytes = new Dictionary<string, double> { [Managed] = GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes >> 10 };
        var part = "";
        foreach (var line in File.ReadLines("/proc/self/smaps"))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // A mapping begins with its addresses, rights, offset, device, file number and name. Its figures follow.
            if (!words[0].EndsWith(':')) part = PartOf(words is [_, _, _, _, _, var name, ..] ? name : "");
            else if (words[0] == "Rss:") kilobytes[part] = kilobytes.GetValueOrDefault(part) + double.Parse(words[1], CultureInfo.InvariantCulture);
        }
        kilobytes[Native] -= kilobytes[Managed];
        return kilobytes.Select(static part => (part.Key, part.Value / 1024));
    }

    private static string PartOf(string file) =>
        file.Contains("doublemapper", StringComparison.Ordinal) ? Code
        : file.Contains("/pictures/", StringComparison.Ordinal) ? Pictures
        : DriverLibraries.Any(file.Contains) ? Driver
        : file.StartsWith('/') ? Libraries
        : Native;
}
