using Vantorial.Engine;

namespace QV;

/// <summary>
/// Opens screens by name, such as "Store/Gem". Screens declare their names with <see cref="PlaceAttribute"/>.
/// </summary>
public static class NavigationUtil
{
    private static IReadOnlyDictionary<string, Func<string, SceneModel?>> Places => World.Current.Service<Features>().Places;

    public static IReadOnlyCollection<string> Names => [.. Places.Keys];

    /// <param name="fromScene">The screen that the player comes from, for analytics.</param>
    /// <param name="fromInfo">The subject of that screen.</param>
    /// <returns>Null if there is no such place or the argument is invalid.</returns>
    public static SceneModel? ModelForSceneLocation(string sceneLocation, Scene fromScene = Scene.Unknown, string fromInfo = "")
    {
        var parts = sceneLocation.Split('/', 2);
        var model = Places.TryGetValue(parts[0], out var place) ? place(parts.Length > 1 ? parts[1] : "") : null;
        model?.SetOrigin(fromScene, fromInfo);
        return model;
    }

    /// <summary>Returns the model of a place that the shell relies on.</summary>
    /// <exception cref="InvalidOperationException">No screen declares it.</exception>
    public static SceneModel Need(string sceneLocation) =>
        ModelForSceneLocation(sceneLocation) ?? throw new InvalidOperationException($"no screen declares the place \"{sceneLocation}\"");

    /// <summary>Opens the model as a screen or a modal, depending on its type.</summary>
    public static void Open(SceneModel model)
    {
        if (model.IsModal) ModalManager.Instance.PushModal(model);
        else SceneManager.Instance.PushScene(model);
    }

    /// <summary>
    /// Closes all modals, for buttons that lead to another screen. It would open behind them otherwise.
    /// </summary>
    public static void CloseModals()
    {
        ModalManager.Instance.ClearAllDismissibleModals();
        ModalManager.Instance.PopModal();
    }

    /// <summary>Closes a screen, or a modal with all others. Does nothing if the player has left it.</summary>
    public static void Leave(SceneModel model)
    {
        if (ModalManager.Instance.PeekScene()?.Model == model) CloseModals();
        else if (SceneManager.Instance.PeekScene()?.Model == model) SceneManager.Instance.PopScene();
    }

    /// <summary>Closes all modals if the component is in one.</summary>
    public static void LeaveModal(Component from)
    {
        if (from.Object.GetAbove<IModalController>() is not null) CloseModals();
    }
}
