using Vantorial.Engine;

namespace QV;

/// <summary>Nobody will come back to the present modal.</summary>
public sealed class RemoveModalModelFromStackHandler : StackActionHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController?.SceneModel is { } model) model.RemoveFromStack = true;
    }
}
