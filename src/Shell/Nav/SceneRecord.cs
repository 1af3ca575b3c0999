namespace QV;

/// <summary>An entry of a stack. Several entries can share one model.</summary>
public sealed class SceneRecord(SceneModel newModel)
{
    public SceneModel Model { get; } = newModel;

    /// <summary>For modals: the screen that was open when the modal, or the first one of a chain that opened it, was pushed.</summary>
    internal ISceneController? Screen { get; init; }
}
