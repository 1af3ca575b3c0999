using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Sells the currency that the player lacks for a mission, without opening the store.</summary>
public sealed class MissionCurrencyPurchaseModal : Component, IStaticLocalizer
{
    private static readonly LocalizedString MISSION_BUY_CURRENCY_FORMAT = LocalizedString.Create("MISSION_BUY_CURRENCY_FORMAT", "BUY {0}?");

    [Set] public required DarkenButton OkButton { get; init; }
    [Set] public required DarkenButton CancelButton { get; init; }

    /// <summary>Shows how much of the currency the player has.</summary>
    [Set] public TemplateAssetCurrencyText? CurrencyBalanceText { get; init; }

    /// <summary>Shows what is sold.</summary>
    [Set] public TemplateAssetGenericCard? OfferCurrencyCard { get; init; }

    private static Data Data => ConfigManager.Data;

    /// <summary>Only for missions with such an offer.</summary>
    public static void Show(Mission mission, Mission.CostCurrency kind) => OffersManager.Instance.StartRoutine(Sell(mission, kind));

    private static IEnumerator Sell(Mission mission, Mission.CostCurrency kind)
    {
        var (offer, screen) = (mission.OfferFor(kind)!, SceneManager.Instance.CurrentScene);
        var question = new ModalAnswer<bool>(confirm => new GenericPrefabModel($"BuyCard_{mission.MissionId}")
        {
            TitleText = MISSION_BUY_CURRENCY_FORMAT.Format($"{Data.Currencies[mission.CostIn(kind).CurrencyId].Display}".ToCapitals()),
            Prefab = kind == Mission.CostCurrency.RaidTicket ? "map/buyTickets" : "map/buyCurrency",
            ConfigureCB = (content, _) => content.Need<MissionCurrencyPurchaseModal>().Setup(mission, mission.CostIn(kind).CurrencyId, offer, confirm),
        }.OpenByButton());
        yield return question;
        if (question.Value) yield return OffersManager.Instance.BuyCard(offer, screen, mission.MissionId);
    }

    private void Setup(Mission mission, string missingCurrencyId, CardOffer offer, Action<bool> confirm)
    {
        var literal = new LiteralTemplateSource();
        if (CurrencyBalanceText.Live() is { } balance)
        {
            balance.CurrencyId = missingCurrencyId;
            balance.Setup(null, literal, this);
        }
        if (OfferCurrencyCard.Live() is { } card)
        {
            card.GenericCardId = CardUtil.KeyForLoot(LootItemType.Currency, offer.ProductId, offer.ProductAmount);
            card.Setup(null, literal, this);
        }
        MissionNodeElement.SetupAll(this, mission, loader: null, this);
        CancelButton.Setup(static _ => ModalManager.Instance.PopModal());
        OkButton.Setup(_ =>
        {
            var currency = Data.Currencies[offer.CurrencyId];
            if (!PlayerUtils.Has(offer.CurrencyId, offer.CurrencyCost))
            {
                PlayerUtils.ShowCurrencyPurchase(currency, SceneManager.Instance.CurrentScene,
                    PlayerUtils.INSUFFICIENT_CURRENCY_FORMAT.Format($"{currency.Display}".ToCapitals()));
                return;
            }
            ModalManager.Instance.PopModal();
            confirm(true);
        });
    }
}
