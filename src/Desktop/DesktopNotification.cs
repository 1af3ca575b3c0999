using System.ComponentModel;
using System.Diagnostics;

namespace Vantorial.Desktop;

/// <summary>Shows notifications with the tools of the desktop. Systems without them show nothing.</summary>
internal static class DesktopNotification
{
    public static void Show(string title, string text)
    {
        if (FindCommand(title, text) is not { } command) return;
        try { using var process = Process.Start(command); }
        catch (Win32Exception) { }  // the tool is not installed
    }

    /// <summary>Returns null if the system has no tool for notifications.</summary>
    internal static ProcessStartInfo? FindCommand(string title, string text)
    {
        // Texts are separate arguments, so that none can be read as an option or as a command.
        if (OperatingSystem.IsLinux()) return Quiet("notify-send", "--app-name=Vantorial", "--", title, text);
        if (OperatingSystem.IsMacOS())
            return Quiet("osascript", "-e", "on run texts", "-e", "display notification (item 2 of texts) with title (item 1 of texts)", "-e",
                "end run", title, text);
        return null;
    }

    private static ProcessStartInfo Quiet(string tool, params string[] arguments) =>
        new(tool, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
}
