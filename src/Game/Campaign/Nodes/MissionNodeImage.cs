using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a currency in the image beside it: the price of the mission, or the currency that buys it.</summary>
public sealed class MissionNodeImage : MissionNodeElement
{
    public enum MissionImage { Currency, CurrencyCardCost, RaidTicket, RaidTicketCardCost }

    [Set] public MissionImage ImageType { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var currency = ImageType switch
        {
            MissionImage.Currency => mission.CurrencyId,
            MissionImage.RaidTicket => mission.RaidTicketId,
            MissionImage.CurrencyCardCost => mission.OfferFor(Mission.CostCurrency.Currency)?.CurrencyId,
            MissionImage.RaidTicketCardCost => mission.OfferFor(Mission.CostCurrency.RaidTicket)?.CurrencyId,
            _ => null,
        };
        var asset = string.IsNullOrEmpty(currency) ? null : Data.Currencies.GetValueOrDefault(currency)?.SmallAssetId;
        Object.GetOrAdd<AsyncImage>().Setup(asset is null ? null : Data.Assets[asset]);
    }
}
