using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Sells the currency that the player lacks for a mission, without opening the store.</summary>
public sealed class MissionCurrencyPurchaseModal : Component, IStaticLocalizer
{
    private static readonly LocalizedString MISSION_BUY_CURRENCY_FORMAT = LocalizedString.Create("MISSION_BUY_CURRENCY_FORMAT", "BUY {0}?");

    private Mission _mission = null!;
    private CardOffer _offer = null!;

    [Set] public required DarkenButton OkButton { get; init; }
    [Set] public required DarkenButton CancelButton { get; init; }

    private static Data Data => ConfigManager.Data;

    /// <summary>Only for missions with such an offer.</summary>
    public static void Show(Mission mission, Mission.CostCurrency kind) =>
        new GenericPrefabModel($"BuyCard_{mission.MissionId}")
        {
            TitleText = MISSION_BUY_CURRENCY_FORMAT.Format($"{Data.Currencies[mission.CostIn(kind).CurrencyId].Display}".ToCapitals()),
            Prefab = kind == Mission.CostCurrency.RaidTicket ? "map/buyTickets" : "map/buyCurrency",
            ConfigureCB = (content, _) => content.Need<MissionCurrencyPurchaseModal>().Setup(mission, mission.OfferFor(kind)!),
        }.OpenByButton();

    private void Setup(Mission mission, CardOffer offer)
    {
        (_mission, _offer) = (mission, offer);
        MissionNodeElement.SetupAll(this, mission, loader: null, this);
        CancelButton.Setup(static _ => ModalManager.Instance.PopModal());
        OkButton.Setup(OnOkPressed);
    }

    private void OnOkPressed(object? param)
    {
        if (PlayerUtils.Has(_offer.CurrencyId, _offer.CurrencyCost)) StartRoutine(Buy());
        else
        {
            var currency = Data.Currencies[_offer.CurrencyId];
            PlayerUtils.ShowCurrencyPurchase(currency, SceneManager.Instance.CurrentScene,
                PlayerUtils.INSUFFICIENT_CURRENCY_FORMAT.Format($"{currency.Display}"));
        }
    }

    private IEnumerator Buy()
    {
        Analytics.Instance.NavigationButtonPress($"{SceneManager.Instance.CurrentScene}", _mission.MissionId, "BuyCard", _offer.CardOfferId);
        var purchase = ThriftServer.Instance.SendWithErrors(new PurchaseOfferRequest(_offer.CardOfferId, OfferType.Card));
        yield return purchase.Blocking();
        ModalManager.Instance.PopModal();
        // This routine may end with the window.
        if (purchase.Payload is null) OffersManager.Instance.StartRoutine(OffersManager.ExplainRefusal(purchase.Error));
        else Analytics.Instance.PurchaseCardOffer(_offer, Analytics.SerializedScreenDetails(SceneManager.Instance.CurrentScene, _mission.MissionId));
    }
}
