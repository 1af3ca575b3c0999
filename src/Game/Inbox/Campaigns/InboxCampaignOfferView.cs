using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The view of a campaign that is sold for money: its price, and whether the player has bought it.</summary>
public sealed class InboxCampaignOfferView : TemplateAssetView<InboxCampaignOffer>
{
    private const string Owned = "ic.owned.visible";

    [Set] public Label? PriceText { get; set; }

    public override void Setup(InboxCampaignOffer? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        base.Setup(model, loader, withTemplates);
        ShowPrice();
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => addImplicit(TemplateSymbolType.Flag, Owned);

    public override void DeliverImplicits(TemplateSymbols replacements) =>
        replacements.Add(Owned, Model?.PlayerOwnsOffer(ProfileManager.Player) == true ? "YES" : "");

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StoreManager.Instance.PricesChanged += ShowPrice;
    }

    protected override void OnDisabled()
    {
        StoreManager.Instance.PricesChanged -= ShowPrice;
        base.OnDisabled();
    }

    private void ShowPrice()
    {
        if (PriceText.IsAlive() && Model is { IsIAP: true, IapProductId: var product })
            PriceText.Text = StoreManager.Instance.PriceDisplayForVendorProductId(ConfigManager.Data.IapProducts.Need(product).VendorProductId);
    }
}
