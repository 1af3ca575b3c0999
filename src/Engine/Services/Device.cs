using System.Globalization;
using System.Net.NetworkInformation;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorial.Engine;

/// <summary>
/// Information about the machine, and access to its system functions. This default implementation is for tests: it
/// opens nothing, and deletes its files with the world. Platforms provide their own:
/// <c>world.Provide&lt;Device&gt;(…)</c>.
/// </summary>
public class Device : IDisposable
{
    private readonly Lazy<string> _folder = new(() => Directory.CreateTempSubdirectory("vantorial-").FullName);

    /// <summary>The folder for persistent data of the current user.</summary>
    public virtual string DataFolder => _folder.Value;

    /// <summary>The folder for cached data, which may be deleted at any time.</summary>
    public string CacheFolder => Directory.CreateDirectory(Path.Combine(DataFolder, "cache")).FullName;

    /// <summary>The folder for files that the user is meant to find.</summary>
    public virtual string DesktopFolder => DataFolder;

    /// <summary>The free disk space for <see cref="CacheFolder"/>, in bytes.</summary>
    public virtual long FreeSpace => new DriveInfo(CacheFolder).AvailableFreeSpace;

    public virtual string Model => RuntimeInformation.OSDescription;

    /// <summary>The system's family, such as "Linux".</summary>
    public virtual string Make =>
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : OperatingSystem.IsLinux() ? "Linux" : "Unknown";

    public virtual Version SystemVersion => Environment.OSVersion.Version;
    public virtual string Processor => $"{RuntimeInformation.ProcessArchitecture} x {Environment.ProcessorCount}";
    public virtual string Graphics => "software";

    /// <summary>In bytes.</summary>
    public virtual long MemoryTotal => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;

    /// <summary>The memory used by this process, in bytes.</summary>
    public virtual long MemoryUsed => Environment.WorkingSet;

    /// <summary>Returns memory to the system that native libraries have freed. Takes up to 20 ms, in which other threads may wait.</summary>
    public virtual void TrimMemory() { }

    /// <summary>The English name of the system language, such as "German".</summary>
    public virtual string Language =>
        CultureInfo.CurrentUICulture is { Name.Length: > 0 } culture ? new CultureInfo(culture.TwoLetterISOLanguageName).EnglishName : "English";

    /// <summary>The angular velocity of the device around each axis, in radians per second. Null without a gyroscope.</summary>
    public virtual Vector3? Turning => null;

    public virtual bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>
    /// Opens a web address in the browser; "www." is accepted without a scheme. Only http and https are allowed, since
    /// others could start programs.
    /// </summary>
    /// <returns>Whether the address was opened.</returns>
    public bool OpenAddress(string? address)
    {
        if (address?.StartsWith("www.", StringComparison.Ordinal) == true) address = $"https://{address}";
        return Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps) && Open(uri);
    }

    protected virtual bool Open(Uri address) => false;

    /// <summary>Shows a desktop notification. Does nothing where the system has none.</summary>
    public virtual void Notify(string title, string text) { }

    /// <summary>Shows a file in the system's file manager.</summary>
    /// <returns>Whether the platform supports this.</returns>
    public virtual bool ShowFile(string path) => false;

    public virtual void Dispose()
    {
        if (!_folder.IsValueCreated) return;
        try { Directory.Delete(_folder.Value, recursive: true); }
        catch (IOException) { }  // a worker may still be writing; the system cleans up its temporary files
    }
}
