using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The scenes of screens, modals and popups: each is a page of its own, above or below the others.</summary>
internal static class LayerScenes
{
    /// <summary>Shown for a screen that there is not yet.</summary>
    private const string Placeholder = "Placeholder";

    /// <summary>
    /// Reads the file beside the game, then adds the scene. Its controller registers meanwhile. It ends when the pictures
    /// are painted too, so that the first frame that shows them does not wait.
    /// </summary>
    public static IEnumerator Load(World world, QV.Scene scene, string suffix = "")
    {
        var files = world.Service<SceneFiles>();
        var name = files.Exists(scene.ToString()) ? scene.ToString() : Placeholder + suffix;
        var reading = world.Service<Workers>().Run(() => files.Prepare(name));
        while (!reading.Done) yield return null;
        var pictures = world.Load(name).Root.GetAllBelow<Image>(inactiveToo: true).Select(image => image.Picture).OfType<Picture>().Distinct().ToList();
        if (!world.Renderer.HasDrawn) yield break;
        var painting = world.Service<Workers>().Run(() => Parallel.ForEach(pictures, picture => picture.At(world.Screen.Scale)));
        while (!painting.Done) yield return null;
    }

    /// <summary>Puts the pages of a scene among all others, in their own order, the lowest at that place.</summary>
    public static void Arrange(IController controller, int lowest)
    {
        var pages = controller.SceneObject.Scene.Root.GetAllBelow<Canvas>(inactiveToo: true);
        if (pages.Count == 0) return;
        var shift = lowest - pages.Min(page => page.Order);
        foreach (var page in pages) page.Order += shift;
    }

    public static void Remove(IController controller)
    {
        if (controller.SceneObject.IsAlive()) controller.SceneObject.Scene.Unload();
    }
}
