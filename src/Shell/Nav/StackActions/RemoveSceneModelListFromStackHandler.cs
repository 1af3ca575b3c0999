using Vantorial.Engine;

namespace QV;

/// <summary>Nobody will come back to any of these screens.</summary>
public sealed class RemoveSceneModelListFromStackHandler : StackActionHandler
{
    [Set] public List<Scene> RemovalList { get; set; } = [];

    protected override void OnClick(PointerEvent data) => SceneManager.Instance.RemoveScenesFromStack(RemovalList);
}
