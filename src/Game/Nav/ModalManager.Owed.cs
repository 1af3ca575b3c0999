namespace QV;

/// <summary>Modals that come back by themselves, because the player has not seen them yet.</summary>
public sealed partial class ModalManager
{
    /// <summary>Asked, in this order, whenever a modal is dismissed: what to put on top of the stack, if anything.</summary>
    public List<Func<SceneModel?>> OwedModals { get; } = [];

    private void AddOwedModals()
    {
        if (SceneManager.Instance.CurrentScene == Scene.LoadingScreen) return;
        foreach (var owed in OwedModals)
            if (owed() is { } model) _modalStack.Add(new(model));
    }
}
