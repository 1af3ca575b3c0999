using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Manages the scenes of screens, modals and popups. Each is a page of its own above or below the others.
/// </summary>
internal static class LayerScenes
{
    /// <summary>
    /// Reads the scene file in the background, then adds the scene, which registers its controller. Ends when the
    /// pictures are rasterised, so that the first visible frame is not delayed. The scene is hidden until then.
    /// </summary>
    public static IEnumerator Load(World world, string scene)
    {
        var files = world.Service<SceneFiles>();
        var reading = world.Service<Workers>().Run(() => files.Prepare(scene));
        while (!reading.Done) yield return null;
        yield return PreparePictures(world, world.Load(scene).Root, isSetUp: false);
    }

    /// <summary>
    /// Prepares the pictures below an object, and hides its pages until then. Layers call it again after their setup, which adds
    /// pictures that are not in the scene file.
    /// </summary>
    /// <param name="isSetUp">Whether the object is about to appear, so that its active pictures are the ones that players see first.</param>
    public static IEnumerator PreparePictures(World world, SceneObject root, bool isSetUp = true)
    {
        if (!world.Renderer.HasDrawn) yield break;
        var drawables = root.GetAllBelow<Drawable>(inactiveToo: true).FindAll(static drawable => drawable.ShownPicture is not null);
        var preparation = world.Service<PicturePreparation>();
        var pages = Hide(root);
        yield return preparation.Render(drawables.Select(world.Renderer.UseOf));
        if (isSetUp)
        {
            yield return preparation.Copy(drawables.Where(IsAboutToAppear).Select(world.Renderer.UseOf));
            // The set-up took much of this frame, and the first drawing takes long as well.
            yield return null;
        }
        Show(pages);

        // The object itself may only be activated when its pictures are ready.
        bool IsAboutToAppear(Drawable drawable) => drawable.Visible && (drawable.IsRunning || drawable.Object == root);
    }

    /// <summary>
    /// Assigns consecutive drawing orders to the pages of a scene, starting with the given one. Pages that
    /// cameras render keep theirs, which only counts among the objects of the camera.
    /// </summary>
    public static void Arrange(IController controller, int lowest)
    {
        var pages =
            controller.SceneObject.Scene.Root.GetAllBelow<Canvas>(inactiveToo: true).Where(static page => !page.InWorld && !page.Camera.IsAlive()).ToList();
        if (pages.Count == 0) return;
        var shift = lowest - pages.Min(page => page.Order);
        foreach (var page in pages) page.Order += shift;
    }

    /// <summary>
    /// Hides a layer that isn't set up yet: players would see empty texts and bars, and drawing it would delay the set-up. Returns its
    /// pages for <see cref="Show"/>. What cameras render is always behind pages.
    /// </summary>
    public static List<Canvas> Hide(IController controller) => Hide(controller.SceneObject.Scene.Root);

    /// <summary>Keeps pages in the world enabled: screens copy some of them during their setup, and the copies would stay hidden.</summary>
    private static List<Canvas> Hide(SceneObject root)
    {
        var pages = root.GetAllBelow<Canvas>(inactiveToo: true).FindAll(static page => page is { Enabled: true, InWorld: false });
        foreach (var page in pages) page.Enabled = false;
        return pages;
    }

    public static void Show(List<Canvas> pages)
    {
        foreach (var page in pages.Where(static page => page.IsAlive())) page.Enabled = true;
    }

    /// <summary>Whether no screen has been opened yet.</summary>
    public static bool IsFirst => SceneManager.Instance.NavigationStackCount == 0;

    /// <summary>
    /// Starts the game for a modal or popup whose scene was started directly, and opens it with a sample model.
    /// </summary>
    public static IEnumerator ShowSample(IController controller, Action<SceneModel> open)
    {
        Hide(controller);
        yield return StartupManager.WaitForStartup();
        SceneModel? sample = null;
        yield return controller.CreateDebugSceneModel(model => sample = model);
        Remove(controller);
        open(sample!);
    }

    public static void Remove(IController controller)
    {
        if (controller.SceneObject.IsAlive()) controller.SceneObject.Scene.Unload();
    }
}
