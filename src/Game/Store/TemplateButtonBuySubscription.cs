using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Buys a subscription, without showing its price.</summary>
public sealed class TemplateButtonBuySubscription : TemplateButton
{
    private string _id = "";

    [Set, TemplateSymbol(TemplateSymbolType.SubscriptionOffer)] public string SubscriptionOfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _id = view.Value(SubscriptionOfferId);
        base.Setup(assetLoader, view, source);
    }

    public override void OnButtonPressed(object? param) =>
        OffersManager.Instance.Buy(Data.SubscriptionOffers[_id], button: this);
}
