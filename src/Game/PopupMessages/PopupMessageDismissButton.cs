namespace QV;

/// <summary>On to the next message.</summary>
public sealed class PopupMessageDismissButton : PopupMessageButton
{
    protected override void Press(string subject) => ModalManager.Instance.PopModal();
}
