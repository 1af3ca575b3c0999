using System.Numerics;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Vip;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Opens packs on their own screens.</summary>
public sealed class PackTests : ScreenTest
{
    private const string Trunk = "sunrise_trunk", Gems = "gems";

    private static GachaResultsModel Results => Assert.IsAssignableFrom<GachaResultsModel>(SceneManager.Instance.SceneController?.SceneModel);

    /// <summary>Taps until all contents of the pack are revealed.</summary>
    internal static void SeeAll(Driver driver)
    {
        for (var taps = 0; SceneManager.Instance.SceneController?.SceneModel is not GachaResultsModel { IsRevealed: true }; taps++)
        {
            Assert.True(taps < 50, "the contents of the pack never end");
            driver.TapBeside();
            driver.Pass(0.7);
        }
        driver.Pass(1);
        driver.Settle();
    }

    [Theory]
    [InlineData("English", "1.5k", "Gold")]
    [InlineData("German", "1,5k", "Gold")]
    [InlineData("French", "1,5k", "Or")]
    public void The_chances_of_a_pack_name_amounts_as_the_language_does(string language, params string[] pieces)
    {
        World.Service<StoredSettings>().Set("userLanguageSetting", language);
        Game.SignIn();
        StartupManager.Instance.LegalizedSetup();
        Open(NavigationUtil.Need(Data.GachaOffers["tide_chest"].InfoSceneLocation!));
        Assert.Superset(pieces.ToHashSet(), Texts().ToHashSet());
    }

    [Fact]
    public void The_page_of_a_pack_shows_the_price_of_a_new_release()
    {
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Data.GachaOffers[Trunk].CurrencyCost = 77;
        ConfigManager.Instance.Use(Data);
        Driver.Pass(1);
        Assert.True(Shows("77"));
    }

    [Fact]
    public void A_pack_opens_at_the_press_and_again_on_the_same_screen()
    {
        Give(Gems, 50);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        var heroes = Me.Heroes!.Count;
        Press("50");
        var results = Results;
        Assert.False(QuestUtils.CanShowQuestModalOnScene(results));
        SeeAll(Driver);
        Assert.True(QuestUtils.CanShowQuestModalOnScene(results));
        Assert.Equal((4, heroes + 1), (results.Prizes.Count, Me.Heroes.Count));
        var hero = results.Prizes.Single(static prize => prize.Hero is not null).Reward.ProfileId;
        Assert.Contains(hero, Me.NewHeroes!);

        Press("OPEN AGAIN");
        Driver.Until(() => results.Prizes.Count > 0, "the second pack");
        Driver.TapBeside();
        Press("SKIP ALL");
        Driver.Pass(1);
        Assert.Same(results, Results);
        Assert.Equal((heroes + 2, 0), (Me.Heroes.Count, (int)Me.Currencies![Gems].Amount));

        // Nothing is left for another one, so the store for gems opens. After that, the same contents are shown.
        var shown = results.Prizes;
        Press("OPEN AGAIN");
        Assert.Equal(Scene.StoreGems, ModalManager.Instance.ModalController?.SceneModel?.Scene);
        ModalManager.Instance.PopModal();
        Settle();
        Assert.Same(shown, Results.Prizes);
        Assert.Equal(heroes + 2, Me.Heroes.Count);

        // The same after a visit to another screen.
        SceneManager.Instance.PushScene(NavigationUtil.Need("HeroBook"));
        Settle();
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Same(shown, Results.Prizes);
        Assert.True(Shows("OPEN AGAIN"));
        Press("CONTINUE");
        Assert.Equal(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
    }

    [Theory]
    [InlineData(Trunk)]
    [InlineData("attic_trunk")]
    public void A_player_who_taps_on_at_the_same_place_buys_no_other_pack(string pack)
    {
        var currency = Data.GachaOffers[pack].CurrencyId;
        Give(currency, 100_000);
        Open(NavigationUtil.Need($"GachaDetails/{pack}"));
        var place = World.Pointer.PlaceOf(Driver.Below<GachaBuyButton>().Single().Object);
        World.Tap(place);
        Driver.Until(static () => SceneManager.Instance.SceneController?.SceneModel is GachaResultsModel { Prizes.Count: > 0 }, "the contents");
        var (results, left) = (Results, Me.Currencies![currency].Amount);
        for (var late = 0; late < 3; late += results.IsRevealed ? 1 : 0)
        {
            Driver.Pass(0.7);
            World.Tap(place);
        }
        Assert.Equal(left, Me.Currencies[currency].Amount);
    }

    [Fact]
    public void The_page_of_a_pack_can_be_left_as_soon_as_it_is_back()
    {
        Give(Gems, 50);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Press("50");
        SeeAll(Driver);
        World.Tap(Driver.Below<GachaRevealButtons>().Single().DarkContinue.Object);
        Driver.Pass(0.6);
        Assert.Equal(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
        World.Tap(Driver.Below<NavigationBar>().Single().BackButton.Object);
        Settle();
        Assert.NotEqual(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void Stamina_that_has_refilled_pays_for_a_pack()
    {
        Game.Change(static player => player.Profile.Currencies!["stamina"].Amount = 0);
        Game.Sleep(TimeSpan.FromHours(3));
        Open(NavigationUtil.Need("GachaDetails/picnic_basket"));
        Press("5");
        Assert.NotEmpty(Results.Prizes);
    }

    [Fact]
    public void A_pack_that_is_bought_while_the_last_contents_are_coming_back_is_shown()
    {
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, new PurchaseReward(LootItemType.Currency, Gems, 1));
        SeeAll(Driver);
        SceneManager.Instance.TriggerUnloadUnusedNextScreenTransition();
        SceneManager.Instance.PushScene(NavigationUtil.Need("HeroBook"));
        Settle();
        SceneManager.Instance.PopScene();
        Driver.Until(static () => SceneManager.Instance.SceneController is { SceneModel: not null } and IGachaResults, "the screen");
        OpenBought(Trunk, new PurchaseReward(LootItemType.Currency, Gems, 2));
        Settle();
        SeeAll(Driver);
        Assert.Equal(2, Assert.Single(Results.Prizes).Reward.Amount);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void After_an_interrupted_reveal_everything_is_in_the_collection_and_new()
    {
        Give(Gems, 360);
        Open(NavigationUtil.Need("GachaDetails/grand_parade"));
        var known = Me.Heroes!.Keys.ToHashSet();
        Press("360");
        Driver.Until(() => Results.Prizes.Count > 0, "the contents");
        Driver.TapBeside();
        Assert.False(Results.IsRevealed);
        Game.SignIn();
        var won = Me.Heroes.Keys.Except(known).ToList();
        Assert.Equal(10, won.Count);
        Assert.Subset(Me.NewHeroes!.ToHashSet(), won.ToHashSet());
    }

    [Theory]
    [InlineData("grand_parade", "360", 10)]
    [InlineData(Trunk, "50", 1)]
    public void Rounds_leave_no_objects_behind(string pack, string price, int heroes)
    {
        const int Rounds = 5;
        Give(Gems, 360 * (Rounds + 2));
        Open(NavigationUtil.Need($"GachaDetails/{pack}"));
        Press(price);
        SeeAll(Driver);
        PlayRound();
        var (objects, owned) = (World.Scenes.Sum(static scene => Count(scene.Root)), Me.Heroes!.Count);
        for (var round = 0; round < Rounds; round++) PlayRound();
        Assert.Equal(owned + Rounds * heroes, Me.Heroes.Count);
        // The last effects end later.
        const int Effects = 20;
        Assert.InRange(World.Scenes.Sum(static scene => Count(scene.Root)), 0, objects + Effects);

        void PlayRound()
        {
            Press("OPEN AGAIN");
            Driver.Until(() => Results.Prizes.Count > 0, "the contents");
            SeeAll(Driver);
        }

        static int Count(SceneObject root) => 1 + root.Children.Sum(Count);
    }

    [Fact]
    public void All_cards_of_a_parade_can_be_taken_turned_and_put_back()
    {
        Give(Gems, 1030);
        Open(NavigationUtil.Need("GachaDetails/grand_parade"));
        var heroes = Me.Heroes!.Count;
        Press("360");
        SeeAll(Driver);
        var cards = Driver.Below<GachaCardAnimator>();
        Assert.Equal((10, heroes + 10), (cards.Count, Me.Heroes.Count));
        foreach (var card in cards)
        {
            World.Tap(card.Button.Object);
            Driver.Pass(1);
            var inspector = Driver.Below<GachaCardInspector>().Single();
            World.Tap(inspector.CardButton.Object);
            Driver.Pass(1);
            Assert.True(inspector.Flip.IsFlipped);
            Assert.True(Shows($"{card.Prize.Hero!.LeaderSkill.Display}"));
            Driver.TapBeside();
            Driver.Pass(1);
            Assert.Empty(Driver.Below<GachaCardInspector>());
        }

        // Impatient players buy one more pack, not several.
        var again = Driver.Below<GachaBuyButton>().Single().Object;
        for (var taps = 0; taps < 30; taps++)
        {
            World.Tap(again);
            Driver.Pass(0.05);
        }
        SeeAll(Driver);
        Assert.Equal((heroes + 20, 10, 360), (Me.Heroes.Count, Driver.Below<GachaCardAnimator>().Count, (int)Me.Currencies![Gems].Amount));
        Press("CONTINUE");
        Assert.Equal(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void Taps_that_hurry_the_contents_of_a_pack_do_not_pay_for_the_next_one()
    {
        Give(Gems, 150);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Press("50");
        SeeAll(Driver);
        var place = World.Pointer.PlaceOf(Driver.Below<GachaBuyButton>().Single().Object);
        do
        {
            Driver.Pass(0.4);
            World.Tap(place);
        }
        while (!Results.IsRevealed);
        Driver.Pass(0.4);
        World.Tap(place);
        Settle();
        Assert.Equal(100, Me.Currencies![Gems].Amount);
    }

    [Fact]
    public void A_second_press_of_the_back_key_does_not_close_a_pack_unseen()
    {
        Give(Gems, 50);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Press("50");
        Driver.Until(static () => Results.Prizes.Count > 0, "the contents");
        World.Type(Key.Escape);
        Driver.Until(static () => Results.IsRevealed, "the summary");
        World.Type(Key.Escape);
        Driver.Pass(0.5);
        Assert.True(Shows("CONTINUE"));
        World.Type(Key.Escape);
        Settle();
        Assert.Equal(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_buttons_return_if_the_next_pack_is_skipped_while_they_leave()
    {
        Give(Gems, 100);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Press("50");
        SeeAll(Driver);
        World.Tap(Driver.Below<GachaBuyButton>().Single().Object);
        Driver.Until(static () => Results.Prizes.Count > 0, "the contents");
        World.Type(Key.Escape);
        Driver.Pass(1);
        Assert.True(Results.IsRevealed && Shows("CONTINUE"));
    }

    [Fact]
    public void Cards_that_make_room_for_the_next_pack_cannot_be_taken()
    {
        Give(Gems, 360);
        OpenBought("grand_parade", new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1), new PurchaseReward(LootItemType.Currency, "gold", 70));
        SeeAll(Driver);
        World.Tap(Driver.Below<GachaBuyButton>().Single().Object);
        Assert.False(Results.IsRevealed);
        while (Driver.Below<GachaCardAnimator>() is [var leaving, ..])
        {
            World.Tap(leaving.Button.Object);
            Driver.Pass(0.02);
        }
        Assert.Empty(Driver.Below<GachaCardInspector>());
    }

    [Fact]
    public void A_tap_on_a_card_that_flies_out_of_a_pack_shows_them_all()
    {
        OpenBought("grand_parade", new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1), new PurchaseReward(LootItemType.Currency, "gold", 70));
        Driver.Until(() => Driver.Below<GachaCardAnimator>().Count > 0, "the cards");
        // At first, they are too fast for a finger.
        Driver.Pass(0.5);
        World.Tap(Driver.Below<GachaCardAnimator>()[0].Button.Object);
        Driver.Pass(0.1);
        Assert.True(Results.IsRevealed);
        Assert.All(Driver.Below<GachaCardAnimator>(), static card => Assert.True(card.DragHinge.Object.Active));
    }

    [Fact]
    public void The_back_key_puts_back_one_card_or_else_skips_them_all()
    {
        var heroes = Data.Heroes.Where(static hero => hero.Value.RarityId >= 4).Take(2).Select(static hero => hero.Key).ToList();
        foreach (var id in heroes) Game.Change(player => player.Grant(new Reward(id, LootItemType.Hero, 0)));
        PurchaseReward[] rewards = [.. Me.Heroes!.Values.Where(hero => heroes.Contains(hero.ConfigHeroId))
            .Select(static hero => new PurchaseReward(LootItemType.Hero, hero.HeroId, 0))];
        Open(new MainMenuSceneModel());
        OpenCards();
        Driver.Until(static () => CardInFront() is not null, "the first card");
        var first = CardInFront();
        Screen().BackButtonCallback();
        Driver.Until(() => CardInFront() is { } card && card != first, "the second card");
        Screen().BackButtonCallback();
        Driver.Until(static () => Results.IsRevealed, "the end");
        Driver.Pass(0.5);
        Screen().BackButtonCallback();
        Settle();

        OpenCards();
        Screen().BackButtonCallback();
        Driver.Until(static () => Results.IsRevealed || CardInFront() is not null, "the end");
        Assert.Null(CardInFront());

        void OpenCards()
        {
            OpenBought("grand_parade", rewards);
            Driver.Until(() => Driver.Below<GachaCardAnimator>().Count > 0, "the cards");
        }

        static GachaResultsSceneController Screen() => Assert.IsType<GachaResultsSceneController>(SceneManager.Instance.SceneController);

        static int? CardInFront() =>
            SceneManager.Instance.SceneController is GachaResultsSceneController { Inspector: { IsOpen: true } open } ? open.Dots.SelectedPage : null;
    }

    [Fact]
    public void Rewards_without_an_effect_are_only_listed()
    {
        Data.Catalysts["glue_pot"].GachaRevealFXAssetId = "";
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1), new PurchaseReward(LootItemType.Currency, "gold", 70));
        Driver.Until(static () => SceneManager.Instance.SceneController?.SceneModel is GachaResultsModel { Prizes.Count: > 0 }, "the contents");
        Driver.TapBeside();
        Assert.True(Shows("SKIP"));
        SeeAll(Driver);
        Assert.Equal(2, Driver.Below<GachaSummaryTable>().Single().Object.GetAllBelow<RewardCard>().Count);
    }

    /// <summary>An older game replaces a place that it lacks.</summary>
    [Theory]
    [InlineData("lamp_tower", "")]
    [InlineData("", "stages/lamp_tower")]
    [InlineData("place_of_a_newer_game", "")]
    public void A_pack_is_opened_in_its_own_place_or_in_the_usual_one(string own, string usual)
    {
        Data.Assets["stages/lamp_tower"] = Content.Members.Complete(new Asset { AssetId = "stages/lamp_tower", AssetPath = "stages/lamp_tower" });
        (Data.GachaOffers["hatbox"].GachaEnvironmentAssetId, Data.Settings.DefaultGachaBoxSkyAssetId) = (own, usual);
        Open(new MainMenuSceneModel());
        OpenBought("hatbox", new PurchaseReward(LootItemType.Currency, "gold", 70));
        Settle();
        Assert.NotEmpty(Driver.Below<StageWindow>().Single().Object.GetAllBelow<AsyncImage>());
    }

    [Fact]
    public void The_summary_leaves_out_groups_with_a_negative_order()
    {
        Data.LootBoxGroups["cabinet_small"].DisplayOrder = -1;
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1) { LootBoxGroupId = "cabinet_small" },
            new PurchaseReward(LootItemType.Currency, "gold", 70));
        SeeAll(Driver);
        Assert.Single(Driver.Below<GachaSummaryTable>().Single().Object.GetAllBelow<RewardCard>());
    }

    [Theory]
    [InlineData("grand_parade")]
    [InlineData("masquerade_cabinet")]
    public void The_balance_of_a_currency_that_only_a_pack_takes_is_above_its_contents(string id)
    {
        var offer = Data.GachaOffers[id];
        (offer.GachaRevealType, offer.CurrencyId) = (GachaRevealType.Classic, Currencies.Honor);
        OpenBought(id, new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1), new PurchaseReward(LootItemType.Currency, "gold", 70));
        SeeAll(Driver);
        Assert.NotNull(ChromeManager.Instance.Chrome.FindCounter(Currencies.Honor));
    }

    /// <summary>The sparks of a hero's entrance.</summary>
    [Fact]
    public void Marked_parts_of_an_effect_are_drawn_over_the_reward_and_leave_with_it()
    {
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, new PurchaseReward(LootItemType.Hero, Me.Heroes!.Values.First().HeroId, 0));
        Driver.Until(() => Driver.Below<GachaRevealCanvas>().Count > 0, "the sparks");
        var parts = Driver.Below<GachaRevealStage>().Single().Object.GetAllBelow<Component>();
        Assert.InRange(parts.FindIndex(static part => part is GachaRevealCanvas), parts.FindIndex(static part => part is AnimatedHero), parts.Count);
        SeeAll(Driver);
        Assert.Empty(Driver.Below<GachaRevealCanvas>());
    }

    [Fact]
    public void The_info_button_of_a_pack_can_open_a_message()
    {
        Data.GachaOffers[Trunk].InfoSceneLocation = "Popup/guilds";
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        World.Tap(ChromeManager.Instance.Chrome.NavigationBar.RightContainer.Children[0]);
        Settle();
        Assert.Equal("guilds", Assert.IsType<PopupMessageModalModel>(ModalManager.Instance.ModalController?.SceneModel).PopupMessageId);
    }

    [Fact]
    public void The_pack_for_everybody_else_names_the_one_for_subscribers()
    {
        Open(NavigationUtil.Need("GachaDetails/star_trunk"));
        Press("JOIN VIP");
        Assert.True(Shows("The King's Luggage is for guests with a seat there."));
    }

    [Theory]
    [InlineData("GachaDetails/star_trunk")]
    [InlineData("Store/luggage_office")]
    public void Whoever_has_seen_a_pack_has_also_seen_the_one_that_it_is_linked_with(string place)
    {
        Open(NavigationUtil.Need(place));
        Open(new MainMenuSceneModel());
        Assert.Superset(new HashSet<string> { "star_trunk", "royal_trunk" }, Me.SeenOfferIds!.ToHashSet());
    }

    [Fact]
    public void A_pack_for_subscribers_cannot_be_opened_again_after_the_subscription()
    {
        Game.Send(new VipActivateTrialRequest());
        Give(Gems, 120);
        Open(NavigationUtil.Need("GachaDetails/royal_trunk"));
        Press("60");
        SeeAll(Driver);
        Assert.True(Shows("OPEN AGAIN"));
        Game.Sleep(TimeSpan.FromDays(30));
        Driver.Pass(1);
        Assert.False(Shows("OPEN AGAIN"));
        Press("CONTINUE");
    }

    /// <summary>The first state of the machine writes the variable.</summary>
    [Fact]
    public void An_effect_knows_its_reward_before_its_machine_starts()
    {
        var effect = new SceneObject("effect", World.PersistentScene.Root, layout: true) { Active = false };
        var label = effect.Add<Label>();
        effect.Add(new Machine { Graph = World.Service<Assets>().Get<MachineGraph>("machines/gallery/affinity") });
        var reveal = effect.Add<GachaRevealFX>();
        effect.Active = true;
        reveal.Setup(new(new("r2_water_warden", LootItemType.Hero, 0), IsBest: false, Group: null, ""));
        Assert.Equal("Water", label.Text);
    }

    /// <summary>The effect shows its reward at once, and refuses taps for a second.</summary>
    [Fact]
    public void An_effect_hears_of_taps_and_can_refuse_them()
    {
        Data.Assets["own"] = new() { AssetId = "own", AssetPath = "templates/gallery/reveal" };
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, Reward(), Reward());
        Driver.Until(static () => Effect() is { Showing: true }, "the effect");
        var (first, machine) = (Effect()!, Effect()!.Object.Need<Machine>());
        Assert.False(machine.Get<bool>("fastIntro").Value);
        Driver.TapBeside();
        Assert.Equal("written", machine.StateName);
        Driver.Pass(3);
        Assert.Same(first, Effect());
        Driver.TapBeside();
        Assert.Equal("skipped", machine.StateName);
        Driver.Until(() => Effect() is { Showing: true } next && next != first, "the next effect");
        Assert.True(Effect()!.Object.Need<Machine>().Get<bool>("fastIntro").Value);

        static PurchaseReward Reward() => new(LootItemType.Catalyst, "glue_pot", 1) { RevealFXOverride = "own" };
        static GachaRevealModernFX? Effect() =>
            SceneManager.Instance.SceneController is GachaResultsModernSceneController open ? open.Stage.MachineEffect : null;
    }

    /// <summary>The price of the platform's store arrives later than the page.</summary>
    [Fact]
    public void A_box_with_too_few_pieces_left_stays_closed_when_its_price_arrives()
    {
        var offer = Data.GachaOffers["masquerade_cabinet"];
        offer.IapProductId = Data.IapProducts.GetAt(0).Key;
        Open(NavigationUtil.Need("GachaDetails/masquerade_cabinet"));
        var button = SceneManager.Instance.SceneController!.SceneObject.Make("store/buy").Need<OfferBuyButton>();
        button.Setup(offer);
        Assert.False(button.Object.Need<DarkenButton>().Disabled);
        Me.LootBoxes![offer.LootBoxId!].Progress.Clear();
        button.Setup(offer);
        button.Object.Active = false;
        button.Object.Active = true;
        Assert.True(button.Object.Need<DarkenButton>().Disabled);
    }

    [Fact]
    public void A_new_rank_is_celebrated_after_the_player_has_left_the_pack()
    {
        Give(Gems, 50);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Press("50");
        SeeAll(Driver);
        Give("xp", Data.PlayerLevelCurve[1].Xp);
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
        Press("CONTINUE");
        Driver.Until(static () => ModalManager.Instance.ModalController?.SceneModel is PlayerRankUpModel, "the celebration");
    }

    [Fact]
    public void The_only_card_of_a_pack_steps_forward()
    {
        OpenBought("grand_parade", new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1));
        Driver.Until(() => Driver.Below<GachaCardInspector>().Count > 0, "the card");
    }

    [Fact]
    public void An_empty_pack_leads_to_the_screen_before_its_details()
    {
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        OpenBought(Trunk);
        Driver.Until(() => Shows("An error has occurred.  Please try again later."), "the explanation");
        Press("OK");
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_contents_are_shown_again_at_the_same_place_and_in_silence()
    {
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, [.. Data.Catalysts.Keys.Select(static id => new PurchaseReward(LootItemType.Catalyst, id, 1))]);
        Driver.Until(static () => SceneManager.Instance.SceneController?.SceneModel is GachaResultsModel { Prizes.Count: > 0 }, "the contents");
        Driver.TapBeside();
        Press("SKIP ALL");
        Driver.Below<GachaSummaryTable>().Single().Table.VerticalNormalizedPosition = 0.4f;
        var sounds = new List<string>();
        World.Service<Mixer>().Started += sound => sounds.Add(sound.Path);
        Open(new CatalystDetailsModel("glue_pot"));
        SceneManager.Instance.PopScene();
        Settle();
        Driver.Pass(1);
        Assert.Equal(0.4f, Driver.Below<GachaSummaryTable>().Single().Table.VerticalNormalizedPosition, 0.01f);
        Assert.DoesNotContain(sounds, static sound => sound.Contains("chest", StringComparison.Ordinal));
    }

    [Fact]
    public void The_ropes_of_a_parade_are_gone_when_the_player_returns()
    {
        Open(new MainMenuSceneModel());
        OpenBought("grand_parade", new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1));
        SeeAll(Driver);
        Open(new CatalystDetailsModel("glue_pot"));
        SceneManager.Instance.PopScene();
        Settle();
        Assert.False(Driver.Below<GachaResultsSceneController>().Single().RopeLines.Active);
    }

    /// <summary>The player hasn't viewed any of them.</summary>
    [Fact]
    public void Only_the_first_hero_of_a_kind_is_marked_as_new()
    {
        var kind = Data.Heroes.Keys.Except(Me.Heroes!.Values.Select(static hero => hero.ConfigHeroId)).First();
        for (var copy = 0; copy < 3; copy++) Game.Change(player => player.Grant(new Reward(kind, LootItemType.Hero, 0)));
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, [.. Me.Heroes!.Values.Where(hero => hero.ConfigHeroId == kind)
            .Select(static hero => new PurchaseReward(LootItemType.Hero, hero.HeroId, 0))]);
        SeeAll(Driver);
        Assert.Single(Driver.Below<Label>(), static label => label.Text == "NEW");
    }

    /// <summary>A text of its own stands above the contents of a loot box.</summary>
    [Theory]
    [InlineData(Trunk, true)]
    [InlineData("masquerade_cabinet", false)]
    public void The_name_of_a_pack_stands_above_its_contents_unless_it_is_a_loot_box(string pack, bool hasBar)
    {
        Open(new MainMenuSceneModel());
        OpenBought(pack, new PurchaseReward(LootItemType.Catalyst, "glue_pot", 1));
        SeeAll(Driver);
        Assert.Equal(hasBar, ChromeManager.Instance.Chrome.NavigationBarVisible);
    }

    [Fact]
    public void A_long_text_about_a_cabinet_has_room_above_its_contents()
    {
        var offer = Data.GachaOffers["masquerade_cabinet"];
        Data.LootBoxes[offer.LootBoxId!].SummaryHeaderText = LocalizedString.CreateString(string.Join(' ', Enumerable.Repeat("One piece less in there.", 12)));
        Open(new MainMenuSceneModel());
        OpenBought(offer.GachaOfferId, new PurchaseReward(LootItemType.Currency, "gold", 70));
        SeeAll(Driver);
        var text = Driver.Below<Label>().Single(static label => label.Text.StartsWith("One piece less", StringComparison.Ordinal));
        Assert.InRange(text.GetPreferredSize(text.Rect.Width).Y, 35, text.Rect.Height);
    }

    private static void OpenBought(string pack, params PurchaseReward[] rewards)
    {
        var purchase = new OffersBuyResult();
        purchase.End(new(OfferType.Gacha) { Rewards = [.. rewards] }, null);
        GachaReveal.PushRevealSceneForGachaOffer(Data.GachaOffers[pack], purchase, null, "");
    }

    [Fact]
    public void A_view_from_the_configuration_can_present_what_is_in_a_pack()
    {
        const string Carousel = "templates/packs/showcase";
        Data.Assets[Carousel] = Content.Members.Complete(new Asset { AssetId = Carousel, AssetPath = Carousel });
        Data.Templates["test"] = [new("pages", string.Join(", ", Data.GachaOffers[Trunk].ShowcaseIds))];
        Open(new MainMenuSceneModel());
        var assets = new AssetLoader();
        TemplateUtilities.PrefetchAssets(assets, [new(TemplateSymbolType.Prefab, Carousel)]);
        var loading = SceneManager.Instance.StartRoutine(assets.WaitForLoad());
        Driver.Until(() => loading.Ended, "the carousel");
        var page = new SceneObject("Page", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        page.Rect.SizeDelta = new(320, 440);
        page.Add(new TemplateAssetShowcaseCarousel { ShowcaseIdList = "{pages}", CarouselPrefabAssetId = Carousel });
        var view = page.Add<TemplateAssetView>();
        view.Setup(assets, ["test"]);
        Settle();
        Assert.True(Shows("Oriel Dawn"));
        // The last page is a view of its own, which is loaded when it is next.
        for (var turns = 0; turns < 3; turns++)
        {
            World.Tap(page.NeedBelow<GachaDetailsShowcaseCarousel>().AdvanceButton.Object);
            Driver.Pass(3);
        }
        Assert.True(Shows("And luggage"));
        view.Setup(assets, ["test"]);
        Assert.True(Shows("And luggage"));

        // The view is set up again while the next page is on its way.
        var carousel = page.NeedBelow<GachaDetailsShowcaseCarousel>();
        World.Tap(carousel.AdvanceButton.Object);
        Driver.Pass(3);
        World.Tap(carousel.AdvanceButton.Object);
        Driver.Pass(0.5);
        view.Setup(assets, ["test"]);
        Driver.Pass(2);
        Assert.Equal(Vector2.Zero, carousel.Stage.AnchoredPosition);
    }

    [Fact]
    public void A_spinner_turns_by_itself_and_by_drags()
    {
        Open(new MainMenuSceneModel());
        var spinner = new SceneObject("Spinner", SceneManager.Instance.SceneController!.SceneObject, layout: true).Add<GachaSpinner>();
        Driver.Pass(1);
        Assert.Equal(0, spinner.Spin);
        Assert.NotEqual(Quaternion.Identity, spinner.Transform.LocalRotation);
        spinner.OnBeginDrag(null!);
        var turned = spinner.Transform.LocalRotation;
        Driver.Pass(1);
        Assert.Equal(turned, spinner.Transform.LocalRotation);
        spinner.Glide(new(135, 20));
        Assert.Equal(-1, spinner.Spin, 0.001f);
    }

    [Fact]
    public void The_light_of_a_pack_grows_each_time_it_opens()
    {
        Open(new MainMenuSceneModel());
        var pack = SceneManager.Instance.SceneController!.SceneObject.Make("packs/trunk").Need<GachaPackView>();
        for (var i = 0; i < 2; i++)
        {
            pack.Close();
            pack.Open();
            Driver.Pass(0.1);
            Assert.InRange(pack.Light.Need<GachaSpinnerVault>().Progress, 0.01f, 0.99f);
            Driver.Pass(1);
            Assert.Equal(1, pack.Light.Need<GachaSpinnerVault>().Progress);
        }
    }

    [Fact]
    public void A_view_of_a_pack_knows_who_sees_it()
    {
        Gate2 vips = new() { VipSubscription = new(VipStatus.Active) }, guild = new() { InGuild = new() };
        foreach (var (gate, expected) in new[]
        {
            (new Gate2 { NoOp = new() }, ShowCondition.Always), (new() { Disabled = new() }, ShowCondition.Never), (vips, ShowCondition.VIPActive),
            (Not(vips), ShowCondition.NotVIPActive),
            (Not(guild), ShowCondition.NotInGuild), (Gate2Helpers.AndGate(new() { Rank = new() { Unlock = 5 } }, guild), ShowCondition.InGuild),
            (new() { GuildRoles = new([GuildMemberType.Leader]) }, ShowCondition.GuildLeader),
            (new() { GuildRoles = new([GuildMemberType.CoLeader, GuildMemberType.Member1, GuildMemberType.Member2, GuildMemberType.Member3]) },
                ShowCondition.NotGuildLeader),
        }) Assert.Equal(expected, GachaOfferView.ShowConditionOf(gate));

        static Gate2 Not(Gate2 gate) => new() { Operator = new(GateOp.NOT, [gate]) };
    }

    [Fact]
    public void The_card_of_a_showcase_opens_the_same_hero()
    {
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        var card = Driver.Below<GachaDetailsShowcaseCarousel>().Single().CardPlace.Object.NeedBelow<HeroCard>();
        var shown = card.LastConfiguredHero!;
        World.Tap(card.Object);
        Settle();
        var opened = Assert.IsType<HeroDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel).CurrentHero!;
        Assert.Equal((shown.ConfigHeroId, shown.Level, shown.AwakeningLevel), (opened.ConfigHeroId, opened.Level, opened.AwakeningLevel));
    }

    [Fact]
    public void An_awakened_hero_from_a_pack_is_also_awakened_on_its_page()
    {
        Game.Change(static player => player.Grant(new Reward("r4_water_tamer", LootItemType.Hero, 3) { Amount2 = 2 }));
        var won = Me.Heroes!.Values.Single(static hero => hero.AwakeningLevel == 2);
        Open(new MainMenuSceneModel());
        OpenBought(Trunk, new PurchaseReward(LootItemType.Hero, won.HeroId, 3));
        SeeAll(Driver);
        World.Tap(Driver.Below<GachaSummaryTable>().Single().Object.NeedBelow<RewardCard>().Object);
        Settle();
        var opened = Assert.IsType<HeroDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel).CurrentHero!;
        Assert.Equal((won.ConfigHeroId, 3, 2), (opened.ConfigHeroId, opened.Level, opened.AwakeningLevel));
    }

    /// <summary>The second page gets the bar of the first one.</summary>
    [Fact]
    public void Nothing_of_one_pack_stays_on_the_page_of_the_next()
    {
        Open(NavigationUtil.Need("GachaDetails/guild_wardrobe"));
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        var bar = ChromeManager.Instance.Chrome.NavigationBar;
        Assert.False(bar.CurrenciesLayout.Object.Active);
        Assert.Single(bar.RightContainer.Children);
    }

    [Fact]
    public void A_pack_that_is_sold_out_still_stands_on_its_stage()
    {
        Open(NavigationUtil.Need("GachaDetails/guild_wardrobe"));
        Assert.True(Shows("SOLD OUT"));
        Assert.NotNull(Driver.Below<GachaDetailsShowcaseCarousel>().Single().StageImage.Object.Need<Image>().Picture);
    }

    [Fact]
    public void Each_player_can_draw_three_times_a_week_from_the_wardrobes_of_guilds()
    {
        Game.Change(static player => player.Grant(new Reward("honor", LootItemType.Currency, 2000)));
        JoinGuild("house_btns");
        for (var draw = 0; draw < 3; draw++) Game.Send(new PurchaseOfferRequest("guild_wardrobe", OfferType.Gacha));
        Open(NavigationUtil.Need("GachaDetails/guild_wardrobe"));
        Assert.True(Shows("SOON") && Texts().Exists(static text => text.Contains("3 a week", StringComparison.Ordinal)));
        JoinGuild("house_stars");
        Assert.NotNull(Game.Refusal(new PurchaseOfferRequest("guild_wardrobe", OfferType.Gacha)));
        Game.Server.Clock.Shift += TimeSpan.FromDays(7);
        Driver.Until(() => !Shows("SOON"), "the next week");
        for (var draw = 0; draw < 3; draw++) Game.Send(new PurchaseOfferRequest("guild_wardrobe", OfferType.Gacha));
    }

    [Fact]
    public void A_guilds_wardrobe_shows_what_is_left_after_other_members_have_drawn()
    {
        JoinGuild("house_btns");
        Open(NavigationUtil.Need("GachaDetails/guild_wardrobe"));
        Assert.Contains(Texts(), static text => text.EndsWith("16\u00a0of\u00a016", StringComparison.Ordinal));
        Game.Change(static player => Server.LootBoxes.Leave(player, "guild_box", 2, static _ => true));
        Assert.Contains(Texts(), static text => text.EndsWith("2\u00a0of\u00a016", StringComparison.Ordinal));
    }

    [Fact]
    public void A_wardrobe_that_another_member_has_emptied_opens_again_on_its_page()
    {
        Game.Change(static player => player.Grant(new Reward("honor", LootItemType.Currency, 1000)));
        JoinGuild("house_btns");
        Open(NavigationUtil.Need("GachaDetails/guild_wardrobe"));
        var mate = Me.GuildMembers!.First(static mate => mate.GamerId != Me.BasicInfo!.GamerId).GamerId;
        Game.Server.Change(state => Server.LootBoxes.Leave(state.Find(mate)!, "guild_box", 0, static _ => true));
        Game.Poll();
        Driver.Until(() => Shows("SOLD OUT"), "the empty wardrobe");
        Driver.Until(() => Shows("OPEN PACK"), "the full wardrobe");
    }

    private void JoinGuild(string id) => Game.Change(player =>
    {
        Server.Membership.LeaveGuild(player);
        Server.Membership.Add(player.Game.FindShared<Server.Guild>(id)!, player, GuildMemberType.Member1);
    });

    [Fact]
    public void Results_show_a_guilds_wardrobe_as_empty_even_if_it_is_full_again()
    {
        Game.Change(static player => player.Grant(new Reward("honor", LootItemType.Currency, 1000)));
        JoinGuild("house_btns");
        Game.Change(static player => Server.LootBoxes.Draw(player, "guild_box", 19));
        Open(NavigationUtil.Need("GachaDetails/guild_wardrobe"));
        Press("40");
        Driver.Until(static () => SceneManager.Instance.CurrentSceneModel is GachaResultsModel { OffersBuyResult.Done: true }, "the last piece");
        Game.Poll();
        Assert.Equal(LootBoxStatus.Active, Me.LootBoxes!["guild_box"].Status);
        SeeAll(Driver);
        Assert.True(Shows("0/16"));
        Assert.False(Shows("OPEN AGAIN"));
        Press("CONTINUE");
        Assert.Equal(Trunks.LastEmptied, Assert.IsType<PopupMessageModalModel>(ModalManager.Instance.ModalController?.SceneModel).PopupMessageId);
        ModalManager.Instance.PopModal();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.GachaDetails, "the page of the wardrobe");
        Settle();
        Assert.True(Shows("OPEN PACK"));
    }

    [Fact]
    public void A_linked_pack_takes_the_place_of_one_that_is_for_others()
    {
        Assert.Equal("star_trunk", new GachaDetailsSceneModel("royal_trunk").ActiveGachaOfferId);
        Open(NavigationUtil.Need("GachaDetails/star_trunk"));
        Assert.True(Shows("JOIN VIP"));
        Game.Change(static player => player.Profile.VipInfo!.Active = true);
        SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.Equal("royal_trunk", Assert.IsType<GachaDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel).ActiveGachaOfferId);
        Assert.True(Shows("OPEN VIP PACK"));
        Assert.False(Shows("JOIN VIP"));
    }

    [Fact]
    public void The_message_about_a_cabinet_comes_before_the_next_piece()
    {
        Give(Gems, 200);
        Open(NavigationUtil.Need("GachaDetails/masquerade_cabinet"));
        Press("8");
        SeeAll(Driver);
        while (Results.LootBoxPrompt is null)
        {
            Press("OPEN AGAIN");
            SeeAll(Driver);
        }
        Assert.False(Shows("OPEN AGAIN"));
        Press("CONTINUE");
        Assert.IsType<PopupMessageModalModel>(ModalManager.Instance.ModalController?.SceneModel);
        ModalManager.Instance.PopModal();
        Settle();
        Driver.Until(() => SceneManager.Instance.CurrentScene == Scene.GachaDetails, "the page of the cabinet");
    }

    /// <summary>A digit is a row: the number of its cards, and of those that stand half a row higher.</summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "1.0")]
    [InlineData(2, "2.0")]
    [InlineData(3, "2.0 1.0")]
    [InlineData(5, "3.1 2.0")]
    [InlineData(6, "3.1 3.1")]
    [InlineData(7, "3.1 3.1 1.1")]
    [InlineData(10, "4.2 4.2 2.2")]
    [InlineData(12, "4.2 4.2 4.2")]
    public void Cards_stand_in_waves(int count, string rows)
    {
        const float Spacing = 100;
        var columns = GachaFormation.GetNumColumns(count);
        var places = new GachaFormation(default, new(1000, 1000), new(Spacing, Spacing), handmade: []).PlacesOf(count);
        var top = Spacing * Math.Max(1, GachaFormation.GetNumRows(count, columns) - 1) / 2;
        var found = places.Chunk(columns).Select((row, i) => $"{row.Length}.{row.Count(place => place.Y > top - Spacing * i + 1)}");
        Assert.Equal(rows, string.Join(' ', found));
    }

    [Theory]
    [InlineData(0, "True False")]
    [InlineData(1, "False False")]
    public void The_first_of_two_equal_heroes_is_new_unless_one_was_owned(int owned, string expected)
    {
        var kind = Data.Heroes.Keys.Except(Me.Heroes!.Values.Select(static hero => hero.ConfigHeroId)).First();
        for (var hero = 0; hero < owned + 2; hero++) Game.Change(player => player.Grant(new Reward(kind, LootItemType.Hero, 0)));
        var rewards = Me.Heroes!.Values.Where(hero => hero.ConfigHeroId == kind).Skip(owned)
            .Select(static hero => new PurchaseReward(LootItemType.Hero, hero.HeroId, 0));
        var prizes = GachaPrize.Of(Data.GachaOffers[Trunk], new(OfferType.Gacha) { Rewards = [.. rewards] });
        Assert.Equal(expected, string.Join(' ', prizes.Select(static prize => prize.IsNew)));
    }

    [Fact]
    public void A_refused_pack_tells_why_and_leads_back()
    {
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        Game.Server.Change(state =>
        {
            var player = state.Find(Game.Transport.ActiveSession!.GamerId)!;
            player.TryPay(Gems, player.AmountOf(Gems));
        });
        Press("50");
        Driver.Until(() => Shows("That costs more than you have right now."), "the explanation");
        Press("CONTINUE");
        Assert.Equal(Scene.GachaDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_pack_is_sold_only_during_the_main_phase_of_its_event()
    {
        var offer = Data.GachaOffers[Trunk];
        offer.Gate2 = During("test_festival", begins: 30, ends: 60, margin: 100);
        offer.Gate2.Event!.Phases = EventPhases.PreviewMainRecap;
        Give(Gems, 50);
        Open(NavigationUtil.Need($"GachaDetails/{Trunk}"));
        var button = Driver.Below<GachaBuyButton>().Single().Object.Need<DarkenButton>();
        var shelf = SceneManager.Instance.SceneController!.SceneObject.Make("store/buy").Need<OfferBuyButton>();
        Expect(isSold: false, "SOON");
        Driver.Pass(31);
        Expect(isSold: true, "50");
        Driver.Pass(30);
        Expect(isSold: false, "EXPIRED");
        Driver.Pass(100);
        Expect(isSold: false, "EXPIRED");
        // The event is announced again.
        offer.Gate2.Event!.Id = During("next_festival", begins: 30, ends: 60, margin: 100).Event!.Id;
        Driver.Pass(1);
        Expect(isSold: false, "SOON");

        void Expect(bool isSold, string text)
        {
            Assert.Equal(text, button.Object.Need<OfferBuyButton>().PriceText.Text);
            shelf.Setup(offer);
            Assert.Equal((!isSold, !isSold, text), (button.Disabled, shelf.Object.Need<DarkenButton>().Disabled, shelf.PriceText.Text));
        }
    }

    [Fact]
    public void A_page_that_slept_until_the_next_week_of_its_event_counts_down_to_the_new_end()
    {
        Open(NavigationUtil.Need($"GachaDetails/{Trunks.MothBall}"));
        var timer = ((GachaDetailsSceneController)SceneManager.Instance.SceneController!).EndTimer.Object.Need<Label>();
        // From Thursday to Tuesday. The event is over on Sunday, and begins again on Monday.
        Assert.Equal("2d 23h left", timer.Text);
        Game.Sleep(TimeSpan.FromDays(5));
        Driver.Pass(1);
        Assert.Equal("4d 23h left", timer.Text);
    }

    [Fact]
    public void The_summary_lists_heroes_first_then_items_by_rarity_and_money_last()
    {
        var offer = Data.GachaOffers[Trunk];
        PurchaseReward[] rewards =
        [
            new(LootItemType.Currency, "gold", 5), new(LootItemType.Currency, "gold", 500), new(LootItemType.Catalyst, "glue_pot", 3),
            new(LootItemType.Relic, "glass_marble", 0), new(LootItemType.Hero, "r2_water_warden", 0), new(LootItemType.Hero, "r4_water_tamer", 0),
        ];
        var prizes = GachaPrize.Of(offer, new(OfferType.Gacha) { Rewards = [.. rewards] }).Order(new GachaPrizeOrder());
        Assert.Equal(["r4_water_tamer", "r2_water_warden", "glass_marble", "glue_pot", "gold 500", "gold 5"],
            prizes.Select(static prize => prize.Reward.Type == LootItemType.Currency ? $"{prize.Reward.Id} {prize.Reward.Amount}" : prize.Reward.Id));
    }

    private void Give(string currency, int amount) => Game.Change(player => player.Grant(new Reward(currency, LootItemType.Currency, amount)));
}
