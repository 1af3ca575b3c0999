namespace QV;

/// <summary>Modals that come back by themselves, because the player has not seen them yet. Features register theirs.</summary>
public sealed partial class ModalManager
{
    /// <summary>Asked, in this order, whenever a modal is dismissed: what to put on top of the stack, if anything.</summary>
    public List<Func<SceneModel?>> OwedModals { get; } = [];

    /// <summary>Asked when nothing else is there to show: a plea that can wait.</summary>
    public List<Func<Scene, SceneModel?>> IdleModals { get; } = [];

    public SceneModel? FindIdleModal(Scene scene) =>
        ProfileManager.Player is null ? null : IdleModals.Select(idle => idle(scene)).FirstOrDefault(static model => model is not null);

    private void AddOwedModals()
    {
        var scene = SceneManager.Instance.CurrentScene;
        if (scene != Scene.LoadingScreen && ProfileManager.Player is not null)
            foreach (var owed in OwedModals)
                if (owed() is { } model) _modalStack.Add(new(model));
        if (ModalStackEmpty && FindIdleModal(scene) is { } idle) _modalStack.Add(new(idle));
    }
}
