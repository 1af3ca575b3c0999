using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Sells the currency that the player lacks for a mission, without opening the store.</summary>
public sealed class MissionCurrencyPurchaseModal : Component, IStaticLocalizer, IUpdate
{
    private static readonly LocalizedString MISSION_BUY_CURRENCY_FORMAT = LocalizedString.Create("MISSION_BUY_CURRENCY_FORMAT", "BUY {0}?");
    private static readonly LocalizedString MISSION_BUY_OR_WAIT_FORMAT =
        LocalizedString.Create("MISSION_BUY_OR_WAIT_FORMAT", "Or wait {0}: it refills by itself.");

    private Mission _mission = null!;
    private CardOffer _offer = null!;
    private (string CurrencyId, long Amount) _cost;
    private long _shownWait = -1;

    [Set] public required DarkenButton OkButton { get; init; }
    [Set] public required DarkenButton CancelButton { get; init; }

    /// <summary>Shows the time until the player has enough without a purchase.</summary>
    [Set] public required Label WaitText { get; init; }

    private static Data Data => ConfigManager.Data;

    /// <summary>Only for missions with such an offer.</summary>
    public static void Show(Mission mission, Mission.CostCurrency kind) =>
        new GenericPrefabModel($"BuyCard_{mission.MissionId}")
        {
            TitleText = MISSION_BUY_CURRENCY_FORMAT.Format($"{Data.Currencies[mission.CostIn(kind).CurrencyId].Display}".ToUpperInvariant()),
            Prefab = kind == Mission.CostCurrency.RaidTicket ? "map/buyTickets" : "map/buyCurrency",
            ConfigureCB = (content, _) => content.Need<MissionCurrencyPurchaseModal>().Setup(mission, mission.OfferFor(kind)!, mission.CostIn(kind)),
        }.OpenByButton();

    public void Update()
    {
        var left = ProfileManager.Player?.Currencies?.GetValueOrDefault(_cost.CurrencyId)?.GetEstimatedSecondsUntilAmount(_cost.Amount) ?? -1;
        if (left == _shownWait) return;
        _shownWait = left;
        WaitText.Text = left > 0 ? MISSION_BUY_OR_WAIT_FORMAT.Format(GamerHudBar.TimeText(left)) : "";
    }

    private void Setup(Mission mission, CardOffer offer, (string CurrencyId, long Amount) cost)
    {
        (_mission, _offer, _cost) = (mission, offer, cost);
        foreach (var element in Object.GetAllBelow<MissionNodeElement>(inactiveToo: true)) element.Setup(mission, loader: null, this);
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
        if (purchase.Payload is null)
        {
            yield return OffersManager.ExplainRefusal();
            yield break;
        }
        ModalManager.Instance.PopModal();
        Analytics.Instance.PurchaseCardOffer(_offer, Analytics.SerializedScreenDetails(SceneManager.Instance.CurrentScene, _mission.MissionId));
    }
}
