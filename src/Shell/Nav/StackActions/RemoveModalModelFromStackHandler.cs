using Vantorial.Engine;

namespace QV;

/// <summary>Removes the current modal from the stack, so that it isn't shown again.</summary>
public sealed class RemoveModalModelFromStackHandler : StackActionHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController?.SceneModel is { } model) model.RemoveFromStack = true;
    }
}
