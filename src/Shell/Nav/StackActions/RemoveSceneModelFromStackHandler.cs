using Vantorial.Engine;

namespace QV;

/// <summary>Removes the current screen from the history, so that it isn't shown again.</summary>
public sealed class RemoveSceneModelFromStackHandler : StackActionHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (SceneManager.Instance.SceneController?.SceneModel is { } model) model.RemoveFromStack = true;
    }
}
