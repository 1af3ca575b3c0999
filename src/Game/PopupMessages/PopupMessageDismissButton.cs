namespace QV;

/// <summary>Closes the message and shows the next one.</summary>
public sealed class PopupMessageDismissButton : PopupMessageButton
{
    protected override void Press(string subject) => ModalManager.Instance.PopModal();
}
