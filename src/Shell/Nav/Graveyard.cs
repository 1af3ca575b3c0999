using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Keeps screens that are closing until their animation ends. It runs on an object of its own, so that a manager that
/// stops its routines doesn't leave parts of a screen behind.
/// </summary>
internal sealed class Graveyard : Component
{
    private readonly HashSet<IController> _pending = [];
    private readonly List<AssetLoader> _loaders = [];

    public static Graveyard Create(Component manager, string name) => new SceneObject(name, manager.Object).Add<Graveyard>();

    /// <summary>Removes the screen together with this object, unless it is animated out before.</summary>
    public void Keep(IController controller) => _pending.Add(controller);

    public Routine AnimateOut(IController controller, IEnumerator steps)
    {
        _pending.Add(controller);
        return StartRoutine(KeepUntilClosed(controller, steps));
    }

    /// <summary>Releases the loader together with this object, unless somebody did so before.</summary>
    public void Keep(AssetLoader loader) => _loaders.Add(loader);

    public void Release(AssetLoader loader)
    {
        if (_loaders.Remove(loader)) loader.ReleaseAll();
    }

    protected override void OnDestroyed()
    {
        foreach (var controller in _pending) LayerScenes.Remove(controller);
        foreach (var loader in _loaders) loader.ReleaseAll();
    }

    private IEnumerator KeepUntilClosed(IController controller, IEnumerator steps)
    {
        yield return steps;
        controller.ControllerDidDisappear();
        _pending.Remove(controller);
        LayerScenes.Remove(controller);
    }
}
