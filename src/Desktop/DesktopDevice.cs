using QV.Server;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>The player's machine, with persistent data.</summary>
/// <param name="graphics">Returns the name of the graphics processor. Called when the window is open.</param>
internal sealed class DesktopDevice(Func<string> graphics) : Device
{
    public static string Folder { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Vantorial");

    public override string DataFolder => Folder;

    public override string DesktopFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.DesktopDirectory, Environment.SpecialFolderOption.DoNotVerify);

    public override string Graphics => graphics();

    public override void TrimMemory() => SoftwareRendering.TrimMemory();

    protected override bool Open(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    public override void Notify(string title, string text) => DesktopNotification.Show(title, text);

    /// <summary>Windows doesn't decode umlauts in addresses of folders.</summary>
    public override bool ShowFile(string path)
    {
        var folder = Path.GetDirectoryName(path)!;
        return SDL_OpenURL(OperatingSystem.IsWindows() ? folder : new Uri(folder).AbsoluteUri);
    }

    /// <summary>Creates the folder for the player's data. If that fails, a message box tells why, since players may have no console.</summary>
    public static bool TryCreateFolder()
    {
        try
        {
            Directory.CreateDirectory(Folder);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            var problem = new StorageException(Folder, isFull: false, error);
            var popup = problem.Explain(MessageBox.Translate).ErrorPopup!;
            Console.Error.WriteLine(problem.Message);
            MessageBox.Show(popup.Title, popup.Message);
            return false;
        }
    }
}
