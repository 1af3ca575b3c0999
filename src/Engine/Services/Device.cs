using System.Globalization;
using System.Runtime.InteropServices;

namespace Vantorial.Engine;

/// <summary>
/// What the game may know of the machine, and the little that it may ask of it. Another platform fills in another one:
/// <c>world.Provide&lt;Device&gt;(…)</c>.
/// </summary>
public class Device
{
    /// <summary>Kept for good, for this player alone.</summary>
    public virtual string DataFolder { get; } = Create(Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vantorial"));

    /// <summary>May be emptied by anybody at any time.</summary>
    public virtual string CacheFolder => Create(Path.Combine(DataFolder, "cache"));

    public virtual string Model => RuntimeInformation.OSDescription;
    public virtual string Processor => $"{RuntimeInformation.ProcessArchitecture} x {Environment.ProcessorCount}";
    public virtual string Graphics => "Skia";
    public virtual long MemoryTotal => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;
    public virtual long MemoryUsed => Environment.WorkingSet;

    /// <summary>In English, such as "German".</summary>
    public virtual string Language => CultureInfo.CurrentUICulture is { Name.Length: > 0 } culture ? new CultureInfo(culture.TwoLetterISOLanguageName).EnglishName : "English";

    public virtual bool IsOnline => System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Opens a web address in the player's browser. Anything but http and https is refused: it could start a program.</summary>
    /// <returns>Whether it was handed on.</returns>
    public bool OpenAddress(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)) return false;
        return Open(uri);
    }

    protected virtual bool Open(Uri address)
    {
        try
        {
            // The address is one argument of the opening program; no shell reads it.
            var start = OperatingSystem.IsWindows() ? new System.Diagnostics.ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true }
                : new System.Diagnostics.ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [address.AbsoluteUri]);
            using var opener = System.Diagnostics.Process.Start(start);
            return true;
        }
        catch (System.ComponentModel.Win32Exception) { return false; }
    }

    private static string Create(string folder)
    {
        Directory.CreateDirectory(folder);
        return folder;
    }
}
