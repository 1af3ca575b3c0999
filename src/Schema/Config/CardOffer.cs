namespace QV.Config;

public partial class CardOffer
{
    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);
}
