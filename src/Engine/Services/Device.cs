using System.Globalization;
using System.Net.NetworkInformation;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorial.Engine;

/// <summary>
/// What the game may know of the machine, and the little that it may ask of it. This one has no player in front of it: it
/// opens nothing, and what is kept on it is gone with the world. A platform provides its own:
/// <c>world.Provide&lt;Device&gt;(…)</c>.
/// </summary>
public class Device : IDisposable
{
    private readonly Lazy<string> _folder = new(() => Directory.CreateTempSubdirectory("vantorial-").FullName);

    /// <summary>Kept for good, for this player alone.</summary>
    public virtual string DataFolder => _folder.Value;

    /// <summary>May be emptied by anybody at any time.</summary>
    public string CacheFolder => Directory.CreateDirectory(Path.Combine(DataFolder, "cache")).FullName;

    /// <summary>In bytes, where <see cref="CacheFolder"/> lies.</summary>
    public virtual long FreeSpace => new DriveInfo(CacheFolder).AvailableFreeSpace;

    public virtual string Model => RuntimeInformation.OSDescription;
    public virtual string Processor => $"{RuntimeInformation.ProcessArchitecture} x {Environment.ProcessorCount}";
    public virtual string Graphics => "software";

    /// <summary>In bytes.</summary>
    public virtual long MemoryTotal => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;

    /// <summary>In bytes, by this program.</summary>
    public virtual long MemoryUsed => Environment.WorkingSet;

    /// <summary>In English, such as "German".</summary>
    public virtual string Language => CultureInfo.CurrentUICulture is { Name.Length: > 0 } culture ? new CultureInfo(culture.TwoLetterISOLanguageName).EnglishName : "English";

    /// <summary>How fast the player is turning the machine, around each axis, in radians a second. Most can't tell.</summary>
    public virtual Vector3? Turning => null;

    public virtual bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>
    /// Opens a web address in the player's browser; "www." is enough. Anything but http and https is refused: it could start
    /// a program.
    /// </summary>
    /// <returns>Whether it was handed on.</returns>
    public bool OpenAddress(string? address)
    {
        if (address?.StartsWith("www.", StringComparison.Ordinal) == true) address = $"https://{address}";
        return Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps) && Open(uri);
    }

    protected virtual bool Open(Uri address) => false;

    /// <summary>Shows the player where a file lies, so that it can be sent to somebody.</summary>
    /// <returns>Whether there is a way to do that.</returns>
    public virtual bool ShowFile(string path) => false;

    public virtual void Dispose()
    {
        if (!_folder.IsValueCreated) return;
        try { Directory.Delete(_folder.Value, recursive: true); }
        catch (IOException) { }  // a worker was still writing; the system clears its temporary files itself
    }
}
