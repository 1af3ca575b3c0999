using QV.Config;
using QV.Profile;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>
/// The shops and what they sell. A new mission pays about 300 to 6,000 gold and 5 gems, so gold is plentiful and a trunk
/// takes a chapter of the story. For players with much gold, the mask stall and the attic trunk have offers that cost more
/// with each purchase. New offers show a badge on the home tab until the player has seen them. Each shop shows its offers in
/// the order in which they are listed here. A tile of another width begins a new row, so equally wide ones are listed together.
/// </summary>
public sealed partial class Shops : Chapter
{
    public const string PropRoom = "prop_room", GreenRoom = "green_room", RoyalBox = "royal_box", GemCounter = "gem_counter", Buffet = "buffet",
        BattleGems = "battle_gems", MaskStall = "mask_stall";

    public const string Jar = "jar_of_prisms", SecondWind = "second_wind", MoreTickets = "more_tickets", MoreHorns = "more_horns";

    private const int Day = 24 * 60, Endless = -1;

    /// <summary>The minutes between two gifts of a campaign that pays once a day.</summary>
    private const int Evening = GiftsAndCalendars.HoursBetweenGifts * 60;

    private const string Banner = "templates/store/banner", Large = "templates/store/large", Art = "templates/store/goodsArt";

    public override void Write()
    {
        foreach (var template in new[] { Banner, Large, Art }) Data.Assets[template] =
            Members.Complete(new Asset { AssetId = template, AssetPath = template, AssetType = AssetType.Prefab });
        Data.Settings.IsGachaRestockable = true;
        WriteMoney();

        Shop(PropRoom, "The Prop Room", [Currencies.Honor, Currencies.RaidTickets], restock: Day, price: 20);
        WritePropRoom();
        WriteLuggageOffice();

        Shop(GreenRoom, "The Green Room", [Currencies.Honor], restock: 7 * Day, price: 0).UnaffordableMessage =
            Text("The artists here want {currencyAmount:N0} {currencyName}. You need {currencyNeeded:N0} more. Raid bosses and this week's quests bring some.");
        WriteGreenRoom();

        var box = Shop(RoyalBox, "The Royal Box", [], restock: Day, price: 0);
        box.Gate2 = new() { VipSubscription = new(VipStatus.Either) { Unlock = 1 } };
        var banner =
            AddTemplate("royal_box_banner", ("title", "The Royal Box"), ("text", "It sells what nobody else gets to see."),
            ("trial", "TRY IT FOR 3 DAYS"), ("picture", AssetOf("pictures/packs/royal_box")));
        (box.AssetId, box.TemplateIds, box.TemplatePrefetch) =
            ("templates/vip/banner", [banner], [new(TemplateSymbolType.Sprite, AssetOf("pictures/packs/royal_box"))]);
        WriteRoyalBox();

        Shop(MaskStall, "The Mask Stall", [Currencies.Masks], restock: Day, price: 10).Gate2 = new() { Event = new([Festivals.Masquerade], EventPhases.Main) };
        WriteMaskStall();

        WriteGemOffers();
        Shop(GemCounter, "The Gem Counter", [], restock: Day, price: 0);
        WriteGemCounter(GemCounter);
        Shop(BattleGems, "The Gem Counter", [], restock: Day, price: 0).ExcludeFromWhereToFind = true;
        WriteGemCounter(BattleGems);

        Shop(Buffet, "The Buffet", [], restock: Day, price: 0);
        Campaign("tea", "Tea in Three Cups", "5 stamina every half hour, if you come", claims: 3, minutes: 30, Currency(Currencies.Stamina, 5),
            "pictures/icons/stamina", Currencies.Gold, 3000);
        Sell(Buffet, OfferType.InboxCampaign, "tea", Large, ("background", Teal)).IgnoreStockHide = true;
        Sell(Buffet, OfferType.InboxCampaign, "suppers", Large, ("background", Violet)).IgnoreStockHide = true;
        Currency("stale_roll", "Stale Roll", "It was fresh at the première.", 10, Currencies.Stamina, Currencies.Gold, 0, limit: 1);
        Sell(Buffet, OfferType.Card, "stale_roll");
        Currency("soup", "Onion Soup", "Keeps a conductor awake for two acts.", 20, Currencies.Stamina, Currencies.Gold, 4000, limit: 2);
        Sell(Buffet, OfferType.Card, "soup");
        Currency(SecondWind, "A Second Wind", "And off we go again.", 30, Currencies.Stamina, Currencies.Gems, 10, limit: 1, next: "third_wind");
        Currency("third_wind", "A Third Wind", "Are you sure?", 30, Currencies.Stamina, Currencies.Gems, 20, limit: 1, next: "last_wind");
        Currency("last_wind", "A Last Wind", "Your mother would say: sleep.", 30, Currencies.Stamina, Currencies.Gems, 30, limit: 0);
        Sell(Buffet, OfferType.Card, SecondWind);

        // Raid bosses offer them to players who have none left.
        Currency(MoreHorns, "A Borrowed Horn", "Three calls, if you don't tell the orchestra.", 3, Currencies.RaidHorns, Currencies.Gems, 10, limit: 1, next: "most_horns");
        Currency("most_horns", "A Whole Brass Section", "They play for gems.", 3, Currencies.RaidHorns, Currencies.Gems, 20, limit: 3);
        Sell(Buffet, OfferType.Card, MoreHorns);

        WriteDebugStore();

        Data.StoreSettings = new() { GemsStore = GemCounter, StaminaStore = Buffet, BattleGemsStore = BattleGems };

        // An offer that other screens show when the player can't pay for a mission.
        Currency(MoreTickets, "A strip of tickets", "", 5, Currencies.RaidTickets, Currencies.Gems, 25, limit: 0);
    }

    /// <summary>Runs after the chapters that add shelves, costumes and levels of the Royal Box.</summary>
    public override void Revise()
    {
        foreach (var item in Data.StoreInventories.Values.SelectMany(static shelf => shelf))
            if (item.OfferType == OfferType.Card && WhileUseful(Data.CardOffers[item.OfferId]) is { } gate)
                item.Gate2 = item.Gate2 is null or { NoOp: not null } ? gate : Gate2Helpers.AndGate(item.Gate2, gate);
    }

    /// <summary>Returns the condition under which players can use what an offer brings. Null if it is always useful.</summary>
    private Gate2? WhileUseful(CardOffer offer) => (offer.ProductType, offer.ProductId) switch
    {
        (LootItemType.Skin, var costume) => Without(costume),
        (LootItemType.Catalyst, var shard) when Data.Catalysts[shard].SkinId is { Length: > 0 } costume => Without(costume),
        (LootItemType.Currency, Currencies.Applause) => new() { VipSubscription = new(VipStatus.Either) { Hide = Data.VipLevelCurve.Count } },
        _ => null,
    };

    private static Gate2 Without(string costume) => Not(new() { Skin = new([costume]) });

    private void WritePropRoom()
    {
        Sell(PropRoom, OfferType.Gacha, Trunks.Sunrise, Banner, ("title", "The Sunrise"), ("accent", "Trunk"), ("picture", "pictures/packs/sunrise_trunk"));
        Sell(PropRoom, OfferType.Gacha, Trunks.Masquerade, Large, ("background", Violet));
        Sell(PropRoom, OfferType.GemPass, "stagehand", Large, ("background", Teal)).IgnoreStockHide = true;
        // Everybody takes part in this campaign. It is on the shelf until all its presents are claimed.
        CampaignOffer(GiftsAndCalendars.FirstWeek, "Your First Week", "A present every day", "pictures/icons/items/gifts/gift_parcel", Currencies.Gold, 0);
        var week = Sell(PropRoom, OfferType.InboxCampaign, GiftsAndCalendars.FirstWeek);
        (week.IgnoreStockHide, week.Gate2) = (true, new() { InboxCampaign = new([GiftsAndCalendars.FirstWeek], InboxCampaignGateMode.Active) });
        Sell(PropRoom, OfferType.Gacha, Trunks.Hatbox);
        Sell(PropRoom, OfferType.Gacha, Trunks.Attic);
        Sell(PropRoom, OfferType.Gacha, Trunks.Props);
        Currency("purse", "Purse of Gold", "Somebody has left it here. Again.", 500, Currencies.Gold, Currencies.Gold, 0, limit: 1).BadgeType = BadgeType.Store;
        Sell(PropRoom, OfferType.Card, "purse", Art, ("picture", "pictures/icons/items/gold_small"));

        // The next one costs more, until the shelf is filled again.
        Currency("tickets_1", "Raid Ticket", "Sends the understudies on.", 1, Currencies.RaidTickets, Currencies.Gold, 1500, limit: 1, next: "tickets_2");
        Currency("tickets_2", "Raid Ticket", "Sends the understudies on.", 1, Currencies.RaidTickets, Currencies.Gold, 3000, limit: 2, next: "tickets_3");
        Currency("tickets_3", "Raid Ticket", "Sends the understudies on.", 1, Currencies.RaidTickets, Currencies.Gems, 5, limit: 3);
        Sell(PropRoom, OfferType.Card, "tickets_1");

        foreach (var (day, affinity) in Currencies.Cordials.Index())
        {
            var (potion, festival) = (Currencies.PotionOf(affinity), $"{affinity}_day".ToLowerInvariant());
            // 2026-01-05 is a Monday.
            Data.Events[festival] = new(festival, Morning(day), Morning(day), Morning(day + 1), Morning(day + 1), Currencies.Cordials.Length * Day * 60, "");
            Currency($"{potion}_crate", $"{Data.Currencies[potion].Display} x10", "Today only.", 10, potion, Currencies.Gold, 4000, limit: 3);
            Sell(PropRoom, OfferType.Card, $"{potion}_crate").Gate2 = new() { Event = new([festival], EventPhases.Main) };
        }
        Currency("key", "Wardrobe Key", "Fits the wardrobe, and nothing else.", 1, Currencies.WardrobeKeys, Currencies.Gold, 3000, limit: 1);
        Sell(PropRoom, OfferType.Card, "key");
        Card("glasses", "Opera Glasses", "From up there one sees every wrong note.", LootItemType.Relic, "opera_glasses", 1, Currencies.Gold, 12_000,
            limit: 1, restocks: false);
        Sell(PropRoom, OfferType.Card, "glasses").IgnoreStockHide = true;
        Currency("name_tag", "A New Name", "Changes your name, not your part.", 1, Currencies.Renames, Currencies.Gems, 40, limit: 1);
        Sell(PropRoom, OfferType.Card, "name_tag");
        Sell(PropRoom, OfferType.Card, "honey_costume");
    }

    private void WriteGreenRoom()
    {
        // Campaigns stay on the shelf, where players claim them.
        Campaign("bouquet_pass", "Ten Nights of Gems", "5 gems a night, if you come", claims: 10, minutes: Evening, Currency(Currencies.Gems, 5),
            "pictures/icons/items/gems_middle", Currencies.Honor, 200);
        Sell(GreenRoom, OfferType.InboxCampaign, "bouquet_pass", Large, ("background", Teal)).IgnoreStockHide = true;
        Campaign("stage_pass", "A Pass for Life", "A raid ticket a day, if you come", Endless, minutes: Evening, Currency(Currencies.RaidTickets, 1),
            "pictures/icons/ticket", Currencies.Honor, 600);
        Explain("stage_pass", "pictures/icons/ticket",
            "It hangs on a velvet ribbon. Whoever wears it finds a raid ticket in the left pocket, every day, for as long as the house stands.");
        Sell(GreenRoom, OfferType.InboxCampaign, "stage_pass", Large, ("background", Violet)).IgnoreStockHide = true;
        Card("hazel", "Hazel Thornbury", "Has waited for this invitation.", LootItemType.Hero, "r2_earth_warden", 1, Currencies.Honor, 300, limit: 1,
            restocks: false);
        Card("coat_shards", "Meadow Wick Shard x5", "Cut from a very green lantern.", LootItemType.Catalyst, "shard_r2_fire_warden_meadow", 5,
            Currencies.Honor, 150, limit: 1);
        Currency("honoured_guests", "Raid Ticket x3", "With kind regards from the house.", 3, Currencies.RaidTickets, Currencies.Honor, 60, limit: 2);
        Card("rose_shards", "Rose Wick Shard x2", "With thorns, please.", LootItemType.Catalyst, "shard_r2_fire_warden_rose", 2, Currencies.Honor, 60,
            limit: 1);
        foreach (var offer in new[] { "hazel", "coat_shards", "rose_shards", "honoured_guests" }) Sell(GreenRoom, OfferType.Card, offer);
        // The members of a guild share it. Others don't see it.
        Sell(GreenRoom, OfferType.Gacha, Trunks.Wardrobe);
    }

    /// <summary>The first masks of a day are cheap. What they pay for is rare elsewhere.</summary>
    private void WriteMaskStall()
    {
        Currency("mask_found", "Lost Mask", "Nobody knows whose face it is.", 2, Currencies.Masks, Currencies.Gold, 0, limit: 1).BadgeType = BadgeType.Store;
        Currency("masks_1", "Paper Mask", "Still wet at the edges.", 1, Currencies.Masks, Currencies.Gold, 1500, limit: 3, next: "masks_2");
        Currency("masks_2", "Paper Mask", "The queue gets longer.", 1, Currencies.Masks, Currencies.Gold, 4000, limit: 3, next: "masks_3");
        Currency("masks_3", "Paper Mask", "From under the counter.", 1, Currencies.Masks, Currencies.Gold, 9000, limit: 3);
        Sell(MaskStall, OfferType.Card, "mask_found").HideSoldOut = true;
        Sell(MaskStall, OfferType.Card, "masks_1");
        Card("gala_shards", "Gala Sparrow Shard x2", "For duels with a dress code.", LootItemType.Catalyst, "shard_r4_light_duellist_gala", 2,
            Currencies.Masks, 6, limit: 1);
        Card("wisp_shards", "Will-o'-Wisp Shard x2", "It flickers when you look away.", LootItemType.Catalyst, "shard_r2_fire_warden_wisp", 2,
            Currencies.Masks, 6, limit: 1);
        Card("luna_shards", "Luna Moonmoth Shard x2", "Dusty, but it glows.", LootItemType.Catalyst, "shard_r1_dark_moth_luna", 2, Currencies.Masks,
            4, limit: 1);
        Card("masked_thread", "Golden Thread", "It holds the masks on.", LootItemType.Catalyst, "thread_gold", 1, Currencies.Masks, 3, limit: 2);
        Card("masked_scroll", "Scroll of Masks", "Read it with a straight face.", LootItemType.Scroll, "scroll_mask", 1, Currencies.Masks, 2, limit: 3);
        Card("masked_fan", "Moth Wing Fan", "Belongs to somebody who is dancing.", LootItemType.Relic, "moth_wing_fan", 1, Currencies.Masks, 10,
            limit: 1, restocks: false);
        foreach (var offer in new[] { "gala_shards", "wisp_shards", "luna_shards", "masked_thread", "masked_scroll", "masked_fan" }) Sell(MaskStall,
            OfferType.Card, offer);
        Card("gala_costume", "Gala Sparrow", "Tailored overnight, by somebody with six hands.", LootItemType.Skin, "r4_light_duellist_gala", 1,
            Currencies.Masks, 30, limit: 1, restocks: false);
        Sell(MaskStall, OfferType.Card, "gala_costume");
    }

    private void WriteRoyalBox()
    {
        Currency("royal_purse", "Royal Purse", "Nobody counts it.", 2000, Currencies.Gold, Currencies.Gold, 0, limit: 1);
        Card("royal_coat", "Coral Reef Shard x5", "The dragon has chosen the colours.", LootItemType.Catalyst, "shard_r4_water_tamer_coral", 5,
            Currencies.Gold, 15_000, limit: 1);
        Currency("royal_gems", "Box of Gems", "From the lining of the seats.", 20, Currencies.Gems, Currencies.Gold, 5000, limit: 1);
        Sell(RoyalBox, OfferType.Card, "royal_purse", Art, ("picture", "pictures/icons/items/gold_large"));
        Sell(RoyalBox, OfferType.Card, "royal_coat");
        Currency("ovation", "Loud Applause", "50 applause for your level in the Royal Box.", 50, Currencies.Applause, Currencies.Gold, 3000, limit: 2);
        Sell(RoyalBox, OfferType.Card, "ovation");
        Sell(RoyalBox, OfferType.Card, "royal_gems", Art, ("picture", "pictures/icons/items/gems_large"));
    }

    private void WriteGemOffers()
    {
        Currency("lost_gem", "Lost Gem", "Somebody will miss it.", 1, Currencies.Gems, Currencies.Gold, 0, limit: 1).BadgeType = BadgeType.Store;
        Currency("advert_gems", "A Word from the House", "Watch an advert, keep the gems.", 2, Currencies.Gems, Currencies.Gold, 0, limit: 3);
        Currency("gems_1", "A Few Gems", "Found below the seats.", 10, Currencies.Gems, Currencies.Gold, 2500, limit: 1, next: "gems_2");
        Currency("gems_2", "A Few More Gems", "They were well hidden.", 10, Currencies.Gems, Currencies.Gold, 5000, limit: 1, next: "gems_3");
        Currency("gems_3", "The Last Gems", "Then the counter closes for today.", 10, Currencies.Gems, Currencies.Gold, 10_000, limit: 1);
        var jar = Currency(Jar, "Jar of Prisms", "Half as many again as anywhere else.", 54, Currencies.Gems, Currencies.Gold, 9000, limit: 1);
        (jar.BadgeType, jar.DoesNotRestock) = (BadgeType.Store, true);
        Currency("medal_gems", "Set in Silver", "Out of an old medal.", 10, Currencies.Gems, Currencies.Honor, 100, limit: 1);
    }

    private void WriteGemCounter(string shop)
    {
        // Nobody reads about a pass in a battle.
        if (shop == GemCounter)
        {
            Sell(shop, OfferType.GemPass, GemPass, Large, ("background", Teal)).IgnoreStockHide = true;
            Sell(shop, OfferType.Subscription, RoyalSeat, Large, ("background", Violet)).IgnoreStockHide = true;
        }
        // The home page advertises this offer and opens the shop for it, so only the passes are above it.
        Sell(shop, OfferType.Card, Jar, Art, ("picture", "pictures/home/jar"));
        foreach (var gems in Data.GemOffers.Keys) Sell(shop, OfferType.Gem, gems);
        if (shop == GemCounter) Sell(shop, OfferType.Gacha, Trunks.Welcome);
        Sell(shop, OfferType.Card, "lost_gem");
        // A battle is no place for an advert, except after a defeat.
        if (shop == GemCounter) Sell(shop, OfferType.Card, "advert_gems", Art, ("picture", "pictures/icons/items/gems_small")).IncentivizedAd = true;
        Sell(shop, OfferType.Card, "gems_1", Art, ("picture", "pictures/icons/items/gems_small"));
        Sell(shop, OfferType.Card, "medal_gems", Art, ("picture", "pictures/icons/items/gems_middle"));
    }

    /// <param name="restock">In minutes.</param>
    /// <param name="price">In gems, for a restock before its time; 0 if that isn't possible.</param>
    private Store Shop(string id, string name, List<string> currencies, double restock, int price)
    {
        Data.StoreInventories[id] = [];
        return Data.Stores[id] = Members.Complete(new Store
        {
            StoreId = id, Display = Text(name), CurrencyIds = currencies, RestockTimerMinutes = restock, RestockCurrencyId = Currencies.Gems,
            RestockCurrencyAmount = price, Gate2 = new() { NoOp = new() },
        });
    }

    /// <param name="limit">The purchases until the next restock; 0 for any number.</param>
    /// <param name="next">The offer that follows when this one is sold out.</param>
    private CardOffer Currency(string id, string name, string description, int amount, string currency, string costCurrency, int cost, int limit,
        string next = "") =>
        Card(id, name, description, LootItemType.Currency, currency, amount, costCurrency, cost, limit, next: next);

    private CardOffer Card(string id, string name, string description, LootItemType type, string item, int amount, string currency, int cost,
        int limit, bool restocks = true, string next = "") =>
        Data.CardOffers[id] = Members.Complete(new CardOffer
        {
            CardOfferId = id, Name = Text(name), Description = Text(description), BadgeType = BadgeType.Nothing, CurrencyId = currency,
            CurrencyCost = cost, MaxInventory = limit,
            UnlockCardOfferId = next, DoesNotRestock = !restocks, ProductType = type, ProductId = item, ProductAmount = amount,
            DisplayPrePurchaseDialog = currency == Currencies.Gems, DisplayRewardsReceived = type != LootItemType.Currency, Gate2 = new() { NoOp = new() },
        });

    /// <summary>Adds an inbox campaign that is sold, and claimed on its shelf.</summary>
    /// <param name="claims">How often it pays, or <see cref="Endless"/>.</param>
    /// <param name="minutes">The time between two claims.</param>
    private void Campaign(string id, string name, string details, int claims, int minutes, Reward pays, string picture, string currency, int cost)
    {
        Data.InboxCampaigns[id] = Members.Complete(new InboxCampaign
        {
            InboxCampaignId = id, Display = Text(name), RedeemMessage = Text(details), IconAssetId = AssetOf(picture),
            ClaimIntervalMinutes = minutes, RecapSeconds = minutes * 60, TotalClaims = claims,
            DisplayOrder = Data.InboxCampaigns.Count, BadgeType = BadgeType.Inbox, ShowFXAssetId = AssetOf("templates/reveals/gift"),
            Gate2 = new() { NoOp = new() },
        });
        // An endless campaign repeats its only step. The last gift of the others is greater.
        Rules.CampaignSteps[id] =
            [.. Enumerable.Range(1, Math.Max(1, claims))
            .Select(claim => new Server.CampaignStep([claim == claims ? new(pays.Id, pays.Type, 3 * pays.Amount) : pays], claim == claims))];
        CampaignOffer(id, name, details, picture, currency, cost);
    }

    private void CampaignOffer(string campaign, string name, string details, string picture, string currency, int cost) =>
        (Data.InboxCampaignOffers ??= [])[campaign] = Members.Complete(new InboxCampaignOffer
        {
            OfferId = campaign, InboxCampaignId = campaign, Display = Text(name), Details = Text(details), PackImageAssetId = AssetOf(picture),
            CurrencyId = currency, CurrencyCost = cost, Gate2 = new() { NoOp = new() },
        });

    /// <summary>Lets a campaign be sold on a screen of its own.</summary>
    private void Explain(string campaign, string picture, string text)
    {
        var offer = Data.InboxCampaignOffers![campaign];
        offer.BuySceneId = campaign;
        AddTemplate(campaign, ("picture", AssetOf(picture)), ("text", text), ("offer", offer.OfferId));
        Data.DownloadableScenes[campaign] = Members.Complete(new DownloadableScene
        {
            DownloadableSceneID = campaign, Title = offer.Display, AssetId = AssetOf("templates/store/campaign"), TemplateIds = [campaign],
            ShowHud = true, ShowNav = true,
            CurrencyIds = [offer.CurrencyId], TemplatePrefetch = [new(TemplateSymbolType.Sprite, picture)],
        });
    }

    /// <param name="template">The view in the shop, if it isn't the usual one, and the symbols of that view.</param>
    private StoreInventoryItem Sell(string shop, OfferType type, string offer, string template = "", params (string Symbol, string Text)[] symbols)
    {
        var shelf = Data.StoreInventories[shop];
        List<string> templates = symbols.Length > 0 ? [AddTemplate($"{shop}_{offer}", symbols)] : [];
        shelf.Add(Members.Complete(new StoreInventoryItem
        {
            StoreId = shop, OfferType = type, OfferId = offer, DisplayOrder = shelf.Count, AssetId = template, TemplateIds = templates,
            Gate2 = new() { NoOp = new() },
            TemplatePrefetch =
                [.. symbols.Where(symbol => symbol.Symbol is "background" or "picture")
                .Select(symbol => new TemplatePrefetch(TemplateSymbolType.Sprite, AssetOf(symbol.Text)))],
        }));
        return shelf[^1];
    }

    /// <summary>Converts a day to a time for schedules, which count in whole seconds.</summary>
    private static DateTimeUTC Morning(int day)
    {
        var moment = DateTimeUTC.FromDateTime(new DateTime(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc).AddDays(day));
        moment.Unix /= 1000;
        return moment;
    }
}
