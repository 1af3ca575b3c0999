using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the shop as players see it, with the server behind it.</summary>
public sealed class ShelfTests : ScreenTest
{
    private const string Purse = "purse", Ticket = "tickets_1";

    /// <summary>Stands still, so that the shelves change only when a test wants it.</summary>
    private DateTime _now = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    public ShelfTests()
    {
        Game.SetClock(() => _now);
        Game.Change(player => player.Grant(new Reward(Gold, LootItemType.Currency, 50_000)));
    }

    private static string Gold => "gold";

    [Fact]
    public void A_slow_double_click_on_the_gems_leaves_their_shop_open()
    {
        Open(new MainMenuSceneModel());
        var place = World.Pointer.PlaceOf(ChromeManager.Instance.Chrome.GamerHudBar.GemButton.Object);
        World.Tap(place);
        Driver.Pass(0.5);
        World.Tap(place);
        Settle();
        Assert.True(ModalManager.Instance.ModalIsActive);
        World.Tap(place);
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_shelf_sells_out_steps_up_and_restocks_while_one_watches()
    {
        OpenStore("prop_room");
        var gold = Me.Currencies![Gold].Amount;
        Buy(Purse);
        Assert.Equal(gold + 500, Me.Currencies[Gold].Amount);
        Assert.True(TileOf(Purse).SoldOutSign!.Active);

        Buy(Ticket);
        Assert.Equal("3,000", TileOf("tickets_2").BuyButton!.PriceText.Text);

        _now += TimeSpan.FromDays(1);
        Game.SyncClock();
        Settle();
        Assert.False(TileOf(Purse).SoldOutSign!.Active);
        Assert.Equal("1,500", TileOf(Ticket).BuyButton!.PriceText.Text);
    }

    [Fact]
    public void An_open_shop_follows_a_new_release()
    {
        OpenStore("prop_room");
        Assert.Contains(Driver.Below<StoreView>()[0].Items, static item => item.OfferId == Purse);
        Data.Stores["prop_room"].Items.RemoveAll(static item => item.OfferId == Purse);
        ConfigManager.Instance.Use(Data);
        Settle();
        Assert.DoesNotContain(Driver.Below<StoreView>()[0].Items, static item => item.OfferId == Purse);
    }

    [Fact]
    public void An_open_shop_shows_what_a_new_rank_unlocks()
    {
        Data.Stores["prop_room"].Items.Single(static item => item.OfferId == Purse).Gate2 = new() { Rank = new() { Show = Me.Stats!.Level + 2 } };
        OpenStore("prop_room");
        Assert.DoesNotContain(Driver.Below<StoreView>()[0].Items, static item => item.OfferId == Purse);
        Game.Change(static player => player.Stats.Level++);
        Settle();
        Assert.Contains(Driver.Below<StoreView>()[0].Items, static item => item.OfferId == Purse);
    }

    [Fact]
    public void An_empty_shop_still_shows_when_it_restocks()
    {
        var items = Data.Stores["prop_room"].Items;
        items.RemoveAll(static item => item.OfferId != Purse);
        items[0].HideSoldOut = true;
        OpenStore("prop_room");
        Buy(Purse);
        var shop = Driver.Below<StoreView>()[0];
        Assert.Empty(shop.Items);
        Assert.True(shop.Timer!.Object.ActiveInTree);
    }

    [Fact]
    public void An_offer_that_a_release_has_removed_is_not_bought()
    {
        Open(new MainMenuSceneModel());
        Game.Change(static player => player.Grant(new Reward("gems", LootItemType.Currency, 500)));
        Driver.Pass(1);
        var removed = Data.CardOffers["more_tickets"];
        Data.CardOffers.Remove("more_tickets");
        OffersManager.Instance.Buy(removed);
        Settle();
        Assert.True(Shows("OFFER CHANGED"));
    }

    /// <param name="hasAsked">Whether the screen has asked the player itself, for example before a mission.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_offer_is_not_bought_for_another_price_than_the_player_has_seen(bool hasAsked)
    {
        Open(new MainMenuSceneModel());
        var (shown, gold) = (Data.CardOffers[Ticket], Me.Currencies![Gold].Amount);
        Data.CardOffers[Ticket] = new() { CardOfferId = Ticket, CurrencyId = shown.CurrencyId, CurrencyCost = shown.CurrencyCost + 1 };
        if (hasAsked) OffersManager.Instance.StartRoutine(OffersManager.Instance.BuyCard(shown, Scene.MainMenu, ""));
        else OffersManager.Instance.Buy(shown);
        Settle();
        Assert.True(Shows("OFFER CHANGED"));
        Assert.Equal(gold, Me.Currencies[Gold].Amount);
    }

    [Fact]
    public void Players_can_leave_the_shop_while_they_pay()
    {
        OpenStore("prop_room");
        ScrollTo(Purse);
        var gold = Me.Currencies![Gold].Amount;
        World.Tap(TileOf(Purse).BuyButton!.Object);
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Settle();
        Assert.Equal((gold + 500, Scene.MainMenu), (Me.Currencies[Gold].Amount, SceneManager.Instance.CurrentScene));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_gem_store_keeps_its_scroll_position_while_another_modal_is_open()
    {
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(StoreGemsSceneModel.GemStore());
        Settle();
        Shelf().VerticalNormalizedPosition = 0.3f;
        ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
        Settle();
        ModalManager.Instance.PopModal();
        Settle();
        Assert.Equal(0.3f, Shelf().VerticalNormalizedPosition, 0.01f);

        TableRect Shelf() => Driver.Below<CurrencyStoreController>().Single().StoreView.Table!;
    }

    [Fact]
    public void Tiles_stand_in_the_order_of_display_whatever_their_width()
    {
        // Puts the wide tiles below the others.
        Data.Stores["green_room"].Items.Reverse();
        OpenStore("green_room");
        var tiles = from tile in Driver.Below<TemplateStoreItemView>()
                    let place = World.Pointer.PlaceOf(tile.Object)
                    orderby -MathF.Round(place.Y), place.X
                    select tile.Item!.OfferId;
        Assert.Equal(Data.Stores["green_room"].GetAvailableItems().Select(static item => item.OfferId), tiles);
    }

    [Fact]
    public void The_timer_of_a_store_does_not_cover_its_first_tiles_in_a_low_window()
    {
        World.Screen.Height = World.Screen.Width * 5 / 3;
        OpenStore("luggage_office");
        Assert.Empty(Driver.Below<StoreTimer>());
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0, animate: false);
        Settle();
        Assert.Single(Driver.Below<StoreTimer>());
    }

    [Theory]
    [InlineData(GateOp.OR)]
    [InlineData(GateOp.NOT)]
    public void A_pack_that_a_shop_also_sells_without_an_event_can_be_bought_then(GateOp operation)
    {
        Game.Change(static player => player.Grant(new Reward("gems", LootItemType.Currency, 50)));
        var item = KeepOnly("prop_room", "sunrise_trunk");
        item.Gate2 = new() { Operator = new(operation, [During("later", 1000, 2000), new() { NoOp = new() }]) };
        OpenStore("prop_room");
        Buy(item.OfferId);
        Assert.Equal(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
        Press("50");
        Driver.Until(static () => SceneManager.Instance.SceneController?.SceneModel is GachaResultsModel { Prizes.Count: > 0 }, "the contents");
    }

    [Fact]
    public void A_pack_for_an_event_or_a_rank_is_sold_to_everybody_during_the_event()
    {
        var pack = Data.GachaOffers["sunrise_trunk"];
        pack.Gate2 = new() { Operator = new(GateOp.OR, [During("now", -1000, 1000), new() { Rank = new() { Unlock = 40 } }]) };
        Assert.True(Data.IsSold(pack, Me));
    }

    [Theory]
    [InlineData(false, "UNLOCKS AT RANK 40")]
    [InlineData(true, "This takes level 2 in the Royal Box.")]
    public void A_locked_offer_names_the_rank_or_level_that_the_player_lacks(bool isForSubscribers, string text)
    {
        Game.Change(player => player.Profile.VipInfo!.Active = isForSubscribers);
        KeepOnly("prop_room", Purse).Gate2 = isForSubscribers ? new() { VipSubscription = new(VipStatus.Either) { Unlock = 2 } }
            : new() { Rank = new() { Unlock = 40 } };
        OpenStore("prop_room");
        Buy(Purse);
        Assert.True(Shows(text));
    }

    [Fact]
    public void A_store_that_closes_and_restocks_counts_down_to_both()
    {
        Data.Stores["prop_room"].Gate2 = During("test_festival", begins: -20, ends: TimeSpan.FromDays(3).TotalSeconds);
        Data.StoreInventories["prop_room"].ForEach(static item => item.Gate2 = null);
        OpenStore("prop_room");
        var timer = Driver.Below<StoreTimer>().Single();
        Assert.StartsWith("Restocks in: 23h", timer.RestockTimer.Object.Need<Label>().Text);
        Assert.StartsWith("Ends in: 2d", timer.EndTimer.Object.Need<Label>().Text);
    }

    [Theory]
    [InlineData(-20, "Restocks in: 11h")]
    [InlineData(500, "New Offers in: 08m")]
    public void A_store_promises_new_offers_only_if_a_festival_brings_some(double secondsToFestival, string text)
    {
        Data.StoreInventories["prop_room"].ForEach(static item => item.Gate2 = null);
        Data.StoreInventories["prop_room"].Find(static item => item.OfferId == Purse)!.Gate2 = During("test_festival", secondsToFestival, ends: 1000);
        OpenStore("prop_room");
        Assert.StartsWith(text, Driver.Below<StoreTimer>().Single().RestockTimer.Object.Need<Label>().Text);
    }

    [Fact]
    public void A_closed_store_neither_promises_nor_sells_a_restock_and_leads_back()
    {
        Open(new MainMenuSceneModel());
        Data.Stores["prop_room"].Gate2 = During("test_festival", begins: 60, ends: 120);
        SceneManager.Instance.PushScene(new StoreCurrenciesSceneModel("prop_room"));
        Driver.Until(() => Shows("This shop is closed"), "the sign");
        Assert.False(Shows("Restock") || Driver.Below<StoreTimer>().Exists(static timer => timer.IsShown));
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_later_step_is_not_sold_any_more_after_a_restock()
    {
        Game.Send(new PurchaseOfferRequest("attic_trunk", OfferType.Gacha));
        Open(NavigationUtil.Need("GachaDetails/attic_trunk_2"));
        var button = Driver.Below<GachaBuyButton>().Single();
        Assert.True(button.IsUsable);
        _now += TimeSpan.FromDays(1);
        Game.SyncClock();
        Driver.Pass(1);
        Assert.False(button.IsUsable);
    }

    [Fact]
    public void A_pack_whose_sale_has_just_ended_is_not_opened()
    {
        Game.Send(new PurchaseOfferRequest("attic_trunk", OfferType.Gacha));
        Open(NavigationUtil.Need("GachaDetails/attic_trunk_2"));
        var button = Driver.Below<GachaBuyButton>().Single();
        _now += TimeSpan.FromDays(1);
        Game.SyncClock();
        // Before the button is updated.
        World.Tap(button.Object);
        Settle();
        Assert.True(Shows("OFFER CHANGED"));
        Assert.DoesNotContain($"{ErrorReason.RequestSpecific}", Game.Failures);
    }

    [Fact]
    public void A_tile_follows_the_event_of_its_pack()
    {
        var item = Data.StoreInventories["luggage_office"].Find(static item => item.OfferId == "moth_ball")!;
        var pack = item.Gacha!;
        item.Gate2 = null;
        pack.Gate2 = During("test_festival", begins: 30, ends: 60, margin: 100);
        pack.Gate2.Event!.Phases = EventPhases.PreviewMainRecap;
        OpenStore("luggage_office");
        Assert.Equal("SOON", TileOf(pack.GachaOfferId).BuyButton!.PriceText.Text);
        _now += TimeSpan.FromSeconds(31);
        Game.SyncClock();
        Settle();
        Assert.NotEqual("SOON", TileOf(pack.GachaOfferId).BuyButton!.PriceText.Text);
    }

    [Fact]
    public void A_free_pack_costs_0_in_the_shop_and_shows_no_claims()
    {
        var pack = Data.GachaOffers["hatbox"];
        (pack.CurrencyId, pack.CurrencyCost) = (Data.Settings.HonorPointsCurrencyId, 0);
        OpenStore("prop_room");
        var tile = TileOf(pack.GachaOfferId);
        Assert.Equal(("0", true, ""), (tile.BuyButton!.PriceText.Text, tile.BuyButton.CurrencyImage.Object.Active, tile.StockText!.Text));
        Open(NavigationUtil.Need($"GachaDetails/{pack.GachaOfferId}"));
        var price = Driver.Below<GachaBuyButton>().Single().Object.Need<OfferBuyButton>();
        Assert.Equal(("OPEN NOW", false), (price.PriceText.Text, price.CurrencyImage.Object.Active));
    }

    [Fact]
    public void A_template_shows_the_last_step_of_an_offer_that_is_sold_out()
    {
        Open(new MainMenuSceneModel());
        var place = new SceneObject("Offer", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        var (view, element) = (place.Add(new StoreOfferView()), place.Add(new TemplateStoreOfferView { StoreId = "prop_room", OfferId = Ticket }));
        var steps = Me.CardOffersPurchased = [];
        Me.OffersUpdated(forceUpdate: true);
        for (var step = Data.CardOffers[Ticket]; step is not null; step = Data.CardOffers.GetValueOrDefault(step.UnlockCardOfferId ?? ""))
        {
            element.Setup(null, new LiteralTemplateSource(), element);
            Assert.Equal(step.CardOfferId, view.Item!.OfferId);
            steps[step.CardOfferId] = step.MaxInventory;
        }
        element.Setup(null, new LiteralTemplateSource(), element);
        Assert.Equal(steps.Keys.Last(), view.Item!.OfferId);
    }

    /// <param name="isStoreClosed">Whether the store only opens when the event begins.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_offer_in_a_template_follows_the_event_of_its_pack(bool isStoreClosed)
    {
        var pack = Data.GachaOffers["moth_ball"];
        Data.StoreInventories["luggage_office"].Find(static item => item.OfferId == "moth_ball")!.Gate2 = null;
        pack.Gate2 = During("test_festival", begins: 5, ends: 60, margin: 100);
        pack.Gate2.Event!.Phases = EventPhases.PreviewMainRecap;
        if (isStoreClosed) Data.Stores["luggage_office"].Gate2 = new() { Event = new(["test_festival"], EventPhases.Main) };
        Open(new MainMenuSceneModel());
        var view = World.Service<Assets>().Get<ObjectTemplate>("templates/gallery/offer")
            .Make(SceneManager.Instance.SceneController!.SceneObject).Add<TemplateAssetView>();
        view.Object.Add(new TemplateStoreOfferView { StoreId = "luggage_office", OfferId = pack.GachaOfferId });
        view.Setup(null, []);
        var price = view.Object.Need<StoreOfferView>().BuyButton!.PriceText;
        Assert.Equal("SOON", price.Text);
        _now += TimeSpan.FromSeconds(6);
        Game.SyncClock();
        Driver.Pass(6);
        Assert.NotEqual("SOON", price.Text);
    }

    [Fact]
    public void An_offer_in_a_template_respects_the_condition_beside_it()
    {
        Open(new MainMenuSceneModel());
        var place = new SceneObject("Offer", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        var view = place.Add<LiteralTemplateSource>();
        var (condition, offer) = (place.Add(new TemplateAssetVisibilityFlag()), place.Add(new TemplateStoreOfferView { StoreId = "prop_room" }));
        place.Add(new StoreOfferView());
        string Show(string flag, string id)
        {
            (condition.Flag, offer.OfferId) = (flag, id);
            condition.Setup(null, view, view);
            offer.Setup(null, view, view);
            return place.Active ? "shown" : "hidden";
        }
        Assert.Equal(["shown", "hidden", "hidden", "hidden", "shown"],
            [Show("YES", Ticket), Show("", Ticket), Show("YES", "not on sale"), Show("YES", "not on sale"), Show("YES", Ticket)]);
    }

    /// <summary>The second one is only in packs.</summary>
    [Theory]
    [InlineData("r2_earth_warden", OfferType.Card)]
    [InlineData("r1_fire_seer", OfferType.Gacha)]
    public void A_template_shows_where_a_hero_is_sold(string hero, OfferType type)
    {
        Open(new MainMenuSceneModel());
        var place = new SceneObject("Offer", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        var (view, element) = (place.Add(new StoreOfferView()), place.Add(new TemplateHeroWhereToFindStore { HeroId = hero }));
        element.Setup(null, new LiteralTemplateSource(), element);
        Assert.Equal(type, view.Item!.OfferType);
    }

    [Theory]
    [InlineData("green_room", "coat_shards",
        "The artists here want 150 Honour. You need 150 more. Raid bosses and this week's quests bring some.")]
    [InlineData("haberdasher", "haberdasher_shard_r2_fire_warden_frost", "It costs 4 Costume Dust. You need 4 more.")]
    public void Players_read_how_much_they_lack(string store, string offer, string text)
    {
        OpenStore(store);
        ScrollTo(offer);
        World.Tap(TileOf(offer).BuyButton!.Object);
        Settle();
        Assert.True(Shows(text));
    }

    /// <summary>The second one is sold for money.</summary>
    [Theory]
    [InlineData("name_tag", "Buy A New You for 40 Gems?")]
    [InlineData("honey_costume", "Buy A New You for €1.99?")]
    public void A_question_before_a_purchase_has_the_name_that_the_store_gives_an_offer(string offer, string question)
    {
        KeepOnly("prop_room", offer).Display = new() { Value = "A New You" };
        Data.CardOffers[offer].DisplayPrePurchaseDialog = true;
        Game.Change(static player => player.Grant(new Reward("gems", LootItemType.Currency, 40)));
        OpenStore("prop_room");
        Buy(offer);
        Assert.Equal("A New You", TileOf(offer).NameText!.Text);
        Assert.True(Shows(question));
        Assert.False(PopupManager.Instance.PopupIsActive);
    }

    [Theory]
    [InlineData("prop_room", "hatbox", false, Scene.GachaDetails, "The Hatbox")]
    [InlineData("prop_room", "hatbox", true, Scene.StoreCurrencies, "The Prop Room")]
    [InlineData("prop_room", "honey_costume", false, Scene.SkinDetails, "The Prop Room")]
    [InlineData("green_room", "stage_pass", false, Scene.DownloadableScene, "A Pass for Life")]
    public void The_picture_of_an_offer_leads_to_its_details(string store, string offer, bool isBoughtInline, Scene scene, string title)
    {
        KeepOnly(store, offer).InlinePurchase = isBoughtInline;
        OpenStore(store);
        World.Tap(TileOf(offer).InspectButton!.Object);
        Settle();
        Assert.Equal((scene, true), (SceneManager.Instance.CurrentScene, Shows(title)));
    }

    [Fact]
    public void A_view_without_an_offer_can_stand_on_a_shelf()
    {
        var (item, banner) = (KeepOnly("prop_room", Purse), Data.Stores["royal_box"]);
        (item.AssetId, item.TemplateIds, item.TemplatePrefetch) = (banner.AssetId, banner.TemplateIds, banner.TemplatePrefetch);
        OpenStore("prop_room");
        SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.True(Shows("It sells what nobody else gets to see."));
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Empty(Game.Errors());
    }

    [Theory]
    [InlineData("green_room", "coat_shards", "r2_fire_warden_meadow")]
    [InlineData("haberdasher", "haberdasher_shard_r2_fire_warden_frost", "r2_fire_warden_frost")]
    [InlineData("royal_box", "ovation", null)]
    public void Shops_hide_what_would_bring_the_player_nothing(string shop, string offer, string? costume)
    {
        var item = Data.StoreInventories[shop].Single(item => item.OfferId == offer);
        Assert.True(Gate2Helpers.ShouldShow(item.Gate2));
        Game.Change(player =>
        {
            if (costume is not null) player.Grant(new Reward(costume, LootItemType.Skin, 1));
            else player.Stats.VipLevel = Data.VipLevelCurve.Count - 1;
        });
        Assert.False(Gate2Helpers.ShouldShow(item.Gate2));
    }

    [Fact]
    public void Dust_buys_something_each_day_also_for_owners_of_all_costumes()
    {
        Game.Change(static player =>
        {
            foreach (var costume in player.Game.Config.Skins.Keys) player.Grant(new Reward(costume, LootItemType.Skin, 1));
            player.Grant(new Reward("dust", LootItemType.Currency, 100));
        });
        var offers = Data.StoreInventories["haberdasher"].FindAll(static item =>
            Data.CardOffers[item.OfferId].CurrencyId == "dust" && Gate2Helpers.ShouldShow(item.Gate2));
        var offer = Data.CardOffers[Assert.Single(offers).OfferId];
        // Heroes, relics and scrolls can be sold.
        Assert.Equal(LootItemType.Catalyst, offer.ProductType);
        for (var left = offer.MaxInventory; left > 0; left--) Assert.Null(Game.Refusal(new PurchaseOfferRequest(offer.CardOfferId, OfferType.Card)));
        Assert.NotNull(Game.Refusal(new PurchaseOfferRequest(offer.CardOfferId, OfferType.Card)));
        _now += TimeSpan.FromDays(1);
        Game.SyncClock();
        Assert.Null(Game.Refusal(new PurchaseOfferRequest(offer.CardOfferId, OfferType.Card)));
    }

    [Fact]
    public void A_sheet_shows_the_next_step_after_a_purchase_with_a_question()
    {
        Game.Change(static player => player.Grant(new Reward("gems", LootItemType.Currency, 100)));
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(new StoreStaminaSceneModel());
        Settle();
        World.Tap(TileOf("second_wind").BuyButton!.Object);
        Settle();
        // The sheet is back before the response.
        var slow = Game.Server.Faults.Inject(FaultKind.Stall, ProtocolConstants.PurchaseOfferUrl);
        World.Tap(Driver.Below<Label>().Single(static label => label.Text == "BUY").Object);
        Driver.Pass(2);
        slow.Release();
        Settle();
        Assert.Equal("20", TileOf("third_wind").BuyButton!.PriceText.Text);
    }

    [Fact]
    public void A_tap_counts_although_the_shelf_is_refreshed_during_it()
    {
        OpenStore("prop_room");
        ScrollTo(Purse);
        var (gold, button) = (Me.Currencies![Gold].Amount, World.Pointer.PlaceOf(TileOf(Purse).BuyButton!.Object));
        World.Press(button);
        SceneManager.Instance.RefreshCurrentScene();
        World.Release(button);
        Settle();
        Assert.Equal(gold + 500, Me.Currencies[Gold].Amount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_shelf_without_a_table_loads_its_tiles_and_keeps_them(bool isHiddenAtFirst)
    {
        Open(new MainMenuSceneModel());
        var row = new SceneObject("Row", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        var heading = new SceneObject("Heading", row, layout: true);
        row.Add<HorizontalGroup>();
        var shelf = row.Add(new StoreView { ItemGroup = row, LoadsOnDemand = true });
        row.Active = !isHiddenAtFirst;
        shelf.Setup(Data.Stores["prop_room"], null);
        row.Active = true;
        Assert.Equal([heading], row.Children.Where(static child => child.Active));
        Settle();
        var offers = Data.Stores["prop_room"].GetAvailableItems().ConvertAll(static item => item.OfferId);
        Assert.Equal(offers, Tiles().ConvertAll(static tile => tile.Item!.OfferId));

        var former = Tiles();
        shelf.RefreshView();
        Assert.Equal(former, Tiles());
        Data.Stores["prop_room"].Gate2 = During("test_festival", begins: -20, ends: -10);
        shelf.RefreshView();
        Assert.Equal([heading], row.Children.Where(static child => child.Active));

        List<TemplateStoreItemView> Tiles() => row.GetAllBelow<TemplateStoreItemView>();
    }

    [Fact]
    public void A_new_item_brings_its_own_picture_for_a_tile_that_is_loaded()
    {
        Open(new MainMenuSceneModel());
        var row = new SceneObject("Row", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        var (shelf, store) = (row.Add(new StoreView { ItemGroup = row, LoadsOnDemand = true }), Data.Stores["gem_counter"]);
        var late = store.Items.Find(static item => item.OfferId == "medal_gems")!;
        Assert.Contains(store.GetAvailableItems(), item => item != late && item.AssetId == late.AssetId);
        var always = late.Gate2;
        late.Gate2 = During("test_festival", begins: -20, ends: -10);
        shelf.Setup(store, null);
        Settle();
        Assert.DoesNotContain(late, shelf.Items);

        late.Gate2 = always;
        shelf.RefreshView();
        Settle();
        var tile = row.GetAllBelow<TemplateStoreItemView>().Find(tile => tile.Item == late)!;
        Assert.NotNull(tile.Object.NeedBelow<TemplateAssetImage>().Object.Need<Image>().Picture);
    }

    [Fact]
    public void A_shop_that_ends_while_one_is_in_it_closes_once()
    {
        OpenStore("prop_room");
        var festival = During("test_festival", begins: -10, ends: 20);
        Data.Stores["green_room"].Gate2 = festival;
        Open(new StoreCurrenciesSceneModel("green_room"));
        Game.Pass(15);
        Assert.Equal("green_room", (SceneManager.Instance.CurrentSceneModel as StoreCurrenciesSceneModel)?.StoreId);
        Game.Pass(10);
        Settle();
        Assert.Equal("prop_room", (SceneManager.Instance.CurrentSceneModel as StoreCurrenciesSceneModel)?.StoreId);
    }

    [Fact]
    public void A_pass_is_sold_on_a_screen_of_its_own()
    {
        Game.Change(player => player.Grant(new Reward("honor", LootItemType.Currency, 700)));
        OpenStore("green_room");
        Buy("stage_pass");
        Assert.Equal((Scene.DownloadableScene, 700), (SceneManager.Instance.CurrentScene, Me.Currencies!["honor"].Amount));
        Press("600");
        Assert.Equal(100, Me.Currencies["honor"].Amount);
        Assert.True(Me.InboxCampaignClaims!.ContainsKey("stage_pass"));
    }

    /// <summary>The free one vanishes, and the next one moves to its place.</summary>
    [Fact]
    public void A_double_tap_on_a_free_item_does_not_buy_the_next_one()
    {
        OpenStore("mask_stall");
        var (place, gold) = (World.Pointer.PlaceOf(TileOf("mask_found").BuyButton!.Object), Me.Currencies!["gold"].Amount);
        for (var taps = 0; taps < 3; taps++)
        {
            World.Tap(place);
            Driver.Pass(0.25);
        }
        Settle();
        Assert.Equal((2, gold), (Me.Currencies["masks"].Amount, Me.Currencies["gold"].Amount));
    }

    /// <summary>The mouse is already there when the response to the first purchase arrives.</summary>
    [Fact]
    public void The_item_beside_a_bought_one_can_be_bought_at_once()
    {
        OpenStore("prop_room");
        ScrollTo(Purse);
        var (place, gold) = (World.Pointer.PlaceOf(TileOf(Purse).BuyButton!.Object), Me.Currencies![Gold].Amount);
        World.Tap(TileOf(Ticket).BuyButton!.Object);
        World.MoveTo(place);
        Driver.Pass(0.3);
        World.Tap(place);
        Settle();
        Assert.Equal(gold - 1500 + 500, Me.Currencies[Gold].Amount);
    }

    [Fact]
    public void A_paid_restock_fills_the_shelf_again()
    {
        OpenStore("prop_room");
        Buy(Purse);
        World.Tap(TileOf(Purse).RestockButton!.Object);
        Settle();
        var gems = Me.Currencies!["gems"].Amount;
        Press("RESTOCK");
        Assert.Equal(gems - 20, Me.Currencies["gems"].Amount);
        Assert.False(TileOf(Purse).SoldOutSign!.Active);
    }

    [Fact]
    public void A_restock_can_cost_a_currency_that_all_players_share()
    {
        Data.Currencies["honor"].IsGlobal = true;
        (Me.GlobalCurrencies ??= [])["honor"] = new("honor", rechargeRate: 0, amount: 123, max: 200);
        var store = Data.Stores["prop_room"];
        (store.CurrencyIds, store.RestockCurrencyId, store.RestockCurrencyAmount) = (["honor"], "honor", 100);
        OpenStore("prop_room");
        Assert.True(Shows("123"));
        Buy(Purse);
        World.Tap(TileOf(Purse).RestockButton!.Object);
        Settle();
        Assert.False(Driver.Below<RestockView>().Single().ConfirmButton.Disabled);
    }

    [Fact]
    public void Tiles_without_a_restock_button_offer_the_restock_with_the_other_one()
    {
        OpenStore("prop_room");
        Buy(Purse);
        var screen = SceneManager.Instance.SceneController!.SceneObject;
        var tile = screen.Make("gallery/offer").NeedBelow<StoreOfferView>();
        tile.Setup(TileOf(Purse).Item, screen.GetBelow<StoreView>());
        World.Tap(tile.BuyButton!.Object);
        Settle();
        Assert.True(Shows("RESTOCK INVENTORY?"));
    }

    [Fact]
    public void A_shelf_that_filled_during_the_question_is_not_restocked_for_a_price()
    {
        OpenStore("prop_room");
        Buy(Purse);
        World.Tap(TileOf(Purse).RestockButton!.Object);
        Settle();
        _now += TimeSpan.FromDays(1);
        Game.SyncClock();
        Press("RESTOCK");
        Assert.True(Shows("FULL SHELVES"));
        Press("OK");
        Assert.False(TileOf(Purse).SoldOutSign!.Active);
    }

    [Fact]
    public void A_shelf_is_not_restocked_for_another_price_than_the_player_has_seen()
    {
        OpenStore("prop_room");
        Buy(Purse);
        World.Tap(TileOf(Purse).RestockButton!.Object);
        Settle();
        var (gems, price) = (Me.Currencies!["gems"].Amount, Data.Stores["prop_room"].RestockCurrencyAmount);
        Data.Stores["prop_room"] = new() { StoreId = "prop_room", RestockCurrencyId = "gems", RestockCurrencyAmount = price + 1 };
        Data.Stores["prop_room"].Setup(Data);
        Press("RESTOCK");
        Assert.True(Shows("OFFER CHANGED"));
        Assert.Equal(gems, Me.Currencies["gems"].Amount);
    }

    [Fact]
    public void A_refused_restock_tells_why_and_leaves_the_shelf_usable()
    {
        OpenStore("prop_room");
        var store = SceneManager.Instance.SceneController!.SceneObject.NeedBelow<StoreView>();
        store.ShowRestockUI();
        Settle();
        Assert.True(Shows("FULL SHELVES"));
        Press("OK");

        Buy(Purse);
        store.ShowRestockUI();
        Settle();
        Game.Server.Change(state =>
        {
            var player = state.Find(Game.Transport.ActiveSession!.GamerId)!;
            player.TryPay("gems", player.AmountOf("gems"));
        });
        Press("RESTOCK");
        Assert.True(Shows("That costs more than you have right now."));
        Press("CONTINUE");
        Buy(Ticket);
        Assert.Equal("3,000", TileOf("tickets_2").BuyButton!.PriceText.Text);
    }

    [Fact]
    public void A_purchase_can_be_retried_after_the_connection_was_lost()
    {
        OpenStore("prop_room");
        var gold = Me.Currencies![Gold].Amount;
        Game.Server.Faults.Inject(FaultKind.Break, ProtocolConstants.PurchaseOfferUrl, times: 3);
        Buy(Purse);
        Assert.True(Shows("Purchasing..."));
        Press("RETRY");
        Assert.Equal(gold + 500, Me.Currencies[Gold].Amount);
    }

    [Fact]
    public void An_offer_that_has_changed_meanwhile_is_not_bought()
    {
        OpenStore("prop_room");
        var tickets = Me.Currencies!["raid_tickets"].Amount;
        Game.Server.Change(state =>
        {
            var player = state.Find(Game.Transport.ActiveSession!.GamerId)!;
            player.TryPay(Gold, player.AmountOf(Gold));
        });
        Buy(Ticket);
        Assert.True(Shows("That costs more than you have right now."));
        Assert.Equal(tickets, Me.Currencies["raid_tickets"].Amount);
    }

    [Theory]
    [InlineData("first_light", "r2_light_zealot")]
    [InlineData("first_earth", "r2_earth_warden")]
    [InlineData("first_dark", "r2_dark_warden")]
    public void The_hero_of_the_first_pack_can_take_the_lead_without_the_loss_of_an_affinity(string pack, string companion)
    {
        Game.Change(static player => player.Profile.TutorialStates = [Config_TutorialConstants.gacha_1_open]);
        List<string> Team() => [.. Me.TeamGroups![0].Teams[0].HeroIds.Select(static id => Me.Heroes![id].ConfigHeroId)];
        var leader = Team()[0];
        Open(NavigationUtil.Need($"GachaDetails/{pack}"));
        Press("OPEN NOW");
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new PurchaseOfferRequest("first_earth", OfferType.Gacha)));
        Assert.Contains(companion, Team());
        Assert.Equal([Config_TutorialConstants.gacha_2_leader], Me.TutorialStates);
        PackTests.SeeAll(Driver);
        Press("CONTINUE");
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);

        Open(HeroDetailsSceneModel.ForTeam(0, 0, leader));
        Press("SWAP");
        var framed = Driver.Below<HeroCard>().Single(static card => card.Overlays!.Children.Any(static overlay => overlay is { Active: true, Name: "leader" }));
        Assert.Equal(companion, framed.LastConfiguredHero!.ConfigHeroId);
        World.Tap(framed.ButtonAnchor);
        Settle();
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(companion, Team()[0]);
        Assert.Contains(leader, Team());
        Assert.Equal(5, Team().Select(static id => Data.Heroes[id].AffinityId).Distinct().Count());
        Assert.Equal([Config_TutorialConstants.gacha_end, Config_TutorialConstants.fusion_1_upgrade], Me.TutorialStates);
    }

    [Fact]
    public void The_hero_of_the_first_pack_is_not_proposed_in_place_of_a_rarer_leader()
    {
        Game.Change(static player =>
        {
            player.Profile.TeamGroups![0].Teams[0].HeroIds[0] = player.Grant(new Reward("r4_fire_artificer", LootItemType.Hero, 0))!.ProfileId!;
            player.Profile.TutorialStates = [Config_TutorialConstants.gacha_1_open];
        });
        Game.Send(new PurchaseOfferRequest("first_dark", OfferType.Gacha));
        Assert.Equal([Config_TutorialConstants.gacha_end, Config_TutorialConstants.fusion_1_upgrade], Me.TutorialStates);
    }

    [Fact]
    public void A_campaign_is_bought_and_claimed_on_its_shelf()
    {
        Game.Change(player => player.Grant(new Reward("honor", LootItemType.Currency, 200)));
        OpenStore("green_room");
        var gems = Me.Currencies!["gems"].Amount;
        Buy("bouquet_pass");
        Driver.Until(() => Shows("5 gems a night, if you come"), "the poster");
        Press("Tap to go on");
        Assert.Empty(Me.InboxCampaignsToShow!);
        Press("CLAIM");
        Assert.Equal(gems + 5, Me.Currencies["gems"].Amount);
        CloseGift();
        Assert.True(Shows("1 of 10 claimed"));
        Assert.True(TileOf("bouquet_pass").BuyButton!.Object.Get<DarkenButton>()!.Disabled);
    }

    [Fact]
    public void The_presents_of_the_first_week_are_claimed_in_the_shop_until_there_are_none_left()
    {
        OpenStore("prop_room");
        for (var day = 0; day < 7; day++)
        {
            var tile = TileOf("first_week");
            Assert.Equal(($"{day}/7", "CLAIM"), (tile.StockText!.Text, tile.BuyButton!.PriceText.Text));
            Press("CLAIM");
            CloseGift();
            _now += TimeSpan.FromDays(1) + TimeSpan.FromSeconds(5);
            Game.SyncClock();
            Settle();
        }
        Assert.DoesNotContain(Driver.Below<StoreOfferView>(), static view => view.Item?.OfferId == "first_week");
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new PurchaseOfferRequest("first_week", OfferType.InboxCampaign)));
    }

    private void CloseGift()
    {
        Driver.TapBeside();
        Settle();
        // Some gifts contain a crate.
        while (ModalManager.Instance.ModalIsActive) Press("Tap to go on");
    }

    [Fact]
    public void A_campaign_that_has_ended_meanwhile_is_not_claimed()
    {
        OpenStore("prop_room");
        Game.Server.Change(state => state.Find(Game.Transport.ActiveSession!.GamerId)!.CampaignClaims.Remove("first_week"));
        Press("CLAIM");
        Assert.True(Shows("OFFER CHANGED"));
        Assert.DoesNotContain(Driver.Below<StoreOfferView>(), static view => view.Item?.OfferId == "first_week");
    }

    [Fact]
    public void The_trial_opens_the_royal_box_for_three_days()
    {
        OpenStore("royal_box");
        World.Tap(TileOf("royal_purse").BuyButton!.Object);
        Settle();
        Assert.IsType<VipInfoModalModel>(ModalManager.Instance.ModalController?.SceneModel);
        Press("ROYAL BOX");
        Press("TRY IT FOR 3 DAYS");
        Press("OK");
        Press("TO THE SHOP");
        var gold = Me.Currencies![Gold].Amount;
        Buy("royal_purse");
        Assert.Equal(gold + 2000, Me.Currencies[Gold].Amount);

        _now += TimeSpan.FromDays(3);
        Game.Poll();
        Assert.Equal((false, true), (Me.VipInfo!.Active, Me.VipInfo.DisplayLapsed));
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new PurchaseOfferRequest("royal_purse", OfferType.Card)));
    }

    [Fact]
    public void The_subscription_ends_in_time_even_if_the_server_has_not_answered_yet()
    {
        Me.VipInfo = new(active: true, displayLapsed: false, displayActivate: false)
        {
            EndTime = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddMinutes(5)),
        };
        World.Run();
        Assert.True(Me.VipInfo.Active);
        Game.Sleep(TimeSpan.FromMinutes(6));
        World.Run();
        Assert.False(Me.VipInfo.Active);
    }

    [Fact]
    public void A_message_with_presents_pays_once()
    {
        Game.Send(new Protocol.Debug.GiveInboxGiftRequest("from_marlow"));
        var (message, gems) = (Me.InboxMessages![^1], Me.Currencies!["gems"].Amount);
        for (var i = 0; i < 2; i++) Game.Send(new ClaimInboxMessageRequest(message.Id));
        Assert.Equal(gems + 20, Me.Currencies["gems"].Amount);
        Assert.DoesNotContain(Me.InboxMessages, other => other.Id == message.Id);
    }

    private static StoreInventoryItem KeepOnly(string store, string offer)
    {
        Data.Stores[store].Items.RemoveAll(item => item.OfferId != offer);
        return Data.Stores[store].Items.Single();
    }

    private void Buy(string offer)
    {
        ScrollTo(offer);
        World.Tap(TileOf(offer).BuyButton!.Object);
        Settle();
    }

    private void ScrollTo(string offer)
    {
        // Some offers are below the edge of the screen.
        for (var position = 0.9f; position > 0 && TileOf(offer).BuyButton!.Rect is var place
            && World.Renderer.ToScreen(place, place.Box.Center).Y < World.Screen.Height / 10f; position -= 0.1f)
        {
            SceneManager.Instance.SceneController!.ScrollToVerticalPosition(position, animate: false);
            Settle();
        }
    }

    private void OpenStore(string store) => Open(new StoreCurrenciesSceneModel(store));

    private StoreOfferView TileOf(string offer) => Driver.Below<StoreOfferView>().Single(view => view.Item?.OfferId == offer);
}
