using Vantorial.Engine;

namespace QV;

/// <summary>Nobody will come back to the present screen.</summary>
public sealed class RemoveSceneModelFromStackHandler : StackActionHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (SceneManager.Instance.SceneController?.SceneModel is { } model) model.RemoveFromStack = true;
    }
}
