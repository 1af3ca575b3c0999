namespace QV;

/// <summary>An entry of a stack. Two entries may hold the same model.</summary>
public sealed class SceneRecord(SceneModel newModel)
{
    public SceneModel Model { get; } = newModel;
}
