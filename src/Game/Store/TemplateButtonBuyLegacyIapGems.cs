using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Buys a product that no offer of its own kind sells, without showing its price.</summary>
public sealed class TemplateButtonBuyLegacyIapGems : TemplateButton
{
    private string _id = "";

    [Set, TemplateSymbol(TemplateSymbolType.LegacyIapGemsOffer)] public string OfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _id = view.Value(OfferId);
        base.Setup(assetLoader, view, source);
    }

    public override void OnButtonPressed(object? param) =>
        OffersManager.Instance.Buy(Data.LegacyStoreProductOffers[_id], button: this);
}
