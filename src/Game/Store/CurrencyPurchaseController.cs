using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyPurchaseController : ScalingModalController<CurrencyPurchaseModel>, IStaticLocalizer
{
    private static readonly LocalizedString Need = LocalizedString.CreateString("You need more {0}");
    private static readonly LocalizedString Deal = LocalizedString.CreateString("{0} {1} for {2} {3}");
    private static readonly LocalizedString Get = LocalizedString.CreateString("GET {0}");

    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required CurrencyCard CurrencyCard { get; init; }
    [Set] public required Image CurrencyImage { get; init; }

    /// <summary>Everything that is shown only while something is on sale.</summary>
    [Set] public required SceneObject Offer { get; init; }

    [Set] public required Label NeedText { get; init; }
    [Set] public required Label DetailsText { get; init; }
    [Set] public required Label PurchaseText { get; init; }
    [Set] public required AsyncImage PurchaseImage { get; init; }
    [Set] public required DarkenButton BuyButton { get; init; }
    [Set] public required Label BuyText { get; init; }
    [Set] public required Label CostText { get; init; }
    [Set] public required AsyncImage CostImage { get; init; }

    private static Data Data => ConfigManager.Data;

    protected override Transform ScaledPanel => Popup;

    public override string GetName() => nameof(CurrencyPurchaseController);

    public override SceneModel DebugSceneModel() =>
        CurrencyPurchaseModel.CreateModel(Data.CardOffers.Values.Last(static offer => offer.ProductType == LootItemType.Currency
            && offer.CurrencyId == Data.Settings.HardCurrencyId), "Stage Door", "Nobody goes on without one.");

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(_ => Cancel());
        TitleText.Text = Model.Title;
        Offer.Active = CurrencyCard.Object.Active = Model.CardOffer is not null;
        if (Model.CardOffer is not { } offer) yield break;
        var (bought, paid) = (Data.Currencies[offer.ProductId], Data.Currencies[offer.CurrencyId]);
        CurrencyCard.Setup(bought, this, offer.ProductAmount, showScrim: false);
        NeedText.Text = Need.Format($"{bought.Display}");
        DetailsText.Text = Model.Details;
        DetailsText.Object.Active = Model.Details != "";
        PurchaseText.Text = Deal.Format(offer.ProductAmount, bought.NameOf(offer.ProductAmount), offer.CurrencyCost, paid.NameOf(offer.CurrencyCost));
        PurchaseImage.Setup(bought.Asset);
        BuyText.Text = Get.Format($"{bought.Display}".ToCapitals());
        CostText.Text = Util.Format("{0:N0}", offer.CurrencyCost);
        CostImage.Setup(paid.LargeAsset ?? paid.Asset);
        // If the player can't pay, the store for that currency replaces this window.
        BuyButton.Setup(_ => StartRoutine(Buy(offer)), null, "purchase-currency");
    }

    private void Cancel()
    {
        Analytics.Instance.NavigationButtonPress($"{Model.Scene}", "Cancel", "", "");
        ModalManager.Instance.PopModal();
    }

    private IEnumerator Buy(CardOffer offer)
    {
        if (!PlayerUtils.Has(offer.CurrencyId, offer.CurrencyCost))
        {
            Model.RemoveFromStack = true;
            PlayerUtils.ShowCurrencyPurchase(Data.Currencies[offer.CurrencyId], SceneManager.Instance.CurrentScene, "");
            yield break;
        }
        yield return OffersManager.Instance.BuyCard(offer, Model.Scene, Model.AnalyticsDetails, bought: () =>
        {
            LootUtils.PlayArrival(LootItemType.Currency, offer.ProductId);
            PurchaseFlight.Play(CurrencyImage, offer.ProductId);
            ModalManager.Instance.PopModal();
        });
    }
}
