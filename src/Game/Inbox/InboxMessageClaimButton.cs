namespace QV;

/// <summary>Returns to the inbox after the claim.</summary>
public sealed class InboxMessageClaimButton : InboxMessageButton
{
    protected override void Close() => ModalManager.Instance.PopModal();
}
