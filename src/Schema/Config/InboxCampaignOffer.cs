namespace QV.Config;

public partial class InboxCampaignOffer
{
    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);
}
