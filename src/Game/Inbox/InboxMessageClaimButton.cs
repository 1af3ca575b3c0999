namespace QV;

/// <summary>Claims the opened letter, and returns to the inbox.</summary>
public sealed class InboxMessageClaimButton : InboxMessageButton
{
    protected override void Close() => ModalManager.Instance.PopModal();
}
