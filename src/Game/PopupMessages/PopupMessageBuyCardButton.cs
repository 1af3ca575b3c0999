using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessageBuyCardButton : PopupMessageBuyButton
{
    [Set, TemplateSymbol(TemplateSymbolType.CardOffer)] public string CardOfferId { get; set; } = "";

    protected override string Subject => CardOfferId;
    protected override IOffer? OfferOf(string subject) => ConfigManager.Data.CardOffers.GetValueOrDefault(subject)?.FirstValidStepUpCardOffer;
}
