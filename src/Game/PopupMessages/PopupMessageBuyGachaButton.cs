using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessageBuyGachaButton : PopupMessageBuyButton
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    protected override string Subject => GachaOfferId;
    protected override IOffer? OfferOf(string subject) => ConfigManager.Data.GachaOffers.GetValueOrDefault(subject)?.FirstValidStepUpOffer;
}
