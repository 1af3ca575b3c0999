using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>The player's machine, with persistent data.</summary>
/// <param name="graphics">Returns the name of the graphics processor. Called when the window is open.</param>
internal sealed class DesktopDevice(Func<string> graphics) : Device
{
    public static string Folder { get; } = Directory.CreateDirectory(Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vantorial")).FullName;

    public override string DataFolder => Folder;

    public override string DesktopFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.DesktopDirectory, Environment.SpecialFolderOption.DoNotVerify);

    public override string Graphics => graphics();

    public override void TrimMemory() => SoftwareRendering.TrimMemory();

    protected override bool Open(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    public override void Notify(string title, string text) => DesktopNotification.Show(title, text);

    public override bool ShowFile(string path) => SDL_OpenURL(new Uri(Path.GetDirectoryName(path)!).AbsoluteUri);
}
