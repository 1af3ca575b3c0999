namespace QV;

/// <summary>An entry of a stack. Several entries can share one model.</summary>
public sealed class SceneRecord(SceneModel newModel)
{
    public SceneModel Model { get; } = newModel;
}
