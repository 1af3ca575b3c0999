using QV.Config;
using QV.Protocol;

namespace QV.Tests;

public sealed class PurchaseEventTests : ScreenTest
{
    [Fact]
    public void A_purchase_in_a_window_names_the_window_and_the_screen_below()
    {
        var origins = new List<string?>();
        Analytics.Instance.Add(new Recorder(origins));
        Open(new MessageCenterSceneModel());
        NavigationUtil.Open(NavigationUtil.Need("Store/Gem"));
        Settle();
        Press("€0.99");
        Press("RING IT UP");
        Driver.Until(() => origins.Count > 0, "the report");
        Assert.Equal(["StoreGems|MessageCenter"], origins);
    }

    [Theory]
    [InlineData(Scene.MainMenu, "MainMenu|tile")]
    [InlineData(Scene.Unknown, "GachaDetails|sunrise_trunk")]
    public void A_pack_names_the_screen_that_led_to_its_page(Scene from, string expected)
    {
        var origins = new List<string?>();
        Analytics.Instance.Add(new Recorder(origins));
        Game.Change(static player => player.Grant(new Profile.Reward("gems", LootItemType.Currency, 50)));
        Open(NavigationUtil.ModelForSceneLocation("GachaDetails/sunrise_trunk", from, "tile")!);
        Press("50");
        Driver.Until(() => origins.Count > 0, "the report");
        Assert.Equal([expected], origins);
    }

    [Theory]
    [InlineData("NOT NOW", 0)]
    [InlineData("RING IT UP", 1)]
    public void A_subscription_is_reported_when_it_has_been_paid(string answer, int reports)
    {
        var origins = new List<string?>();
        Analytics.Instance.Add(new Recorder(origins));
        Open(new VipDetailsModel());
        OffersManager.Instance.Buy(Data.SubscriptionOffers["royal_seat"]);
        Driver.Until(() => Shows(answer), "the till");
        Settle();
        Press(answer);
        Driver.Until(() => Me.VipInfo!.Active == reports > 0, "the subscription");
        Driver.UntilAnswered();
        Settle();
        Assert.Equal(reports, origins.Count);
    }

    private sealed class Recorder(List<string?> origins) : AnalyticsModule
    {
        public override void PurchaseGachaOffer(string offerId, PurchasePack resultPack, string? screenDetails, bool isRespin) => origins.Add(screenDetails);

        public override void PurchaseSubscriptionOffer(SubscriptionOffer subsOffer, string? screenDetails, bool wasVipActive) => origins.Add(screenDetails);

        public override void PurchaseStoreProductWithResponse(StoreProduct product, string purchaseType, string? screenDetails,
            PurchaseItemResponse response) => origins.Add(screenDetails);
    }
}
