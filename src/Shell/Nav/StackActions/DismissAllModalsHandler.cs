using Vantorial.Engine;

namespace QV;

/// <summary>All modals that may go.</summary>
public sealed class DismissAllModalsHandler : DismissHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController is not null) LogTap();
        ModalManager.Instance.ClearAllDismissibleModals();
    }
}
