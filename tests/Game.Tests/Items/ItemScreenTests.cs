using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class ItemScreenTests : ScreenTest
{
    private static Profile.Relic Own(string kind) => Me.Relics!.Values.First(relic => relic.ConfigRelicId == kind);
    private static Team Team => Me.TeamGroups![0].Teams[0];

    private static List<string> Names() =>
        [.. SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<DarkenButton>().Where(button => !button.Disabled).Select(button => button.Name)];

    [Fact]
    public void A_relic_goes_into_the_team_and_out_of_it_from_its_own_page()
    {
        Have(new("star_lantern", LootItemType.Relic, 3), new("walnut_bed", LootItemType.Relic, 0));
        Open(new MainMenuSceneModel());
        SceneManager.Instance.PushScene(new RelicDetailsSceneModel
        {
            Relics = [Own("star_lantern"), Own("walnut_bed")],
            TeamPosition = 1,
            BottomButtons = [RelicDetailsSceneModel.ButtonType.Equip]
        });
        Settle();
        Press("EQUIP");
        Assert.Equal((Scene.MainMenu, Own("star_lantern").RelicId), (SceneManager.Instance.CurrentScene, Team.RelicIds[1]));

        Open(RelicDetailsSceneModel.ForTeam(0, 0, 1));
        Press("UNEQUIP");
        Assert.DoesNotContain(Own("star_lantern").RelicId, Team.RelicIds);
    }

    [Fact]
    public void A_row_template_of_an_offer_gets_the_offer_and_the_configured_store()
    {
        const string Fan = "moth_wing_fan";
        Data.Assets["row"] = new() { AssetId = "row", AssetPath = "templates/samples/itemOffer" };
        var store = Data.WhereToFindSettings.WhereToFindStore!;
        Data.RelicWhereToFindCardItems[Fan].Single(item => item.StoreId == store).AssetId = "row";
        Open(NavigationUtil.Need($"RelicDetails/{Fan}/1"));
        var offer = Driver.Below<TemplateStoreOfferView>().Single();
        Assert.Equal((store, $"haberdasher_{Fan}"), (offer.StoreId, offer.OfferId));
        Assert.Contains(offer.Object.GetAllBelow<Label>(), static label => label.Text == "Moth Wing Fan");
    }

    [Fact]
    public void A_row_template_on_a_catalysts_page_gets_the_store_of_its_offer()
    {
        const string Shard = "shard_r2_fire_warden_meadow";
        Data.Assets["row"] = new() { AssetId = "row", AssetPath = "templates/samples/itemOffer" };
        Data.CatalystWhereToFindCardItems[Shard].Single(static item => item.StoreId == "green_room").AssetId = "row";
        Open(new CatalystDetailsModel(Shard));
        var offer = Driver.Below<TemplateStoreOfferView>().Single();
        Assert.Equal(("green_room", "coat_shards"), (offer.StoreId, offer.OfferId));
        Assert.Contains(offer.Object.GetAllBelow<Label>(), static label => label.Text == "Meadow Wick Shard x5");
    }

    [Fact]
    public void Paging_shows_the_effects_and_actions_of_the_other_relic()
    {
        Have(new("star_lantern", LootItemType.Relic, 0), new("loaded_die", LootItemType.Relic, 99));
        Open(new RelicDetailsSceneModel
        {
            Relics = [Own("star_lantern"), Own("loaded_die")],
            BottomButtons = [RelicDetailsSceneModel.ButtonType.PowerUp, RelicDetailsSceneModel.ButtonType.Sell]
        });
        Assert.True(Shows("Relic Effects"));
        Assert.Contains("PowerUp", Names());
        SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CardPaginatedScrollRect>().GoToPage(1, snap: true);
        Settle();
        Assert.True(Shows("Gambit Details") && Shows("Gambit Active Skill") && !Shows("Relic Effects"));
        Assert.DoesNotContain("PowerUp", Names());
    }

    [Fact]
    public void A_swipe_over_the_card_turns_to_the_next_relic()
    {
        Have(new("star_lantern", LootItemType.Relic, 0), new("loaded_die", LootItemType.Relic, 99));
        Open(new RelicDetailsSceneModel { Relics = [Own("star_lantern"), Own("loaded_die")] });
        var pager = SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CardPaginatedScrollRect>();
        var from = World.Pointer.PlaceOf(pager.Object);
        World.Drag(from, from - new Vector2(200 * World.Screen.Scale, 0));
        Driver.Pass(1);
        Assert.True(pager.Page == 1 && Shows("Gambit Details"));
    }

    [Fact]
    public void A_relic_is_rebuilt_on_its_page_which_then_shows_the_new_one()
    {
        Have(new("star_lantern", LootItemType.Relic, 3), new("star_lantern", LootItemType.Relic, 9), new("thread_gold", LootItemType.Catalyst, 4),
            new("gold", LootItemType.Currency, 9_000));
        var shown = Me.Relics!.Values.First(relic => relic.Level == 3);
        Open(new RelicDetailsSceneModel { Relics = [.. Me.Relics.Values], RelicIndex = Me.Relics.Values.ToList().IndexOf(shown) });
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0, animate: false);
        Settle();
        Press("CRAFT");
        Assert.True(Shows("WELL MADE!"));
        Press("BRAVO");
        Assert.Equal(("jack_in_the_box", 3), (Me.Relics[shown.RelicId].ConfigRelicId, Me.Relics[shown.RelicId].Level));
        Assert.Equal("jack_in_the_box", Assert.IsType<RelicDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel).CurrentRelic!.ConfigRelicId);
        Assert.True(Shows("Jack-in-the-Box"));
    }

    [Fact]
    public void A_purchase_shows_its_reward_though_a_quest_is_claimed_meanwhile()
    {
        Open(new CatalystDetailsModel("thread_gold", 0));
        World.Service<AutomaticModals>().Muted.Remove(ModalOrder.QuestRewards);
        Press("15");
        Assert.True(Shows("Buy Golden Thread for 15 Gems?"));
        Press("BUY");
        Driver.Pass(2);
        Assert.True(Shows("Purchase Complete"));
    }

    [Fact]
    public void A_refused_craft_tells_so_and_shows_what_is_missing()
    {
        Have(new("thread_silk", LootItemType.Catalyst, 5), new("glue_pot", LootItemType.Catalyst, 2));
        Open(new CatalystDetailsModel("thread_gold", 3));
        // Any response would tell the client of the change.
        Driver.Pass(1);
        Game.Server.Change(state => state.Find(Me.BasicInfo!.GamerId)!.TryPay(LootItemType.Catalyst, "thread_silk", 4));
        Press("CRAFT");
        Assert.True(Shows("RECIPE CHANGED"));
        Press("OK");
        Assert.True(Shows("1/5") && Shows("2/2"));
    }

    [Fact]
    public void A_catalyst_is_crafted_on_its_page_and_its_ingredients_lead_on()
    {
        Have(new("thread_silk", LootItemType.Catalyst, 5), new("glue_pot", LootItemType.Catalyst, 2));
        Open(new CatalystDetailsModel("thread_gold", 3));
        Press("CRAFT");
        Press("BRAVO");
        Assert.True(Shows("0/5") && Shows("0/2"));
        Assert.Equal(1, Me.Catalysts!["thread_gold"]);

        World.Tap(SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CraftingRecipeItemPopup>().Object);
        Settle();
        Assert.True(Shows("Silk Thread") && Shows("5 missing"));
        Press("2,000");
        Press("OK");
        Assert.True(Shows("Silk Thread") && !Shows("5 missing"));
        Press("FIND MORE");
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.True(Shows("BATTLE FOR SILK THREAD") && Shows(Data.Missions["moonlit_meadow_1"].Display!));
    }

    [Fact]
    public void Missions_that_bring_an_item_are_listed_in_the_order_in_which_they_are_played()
    {
        var regions = Content.Campaign.Regions.ToList();
        foreach (var missions in Data.CatalystMissionIdsLookup.Values.Select(static list => list.MissionIds)
            .Concat(Data.HeroMissionIdsLookup.Values.Select(static list => list.MissionIds)))
        {
            var places = missions.Select(id => Data.Missions[id]).Where(static mission => mission.Region is not null)
                .Select(mission => (regions.IndexOf(mission.ParentId), mission.IndexInRegion)).ToList();
            Assert.Equal(places.Order(), places);
        }
    }

    [Fact]
    public void A_mission_that_drops_a_catalyst_can_be_entered_if_it_is_open()
    {
        Open(new CatalystDetailsModel("thread_silk"));
        Press(Data.Missions["moonlit_meadow_2"].Display!);
        Assert.Equal(Scene.CatalystDetails, SceneManager.Instance.CurrentScene);
        Press(Data.Missions["moonlit_meadow_1"].Display!);
        Assert.True(SceneManager.Instance.CurrentScene is Scene.HelperSelection or Scene.BattlePreparation);
    }

    [Fact]
    public void Scrolls_change_places_and_there_are_no_more_than_fit()
    {
        var scrolls = Data.Scrolls.Values.Take(4).ToArray();
        Me.Stats!.MaxScrollsPerTeam = 3;
        var util = new ScrollEquipUtil(Me, null);
        foreach (var scroll in scrolls.Append(scrolls[0])) util.EquipScroll(scroll);
        Assert.Equal(scrolls[..3], util.Scrolls);
        util.SwapScroll(scrolls[0], scrolls[2]);
        Assert.Equal([scrolls[2], scrolls[1], scrolls[0]], util.Scrolls);
        util.SwapScroll(scrolls[1], scrolls[3]);
        util.UnequipScroll(scrolls[0]);
        Assert.Equal([scrolls[2], scrolls[3]], util.Scrolls);
    }

    [Fact]
    public void Every_card_of_the_gear_list_opens_its_page_among_those_of_its_kind()
    {
        Have(new("star_lantern", LootItemType.Relic, 0), new("walnut_bed", LootItemType.Relic, 20), new("loaded_die", LootItemType.Relic, 0));
        Open(new GearListSceneModel());
        Assert.True(Shows("Total Relics & Gambits: 3/100"));
        Press(LocalizedCardStrings.POWER_FORMAT.Format(Own("walnut_bed").DisplayPower));
        Assert.Equal(("walnut_bed", 2), (Assert.IsType<RelicDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel).CurrentRelic!.ConfigRelicId,
            ((RelicDetailsSceneModel)SceneManager.Instance.CurrentSceneModel).Relics.Length));
    }

    [Fact]
    public void Offers_on_an_items_page_can_be_bought_until_they_are_sold_out_and_again_after_the_restock()
    {
        Have(new Reward("gold", LootItemType.Currency, 90_000));
        Open(new CatalystDetailsModel("glue_pot"));
        for (var left = 3; left > 0; left--)
        {
            Assert.True(Shows($"{left} Left"));
            Press("2,000");
            ModalManager.Instance.ClearAllDismissibleModals();
            Settle();
        }
        Assert.Equal(9, Me.Catalysts!["glue_pot"]);
        Assert.False(Shows("2,000"));

        Game.Sleep(TimeSpan.FromDays(1));
        Settle();
        Assert.True(Shows("3 Left"));
    }

    [Fact]
    public void A_relics_page_can_close_while_its_packs_are_restocked()
    {
        Game.Change(static player => player.Stats.Level = 20);
        var relic = Data.Relics.Values.First(static relic => relic.WhereToFindGachas.Count > 0);
        Open(new RelicDetailsSceneModel { Relics = [Profile.Relic.TempRelic(Data, relic.RelicId!, 0, 0)], IsOwned = false });
        Assert.True(Shows("Chance to earn this Relic in these packs"));
        SceneManager.Instance.PushScene(new GearListSceneModel());
        Driver.Until(static () => SceneManager.Instance.AnimatingOutSceneController, "the page to close");
        Game.Sleep(TimeSpan.FromDays(1));
        Settle();
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Offers_for_an_ingredient_come_back_with_the_restock()
    {
        Have(new Reward("gold", LootItemType.Currency, 90_000));
        Open(new CatalystDetailsModel("thread_gold"));
        World.Tap(SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CraftingRecipeItemPopup>().Object);
        Settle();
        for (var left = 3; left > 0; left--)
        {
            Press("2,000");
            Press("OK");
        }
        Assert.False(Shows("2,000"));
        Game.Sleep(TimeSpan.FromDays(1));
        Settle();
        Assert.True(Shows("2,000"));
    }

    [Fact]
    public void Pages_of_catalysts_and_packs_close_if_a_new_release_lacks_them()
    {
        Open(new MainMenuSceneModel());
        Open(new CatalystDetailsModel("glue_pot"));
        Open(NavigationUtil.Need("GachaDetails/hatbox"));
        Data.Catalysts.Remove("glue_pot");
        Data.GachaOffers.Remove("hatbox");
        SceneManager.Instance.ConfigChanged();
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    /// <summary>The wardrobe has fixed contents, and all members of a guild draw from it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_page_of_a_relic_leads_to_the_wardrobe_that_contains_it(bool isInGuild)
    {
        if (isInGuild)
            Game.Change(player =>
                Server.Membership.Create(player, new GuildInfo("lamps", DateTimeUTC.Epoc, "The Lamps", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], [])));
        Open(RelicDetailsSceneModel.Preview("brass_key", 0));
        Assert.Equal(isInGuild, Shows("Company Wardrobe"));
    }

    /// <summary>The stall for masks is open six days a week.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Offers_of_a_closed_store_are_not_shown(bool isOpen)
    {
        Data.Stores["mask_stall"].Gate2 = During("dance", isOpen ? -60 : 60, 120);
        Open(new CatalystDetailsModel("thread_gold"));
        Assert.Equal(isOpen, Shows("It holds the masks on."));
    }

    [Fact]
    public void A_crafted_box_opens_at_once()
    {
        Have(new("glue_pot", LootItemType.Catalyst, 2), new("gold", LootItemType.Currency, 4000));
        Open(new CatalystDetailsModel("glue_pot"));
        var craft = SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<CraftingRecipeButton>(inactiveToo: true).Last();
        CraftingUtil.Craft(Data.CraftingRecipes["prop_crate"], null, craft);
        Driver.Until(() => Shows("Somebody has packed in a hurry."), "the contents");
        Assert.Empty(Me.Crates!);
    }

    [Theory]
    [InlineData("POWER UP", Scene.HeroPowerup)]
    [InlineData("SELL", Scene.SellSelection)]
    public void The_page_of_a_relic_shows_what_its_actions_have_changed(string action, Scene screen)
    {
        Have(new("star_lantern", LootItemType.Relic, 2), new("walnut_bed", LootItemType.Relic, 9));
        Open(new RelicDetailsSceneModel
        {
            Relics = [Own("walnut_bed"), Own("star_lantern")],
            RelicIndex = 1,
            BottomButtons = [RelicDetailsSceneModel.ButtonType.PowerUp, RelicDetailsSceneModel.ButtonType.Sell]
        });
        Press(action);
        Assert.Equal(screen, SceneManager.Instance.CurrentScene);
        Game.Change(player =>
        {
            player.RemoveRelic(Own("walnut_bed").RelicId);
            player.Relics[Own("star_lantern").RelicId].Level = 7;
        });
        SceneManager.Instance.PopScene();
        Settle();
        var shown = Assert.IsType<RelicDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal((1, 7), (shown.Relics.Length, shown.CurrentRelic!.Level));
        Assert.True(Shows("8"));
    }

    [Fact]
    public void The_pages_of_scrolls_leave_out_those_that_were_sold_above_them()
    {
        Have(new("scroll_fire", LootItemType.Scroll, 2), new("scroll_water", LootItemType.Scroll, 1), new("scroll_dark", LootItemType.Scroll, 3));
        Open(ScrollDetailsSceneModel.ForList(Me.ScrollsList, Data.Scrolls["scroll_dark"]));
        Press("SELL");
        Game.Change(static player => player.TryPay(LootItemType.Scroll, "scroll_fire", 2));
        SceneManager.Instance.PopScene();
        Settle();
        var shown = Assert.IsType<ScrollDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal((2, "scroll_dark"), (shown.Scrolls.Length, shown.CurrentScroll!.ScrollId));
    }

    [Fact]
    public void The_own_collection_shows_what_was_made_of_a_relic_on_its_page()
    {
        Have(new("star_lantern", LootItemType.Relic, 3), new("thread_gold", LootItemType.Catalyst, 4), new("gold", LootItemType.Currency, 9_000));
        Open(NavigationUtil.Need("CollectionGear"));
        Press("Star Lantern");
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0, animate: false);
        Settle();
        Press("CRAFT");
        Press("BRAVO");
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.Collection, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("Jack-in-the-Box") && !Shows("Star Lantern"));
    }

    private void Have(params Reward[] rewards) => Game.Change(player => player.Grant(rewards));
}
