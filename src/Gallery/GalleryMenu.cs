using Vantorial.Engine;

namespace QV;

/// <summary>The scene that lists all pages of the gallery.</summary>
internal static class GalleryMenu
{
    /// <summary>Closes the menu, so that a page can start the game in its place.</summary>
    public static void Close(World world)
    {
        foreach (var scene in world.Scenes.Where(static scene => scene.Name == "Gallery").ToArray()) scene.Unload();
    }
}
