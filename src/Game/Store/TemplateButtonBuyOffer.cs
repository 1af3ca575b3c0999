using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the <see cref="OfferBuyButton"/> beside it sell an offer, or the next step if that is sold out.</summary>
public sealed class TemplateButtonBuyOffer : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Offer)] public string OfferId { get; set; } = "";

    /// <summary>Whether a purchase of a subscription or a campaign closes the screen.</summary>
    [Set] public bool PopSceneIfSuccessful { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(OfferId);
        // The first table with this id decides.
        if (Data.CardOffers.TryGetValue(id, out var card)) Bind(card.FirstValidStepUpCardOffer);
        else if (Data.GachaOffers.TryGetValue(id, out var gacha)) Bind(gacha.FirstValidStepUpOffer);
        else if (Data.SubscriptionOffers.TryGetValue(id, out var subscription)) Bind(subscription);
        else if (Data.InboxCampaignOffers?.TryGetValue(id, out var campaign) == true) Bind(campaign);
        else if (Data.GemOffers.TryGetValue(id, out var gem)) Bind(gem);
        else if (Data.GemPassOffers.TryGetValue(id, out var pass)) Bind(pass);

        void Bind(IOffer? offer)
        {
            var button = Object.Need<OfferBuyButton>();
            button.LeavesScreen = PopSceneIfSuccessful && offer is SubscriptionOffer or InboxCampaignOffer;
            button.Setup(offer);
        }
    }
}
