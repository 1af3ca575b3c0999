using QV.Config;
using QV.Protocol;

namespace QV.Tests;

public sealed class PurchaseEventTests : ScreenTest
{
    [Fact]
    public void A_purchase_in_a_window_names_the_window_and_not_the_screen_below()
    {
        var origins = new List<string?>();
        Analytics.Instance.Add(new Recorder(origins));
        Open(new MessageCenterSceneModel());
        NavigationUtil.Open(NavigationUtil.Need("Store/Gem"));
        Settle();
        Press("€0.99");
        Press("RING IT UP");
        Driver.Until(() => origins.Count > 0, "the report");
        Assert.Equal(["StoreGems|gem_counter"], origins);
    }

    private sealed class Recorder(List<string?> origins) : AnalyticsModule
    {
        public override void PurchaseStoreProductWithResponse(StoreProduct product, string purchaseType, string? screenDetails,
            PurchaseItemResponse response) => origins.Add(screenDetails);
    }
}
