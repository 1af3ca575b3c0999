using Vantorial.Engine;

namespace QV;

/// <summary>The modal on top, if it may go.</summary>
public sealed class DismissModalHandler : DismissHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController is null) return;
        LogTap();
        ModalManager.Instance.PopModal();
    }
}
