namespace QV.Config;

public partial class GachaOffer
{
    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);

    public bool IsLootBox() => !string.IsNullOrEmpty(LootBoxId);
}
