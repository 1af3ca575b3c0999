using QV.Config;
using QV.Content;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>A release arrives while a screen is open. The assets that it needs aren't loaded yet.</summary>
public sealed class NewReleaseTests : ScreenTest
{
    [Fact]
    public void A_dungeon_shows_its_changed_missions()
    {
        const string Dungeon = "prop_cellar";
        Data.DungeonQuests[Dungeon].Gate2 = null;
        Open(new DungeonQuestSceneModel(Dungeon));
        var missions = Data.DungeonQuestMissionIdsLookup[Dungeon].MissionIds;
        var (changed, removed) = (Data.Missions[missions[0]], Data.Missions[missions[1]]);
        changed.Display = LocalizedString.CreateString("Mind the Gap");
        changed.MissionRowAssetId = Data.DungeonQuests.Values.First(dungeon => dungeon.MissionRowAssetId != Data.DungeonQuests[Dungeon].MissionRowAssetId)
            .MissionRowAssetId;
        missions.Remove(removed.MissionId);
        Publish();
        Assert.True(Shows("Mind the Gap"));
        Assert.False(Shows($"{removed.Display}"));
    }

    [Fact]
    public void The_page_of_the_subscription_shows_its_changed_banner()
    {
        Open(new VipDetailsModel());
        var former = Driver.Below<VipInfoView>()[0];
        Data.VipPrefabs[Data.VipSettings.VipNonActivePrefabId] = Data.VipPrefabs["vip_activated"];
        Publish();
        Assert.Equal(2, Driver.Below<VipInfoView>().Count);
        Assert.DoesNotContain(former, Driver.Below<VipInfoView>());
    }

    [Fact]
    public void The_page_of_the_subscription_leads_to_no_shop_that_a_release_lacks()
    {
        Game.Change(static player => player.Profile.VipInfo!.Active = true);
        Open(new VipDetailsModel());
        var shop = Driver.Below<VipDetailsController>().Single().ShopButton.Object;
        Assert.True(shop.Active);
        Data.Stores.Remove("royal_box");
        Publish();
        Assert.False(shop.Active);
    }

    [Fact]
    public void A_power_up_leaves_out_the_potions_that_a_release_lacks()
    {
        var potion = Currencies.PotionOf(AffinityID.Fire);
        Game.Change(player => player.Grant(new Profile.Reward(potion, LootItemType.Currency, 2)));
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes!["r2_fire_warden"]));
        World.Tap(Driver.Below<CurrencyCard>()[0].Object);
        Settle();
        Data.ExperiencePotions.Remove(potion);
        Data.Currencies.Remove(potion);
        Publish();
        Assert.Empty(Driver.Below<CurrencyCard>());
        Assert.DoesNotContain(Driver.Below<PowerupSlot>(), static slot => slot.Material is not null);
    }

    [Fact]
    public void The_page_of_a_pack_shows_its_changed_texts()
    {
        Open(NavigationUtil.Need("GachaDetails/hatbox"));
        var pack = Data.GachaOffers["hatbox"];
        (pack.Name, pack.Description) = (LocalizedString.CreateString("The Hatter's Box"), LocalizedString.CreateString("Now with a lid."));
        Publish();
        Assert.True(Shows("The Hatter's Box"));
        Assert.True(Shows("Now with a lid."));
    }

    [Fact]
    public void The_page_of_a_pack_counts_down_to_the_end_of_its_new_event()
    {
        Open(NavigationUtil.Need("GachaDetails/hatbox"));
        var page = Driver.Below<GachaDetailsSceneController>().Single();
        Assert.False(page.EndSign.Active);
        Data.GachaOffers["hatbox"].Gate2 = During("hat_week", begins: -60, ends: TimeSpan.FromDays(1).TotalSeconds);
        Publish();
        Driver.Pass(1);
        Assert.True(page.EndSign.Active);
        Assert.StartsWith("23h", page.EndTimer.Object.Need<Label>().Text);
    }

    [Fact]
    public void The_page_of_a_relic_that_the_player_lacks_shows_the_price_of_the_new_release()
    {
        const string Fan = "moth_wing_fan";
        Open(RelicDetailsSceneModel.Preview(Fan, 0));
        Publish(WithNewPrice($"haberdasher_{Fan}"));
        Assert.True(Shows("7,777"));
    }

    [Fact]
    public void A_window_that_sells_a_currency_shows_the_price_of_the_new_release()
    {
        const string Tickets = "more_tickets";
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(CurrencyPurchaseModel.CreateModel(Data.CardOffers[Tickets], ""));
        Settle();
        Publish(WithNewPrice(Tickets));
        Assert.True(Shows("7,777"));
    }

    [Fact]
    public void The_main_menu_shows_its_changed_banner()
    {
        Data.MainMenuBanners.Clear();
        AddBanner("LOOK");
        Open(new MainMenuSceneModel());
        Assert.True(Shows("LOOK"));
        AddBanner("LOOK AGAIN");
        Publish();
        Driver.Until(() => Shows("LOOK AGAIN"), "the next check of the banners");
    }

    [Fact]
    public void A_story_can_be_read_to_its_end_when_a_new_release_lacks_it()
    {
        var (id, pages) = Data.TutorialAnimaticGroups.First(static group => group.Value.Count > 1);
        ModalManager.Instance.PushModal(new TutorialAnimaticModalModel { AnimaticGroupID = id });
        Settle();
        Data.TutorialAnimaticGroups.Remove(id);
        ConfigManager.Instance.Use(Data);
        World.Tap(Driver.Below<TutorialAnimaticModalController>().Single().Next.Object);
        Settle();
        Assert.True(Shows($"{pages[1].BodyText}"));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void All_crates_can_be_opened_when_a_new_release_lacks_them()
    {
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(CrateRedeemModalController.DebugModel());
        Settle();
        Data.Crates.Clear();
        ConfigManager.Instance.Use(Data);
        for (var left = 20; ModalManager.Instance.ModalController is { } modal && left > 0; left--)
        {
            World.Tap(modal.SceneObject);
            Settle();
        }
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.Empty(Game.Errors());
    }

    [Theory]
    [InlineData("RaidBossList/props_on_the_loose", "raid_bosses")]
    [InlineData("GuildWarOverview/battle_of_lamps", "battle_of_lamps")]
    public void An_info_button_does_nothing_when_a_new_release_lacks_its_message(string place, string message)
    {
        Game.Change(static player => player.Game.FindShared<Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        // It has a button of its own.
        Data.RaidBossActivities["props_on_the_loose"].ListHeaderAssetId = "";
        Open(NavigationUtil.Need(place));
        Assert.True(Data.PopupMessages.Remove(message));
        Publish();
        World.Tap(ChromeManager.Instance.Chrome.NavigationBar.RightContainer.Children[0]);
        Settle();
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_preparation_of_a_battle_closes_when_a_new_release_lacks_the_mission()
    {
        var mission = Data.DungeonQuestMissionIdsLookup["prop_cellar"].MissionIds[0];
        Data.DungeonQuests["prop_cellar"].Gate2 = null;
        Open(new BattlePreparationSceneModel(mission));
        Assert.Equal(Scene.BattlePreparation, SceneManager.Instance.CurrentScene);
        AlertViewModalModel.Ask("", "", "NO", "YES");
        Settle();
        Assert.True(Data.Missions.Remove(mission));
        Data.DungeonQuestMissionIdsLookup["prop_cellar"].MissionIds.Remove(mission);
        ConfigManager.Instance.Use(Data);
        Driver.Pass(2);
        Driver.Below<AlertView>().Single().PressMainButton();
        Settle();
        Driver.Pass(2);
        Assert.NotEqual(Scene.BattlePreparation, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    private static Data WithNewPrice(string cardOffer)
    {
        var release = Server.Stored.Read(Server.Stored.Write(Data), new Data());
        release.CardOffers[cardOffer].CurrencyCost = 7777;
        release.Setup();
        return release;
    }

    private static void AddBanner(string action)
    {
        const string Id = "news", Usual = "sunrise_trunk";
        Data.Templates[Id] = [.. Data.Templates[Usual].Select(word => word.SymbolId == "action" ? new(word.SymbolId, action) : word)];
        Data.MainMenuBanners[Id] = new()
        {
            MainMenuBannerId = Id, AssetId = "templates/home/banner", TemplateIds = [Id],
            TemplatePrefetch = [new(TemplateSymbolType.Sprite, $"pictures/packs/{Usual}")],
        };
        Data.SetupData(Data.MainMenuBanners[Id]);
    }

    /// <summary>Also closes a modal at once, which refreshes the screen while it is still loading.</summary>
    /// <param name="release">By default, the present one with its changes.</param>
    private void Publish(Data? release = null)
    {
        AlertViewModalModel.Ask("", "", "NO", "YES");
        Settle();
        Driver.Below<AlertView>().Single().PressMainButton();
        ConfigManager.Instance.Use(release ?? Data);
        Settle();
        Assert.Empty(Game.Errors());
    }
}
