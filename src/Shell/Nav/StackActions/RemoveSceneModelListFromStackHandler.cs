using Vantorial.Engine;

namespace QV;

/// <summary>Removes a list of screens from the history, so that they aren't shown again.</summary>
public sealed class RemoveSceneModelListFromStackHandler : StackActionHandler
{
    [Set] public List<Scene> RemovalList { get; set; } = [];

    protected override void OnClick(PointerEvent data) => SceneManager.Instance.RemoveScenesFromStack(RemovalList);
}
