using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class CurrencyPurchaseTests : ScreenTest
{
    /// <summary>Sells raid tickets for gems.</summary>
    private static CardOffer Offer => Data.CardOffers.Values.Last(static offer =>
        offer.ProductType == LootItemType.Currency && offer.CurrencyId == Data.Settings.HardCurrencyId && offer.AvailableInventory > 0);

    private static long Gems => Me.Currencies![Data.Settings.HardCurrencyId].Amount;

    [Fact]
    public void The_last_gems_are_enough_to_buy()
    {
        OpenWith(Offer.CurrencyCost);
        var before = Me.Currencies!.GetValueOrDefault(Offer.ProductId)?.Amount ?? 0;
        var (product, amount) = (Offer.ProductId, Offer.ProductAmount);
        PressBuy();
        Assert.Equal((0, before + amount), (Gems, Me.Currencies![product].Amount));
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void Without_enough_gems_the_store_for_them_replaces_the_offer()
    {
        OpenWith(Offer.CurrencyCost - 1);
        PressBuy();
        Press("YES");
        Assert.Equal(Scene.StoreGems, ModalManager.Instance.ModalController!.SceneModel!.Scene);
        ModalManager.Instance.PopModal();
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    private void OpenWith(long gems)
    {
        Game.Change(player => player.Profile.Currencies![Data.Settings.HardCurrencyId].Amount = gems);
        Assert.Equal(gems, Gems);
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(CurrencyPurchaseModel.CreateModel(Offer, "Stage Door"));
        Settle();
    }

    private void PressBuy()
    {
        World.Tap(Driver.Below<CurrencyPurchaseController>().Single().BuyButton.Object);
        Settle();
    }
}
