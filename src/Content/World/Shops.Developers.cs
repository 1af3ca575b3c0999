using QV.Config;

namespace QV.Content;

/// <summary>A shop for developers, with an offer of every kind and in every state, and the products that they buy to test payments.</summary>
public sealed partial class Shops
{
    private const string DebugStore = "debug-store", TestGems = "gem-10-USD-anchor", TestSubscription = "test-subscription1-1499-USD";

    private void WriteDebugStore()
    {
        TestProduct(TestGems, new(PurchasableOfferType.Gem, "gems_240"), new(999));
        TestProduct(TestSubscription, new(PurchasableOfferType.Subscription, RoyalSeat), new(1499) { Days = 30 });

        Shop(DebugStore, "Debug Store", [Currencies.Honor, Currencies.Masks], restock: Day, price: 1).ExcludeFromWhereToFind = true;
        Sell(DebugStore, OfferType.GemPass, GemPass, Large, ("background", Teal)).IgnoreStockHide = true;
        Sell(DebugStore, OfferType.Subscription, RoyalSeat, Large, ("background", Violet)).IgnoreStockHide = true;
        Sell(DebugStore, OfferType.Gacha, Trunks.Sunrise, Large, ("background", Violet));
        Sell(DebugStore, OfferType.Gem, "gems_20");
        Sell(DebugStore, OfferType.InboxCampaign, "tea").IgnoreStockHide = true;
        // The next step appears when this one is sold out, and the gift can be taken once.
        Sell(DebugStore, OfferType.Card, "gems_1");
        Sell(DebugStore, OfferType.Card, "purse");
        // Locked, and for subscribers.
        Sell(DebugStore, OfferType.Card, "glasses").Gate2 = new() { Rank = new() { Unlock = 40 } };
        Sell(DebugStore, OfferType.Card, "ovation").Gate2 = new() { VipSubscription = new(VipStatus.Active) { Unlock = 1 } };
    }

    private void TestProduct(string id, PurchasableOffer offer, Server.BillingPrice price)
    {
        Data.IapProducts[id] = new(id, id, id) { Offer = offer };
        Rules.BillingPrices[id] = price;
    }
}
