namespace QV;

/// <summary>Modals that come back by themselves, because the player has not seen them yet. Features register theirs.</summary>
public sealed partial class ModalManager
{
    /// <summary>Asked, in this order, whenever a modal is dismissed: what to put on top of the stack, if anything.</summary>
    public List<Func<SceneModel?>> OwedModals { get; } = [];

    private void AddOwedModals()
    {
        var scene = SceneManager.Instance.CurrentScene;
        if (scene != Scene.LoadingScreen && ProfileManager.Player is not null)
            foreach (var owed in OwedModals)
                if (owed() is { } model) _modalStack.Add(new(model));
        if (ModalStackEmpty && UserPromptUtils.Instance.FindRatingPrompt(scene) is { } plea) _modalStack.Add(new(plea));
    }
}
