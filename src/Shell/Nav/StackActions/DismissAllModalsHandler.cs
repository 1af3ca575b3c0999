using Vantorial.Engine;

namespace QV;

/// <summary>Dismisses all dismissible modals.</summary>
public sealed class DismissAllModalsHandler : DismissHandler
{
    protected override void OnClick(PointerEvent data)
    {
        if (ModalManager.Instance.ModalController is not null) LogTap();
        ModalManager.Instance.ClearAllDismissibleModals();
    }
}
