using Vantorial.Engine;

namespace QV;

/// <summary>Dismisses the topmost modal, if it is dismissible.</summary>
public sealed class DismissModalHandler : DismissHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController is null) return;
        LogTap();
        ModalManager.Instance.PopModal();
    }
}
