using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>
/// What the shops sell for money. The campaign pays about 420 gems in its first ten hours, so a handful of gems for 0.99 is
/// what a careful player earns in half an hour. The prices are those of the server's own billing service; a platform's store
/// would bring its own.
/// </summary>
public sealed partial class Shops
{
    /// <summary>The subscription for a month.</summary>
    public const string RoyalSeat = "royal_seat";

    public const string GemPass = "thirty_nights";

    private const string Teal = "pictures/store/tile_teal", Violet = "pictures/store/tile_violet";

    /// <summary>Adds what is paid for with money, or with a look at an advert.</summary>
    private void WriteMoney()
    {
        Data.AdProviderSettings =
            [new() { Type = AdProviderType.AdMediation, Enabled = true, Priority = 1, WaitTimeoutSeconds = 10, AndroidPreloadInitialAd = true,
            AndroidPreloadNextAd = true }];
        Data.MediationRewardedAdUnits = [new("house", "house")];
        Data.Settings.InvestedContinueVideoAdEnabled = true;

        Gems("gems_20", "Pocket of Gems", 20, "pictures/icons/items/gems_small", cents: 99);
        Gems("gems_110", "Hat of Gems", 110, "pictures/icons/items/gems_middle", cents: 499);
        Gems("gems_240", "Drum of Gems", 240, "pictures/icons/items/gems_large", cents: 999);
        Gems("gems_500", "Grand Chandelier", 500, "pictures/store/chandelier", cents: 1999);
        (Rules.PurchaseBonuses["gems_240"], Rules.PurchaseBonuses["gems_500"]) =
            ([new(Treasures.GoldThread, LootItemType.Catalyst, 1)], [new(Treasures.GoldThread, LootItemType.Catalyst, 3)]);

        Product(GemPass, "Thirty Nights of Gems", "6 gems a night, if you come", LootItemType.Currency, Currencies.Gems, 6, nights: 30);
        Pass(GemPass, "pictures/icons/items/gems_large");
        ForMoney(GemPass, PurchasableOfferType.GemPass, cents: 499);
        var tickets = Product("stagehand", "The Stagehand's Week", "A raid ticket a night, if you come", LootItemType.Currency,
            Currencies.RaidTickets, 1, nights: 7);
        (tickets.BillingType, tickets.BillingCurrencyId, tickets.BillingPrice) = (StoreProductBillingType.Currency, Currencies.Gold, 8000);
        Pass("stagehand", "pictures/icons/ticket");

        Data.SubscriptionOffers[RoyalSeat] = new(RoyalSeat, Text("The Royal Box"), Text("VIP comforts for 30 days"), "");
        Data.SubscriptionOffers[RoyalSeat].IapProductId = ForMoney(RoyalSeat, PurchasableOfferType.Subscription, cents: 499, days: 30);
        AssetOf("pictures/icons/vip");
        Rules.SubscriptionRewards[RoyalSeat] = [new(Currencies.Applause, LootItemType.Currency, 100)];

        var costume =
            Card("honey_costume", "Honey Wick", "Please don't lean on the bees.", LootItemType.Skin, "r2_fire_warden_honey", 1, "", 0, limit: 1,
            restocks: false);
        costume.IapProductId = ForMoney(costume.CardOfferId, PurchasableOfferType.Card, cents: 199);
        Campaign("suppers", "Seven Suppers", "20 stamina a night, if you come", claims: 7, minutes: Evening, Currency(Currencies.Stamina, 20),
            "pictures/icons/stamina", "", 0);
        Data.InboxCampaignOffers!["suppers"].IapProductId = ForMoney("suppers", PurchasableOfferType.InboxCampaign, cents: 199);
        ForMoney(Trunks.Welcome, PurchasableOfferType.Gacha, cents: 99);
    }

    private void Gems(string id, string name, int amount, string picture, int cents)
    {
        Product(id, name, $"{amount} gems", LootItemType.Currency, Currencies.Gems, amount).AssetId = AssetOf(picture);
        Data.GemOffers[id] =
            Members.Complete(new GemOffer { OfferId = id, StoreProductId = id, PackImageAssetId = AssetOf(picture), Gate2 = new() { NoOp = new() } });
        ForMoney(id, PurchasableOfferType.Gem, cents);
    }

    /// <param name="nights">How often it pays, once a day; 0 for a product that pays at once.</param>
    private StoreProduct Product(string id, string name, string details, LootItemType type, string item, int amount, int nights = 0) =>
        Data.StoreProducts[id] = Members.Complete(new StoreProduct
        {
            StoreProductId = id, Display = Text(name), Title = Text(name), Details = Text(details), ItemType = type, ItemId = item, Amount = amount,
            DisplayOrder = Data.StoreProducts.Count,
            Recurring = nights > 0, RecurringCount = nights, RecurringSeconds = nights > 0 ? Day * 60 : 0, RecurringRecapSeconds = nights > 0 ? Day * 60
            : 0, RecurringGiftDisplay = Text(name),
        });

    private void Pass(string id, string picture)
    {
        Data.StoreProducts[id].AssetId = AssetOf(picture);
        Data.GemPassOffers[id] =
            Members.Complete(new GemPassOffer { OfferId = id, StoreProductId = id, PackImageAssetId = AssetOf(picture), Gate2 = new() { NoOp = new() } });
    }

    /// <summary>Gives an offer a price in money.</summary>
    /// <param name="days">The length of a subscription.</param>
    /// <returns>The product of the platform's store that pays for the offer.</returns>
    private string ForMoney(string offer, PurchasableOfferType type, int cents, int days = 0)
    {
        var vendorId = $"vantorial.{offer}";
        Data.IapProducts[offer] = new(offer, vendorId, vendorId) { Offer = new(type, offer) };
        Rules.BillingPrices[vendorId] = days > 0 ? new BillingPrice(cents) { Days = days } : new(cents);
        if (Data.StoreProducts.GetValueOrDefault(offer) is { } product) product.IapProductId = offer;
        return offer;
    }
}
