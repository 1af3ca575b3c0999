using Vantorial.Engine;

namespace QV;

/// <summary>Saves parts of screens as pictures, for developers.</summary>
public static class ScreenSnapshot
{
    /// <summary>The scale of the pictures, compared with the screen.</summary>
    private const float Scale = 2;

    /// <summary>Saves a part of a screen on the desktop, with a transparent background.</summary>
    /// <param name="kind">What it shows, for the log.</param>
    public static void Save(LayoutRect part, string kind, string folder, string name)
    {
        var world = part.World;
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(world.Service<Device>().DesktopFolder, folder)).FullName, $"{name}.png");
        world.Renderer.SavePicture(part, Scale * world.Screen.Scale, file);
        world.Log.Info($"{kind} snapshot saved to: {file}");
    }
}
