using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests buttons that the configuration can place in any view.</summary>
public sealed class TemplateButtonTests : ScreenTest
{
    private static readonly LiteralTemplateSource Symbols = new();

    public TemplateButtonTests()
    {
        Game.Change(static player => player.Stats.Level = 39);
        Open(new HeroBookSceneModel());
    }

    [Fact]
    public void Buttons_in_a_message_lead_to_their_place_and_close_it()
    {
        var errand = Data.AllyMissions.Keys.First();
        (Component Button, Scene Place)[] buttons =
        [
            (new PopupMessageGachaButton { GachaOfferId = Data.GachaOffers.Keys.First() }, Scene.GachaDetails),
            (new PopupMessageGemStoreButton(), Scene.StoreGems),
            (new PopupMessageGuildButton(), Scene.GuildLanding),
            (new PopupMessagePlayAllyMissionButton { AllyMissionId = errand }, Scene.AllyMissionAllySelection),
            (new PopupMessagePlayDungeonButton { DungeonQuestId = Data.DungeonQuests.Keys.First() }, Scene.DungeonQuest),
            (new PopupMessagePlayRaidBossButton { RaidBossActivityId = Data.RaidBossActivities.Keys.First() }, Scene.RaidBossList),
            (new PresentLeaderboardButton { LeaderboardId = Data.Leaderboards.Keys.First() }, Scene.Leaderboard),
            (new WorldNavigationWidget { WorldActivityId = Data.Worlds.Keys.First() }, Scene.RegionMap),
            (new AllyMissionNavigationWidget { AllyMissionId = errand }, Scene.AllyMissionAllySelection),
            (new HeroDetailsNavigationButton { HeroId = Data.Heroes.Keys.First() }, Scene.HeroDetails),
            (new RelicDetailsNavigationButton { RelicId = Data.Relics.Keys.First() }, Scene.RelicDetails),
            (new GachaWidget { GachaOfferId = Data.GachaOffers.Keys.First() }, Scene.GachaDetails),
            (new CurrencyStoreButton(), Scene.StoreGems),
            (new StoreWidget { StoreId = Data.Stores.Keys.First() }, Scene.StoreCurrencies),
            (new TemplateButtonOpenGuilds(), Scene.GuildSearch),
            (new TemplateAssetSceneLocation { SceneLocation = "GearList" }, Scene.GearList),
            (new DownloadableSceneNavigationButton { DownloadableSceneId = Data.DownloadableScenes.Keys.First() }, Scene.DownloadableScene),
            (new RegionButton(), Scene.CampaignMap),
            (new MissionNodeButton(), Scene.HelperSelection),
        ];
        foreach (var (button, place) in buttons)
        {
            ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
            Settle();
            World.Tap(Place(button, ModalManager.Instance.ModalController!.SceneObject));
            Settle();
            Assert.Equal((button, place), (button, ModalManager.Instance.ModalController?.SceneModel?.Scene ?? SceneManager.Instance.CurrentScene));
            ModalManager.Instance.PopModal();
            Settle();
            Assert.False(ModalManager.Instance.ModalIsActive);
        }
    }

    [Fact]
    public void The_history_of_presses_tells_where_the_buttons_of_a_message_lead()
    {
        var (pack, dungeon, boss) = (Data.GachaOffers.Keys.First(), Data.DungeonQuests.Keys.First(), Data.RaidBossActivities.Keys.First());
        Dictionary<PopupMessageButton, string> buttons = new()
        {
            [new PopupMessageGemStoreButton()] = "StoreGems ",
            [new PopupMessageStaminaStoreButton()] = "StoreStamina ",
            [new PopupMessageActivityMapButton()] = "ActivityMap ",
            [new PopupMessageGuildButton()] = "GuildLanding ",
            [new PopupMessageGachaButton { GachaOfferId = pack }] = $"GachaDetails {pack}",
            [new PopupMessagePlayDungeonButton { DungeonQuestId = dungeon }] = $"DungeonQuest {dungeon}",
            [new PopupMessagePlayRaidBossButton { RaidBossActivityId = boss }] = $"RaidBossList {boss}",
        };
        var presses = new List<string>();
        Analytics.Instance.Add(new PressRecorder(presses));
        Analytics.Instance.Setup();
        foreach (var button in buttons.Keys)
        {
            ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
            Settle();
            World.Tap(Place(button, ModalManager.Instance.ModalController!.SceneObject));
            Settle();
            ModalManager.Instance.PopModal();
            Settle();
        }
        // The tab bar reports its own.
        Assert.Equal(buttons.Values.Select(static target => $"PopupMessageModal opening_night > {target}"),
            presses.Where(static press => !press.StartsWith("TabBar")));
    }

    [Fact]
    public void A_button_without_anything_to_open_leaves_the_message()
    {
        var soldOut = Data.GachaOffers["welcome_trunk"].GachaOfferId;
        ProfileManager.Player.GachaOffersPurchased = new() { [soldOut] = 1 };
        PopupMessageButton[] buttons =
        [
            new PopupMessagePlayAllyMissionButton { AllyMissionId = "gone" },
            new PopupMessageGachaButton { GachaOfferId = soldOut },
        ];
        foreach (var button in buttons)
        {
            ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
            Settle();
            World.Tap(Place(button, ModalManager.Instance.ModalController!.SceneObject));
            Settle();
            Assert.Equal((button, Scene.PopupMessageModal, Scene.HeroBook),
                (button, ModalManager.Instance.ModalController?.SceneModel?.Scene, SceneManager.Instance.CurrentScene));
            ModalManager.Instance.PopModal();
            Settle();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_card_that_was_bought_in_a_message_is_shown_once(bool displayRewardsReceived)
    {
        Game.Change(static player => player.Grant(new Profile.Reward("gold", LootItemType.Currency, 20_000)));
        var offer = Data.CardOffers["jar_of_prisms"];
        (offer.DisplayRewardsReceived, offer.DisplayPrePurchaseDialog) = (displayRewardsReceived, false);
        ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
        Settle();
        World.Tap(Place(new PopupMessageBuyCardButton { CardOfferId = offer.CardOfferId }, ModalManager.Instance.ModalController!.SceneObject));
        Driver.Until(() => Shows("SUCCESS"), "the thanks");
        Settle();
        Assert.True(Shows($"Thank you for purchasing {offer.Name}. This card has been added to your inventory."));
        Press("OK");
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_message_whose_offer_is_too_dear_returns_after_the_store_for_gems()
    {
        var offer = Data.CardOffers["jar_of_prisms"];
        (offer.CurrencyId, offer.CurrencyCost) = (Data.Settings.HardCurrencyId, 1_000_000);
        ModalManager.Instance.PushModals([new PopupMessageModalModel("opening_night"), new PopupMessageModalModel("masquerade")]);
        Settle();
        World.Tap(Place(new PopupMessageBuyCardButton { CardOfferId = offer.CardOfferId }, ModalManager.Instance.ModalController!.SceneObject));
        Settle();
        var shown = new List<string>();
        for (; ModalManager.Instance.ModalController?.SceneModel is { } modal; Settle())
        {
            shown.Add(modal is PopupMessageModalModel message ? message.PopupMessageId : $"{modal.Scene}");
            ModalManager.Instance.PopModal();
        }
        Assert.Equal(["StoreGems", "opening_night", "masquerade"], shown);
    }

    private SceneObject Place(Component part, SceneObject view)
    {
        var place = new SceneObject("button", view, layout: true);
        place.Rect.Fill();
        place.Add(new Image());
        // The other elements add their own.
        if (part is PopupMessageButton or PresentPlaceButton or TemplateAssetSceneLocation or RegionButton or MissionNodeButton) place.Add(new DarkenButton());
        place.Add(part);
        if (part is ITemplateAssetElement element) element.Setup(null, Symbols, part);
        else if (part is TemplateAssetElement<PopupMessage> message) message.Setup(Data.PopupMessages["opening_night"], null, Symbols);
        else if (part is RegionElement region) region.Setup(Data.Regions.Values.First(), null, part);
        else if (part is MissionNodeElement node) node.Setup(Data.Missions.Values.First(static one => one.IsUnlocked() && !one.SoloMission), null, part);
        World.Run();
        return place;
    }
}
