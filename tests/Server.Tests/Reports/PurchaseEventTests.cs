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
        public override void PurchaseSubscriptionOffer(SubscriptionOffer subsOffer, string? screenDetails, bool wasVipActive) => origins.Add(screenDetails);

        public override void PurchaseStoreProductWithResponse(StoreProduct product, string purchaseType, string? screenDetails,
            PurchaseItemResponse response) => origins.Add(screenDetails);
    }
}
