using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the screens behind a hero's page: awakening, evolution, buying back, and capacity.</summary>
public sealed class HeroPageTests : ScreenTest
{
    private const string Leader = "r2_fire_warden", Evolved = "r2_fire_warden_e1", SoldHero = "r1_fire_seer";

    private static Scene Current => SceneManager.Instance.CurrentScene;

    [Fact]
    public void A_second_copy_of_a_hero_awakens_it()
    {
        Game.Change(player => player.Grant(new Reward(Leader, LootItemType.Hero, 3)));
        OpenPage();
        Press("AWAKEN");
        Assert.Equal(Scene.HeroAwakening, Current);
        World.Tap(Driver.Below<DarkenButton>().Single(button => button.Name == "material").Object);
        Settle();
        World.Tap(Driver.Below<HeroCard>().Single(card => card.LastConfiguredHero?.Level == 3).Object);
        Settle();
        Assert.Equal(Scene.HeroAwakening, Current);
        Assert.True(Shows("Uses up Tansy Wick, level\u00a04"));

        var (attack, gold, report) = (Me.Heroes![Leader].Attack, Me.Currencies![Currencies.Gold].Amount, new AwakeningRecorder());
        Analytics.Instance.Add(report);
        Analytics.Instance.Setup();
        Press("AWAKEN");
        Driver.Until(() => !ModalManager.Instance.ModalIsActive, "the end of the celebration");
        Assert.Equal(Scene.HeroDetails, Current);
        Assert.Equal((1, 5, gold - 500), (Me.Heroes![Leader].AwakeningLevel, Me.Heroes.Count, Me.Currencies![Currencies.Gold].Amount));
        Assert.True(Me.Heroes[Leader].Attack > attack);
        Assert.Equal(3, report.ConsumedHero?.Level);
        Assert.Equal("+1", Driver.Below<HeroDetailsItem>().Single(item => item.Hero.HeroId == Leader).Awakening.Text);
    }

    [Fact]
    public void Awakening_does_not_use_up_a_member_of_a_team_unasked()
    {
        Game.Change(player => player.Profile.TeamGroups![0].Teams[1].HeroIds[0] = player.Grant(new Reward(Leader, LootItemType.Hero, 0))!.ProfileId!);
        OpenPage();
        Press("AWAKEN");
        World.Tap(Driver.Below<DarkenButton>().Single(button => button.Name == "material").Object);
        Settle();
        Press("In Use");
        Press("AWAKEN");
        Assert.True(Shows("This uses up Tansy Wick (In Use) for good."));
        // Enter presses the main button, which keeps the hero.
        World.Type(Key.Enter);
        Settle();
        Assert.Equal((6, Scene.HeroAwakening), (Me.Heroes!.Count, Current));
        Press("AWAKEN");
        World.Tap(Driver.Below<DarkenButton>().Last(static button => button.Object.GetAllBelow<Label>().Exists(static label => label.Text == "AWAKEN")).Object);
        Driver.Until(() => Current == Scene.HeroDetails && !ModalManager.Instance.ModalIsActive, "the end of the celebration");
        Assert.Equal((5, 1), (Me.Heroes!.Count, Me.Heroes[Leader].AwakeningLevel));
    }

    /// <summary>Otherwise the page would point at POWER UP and SWAP at once.</summary>
    [Fact]
    public void The_lesson_about_cordials_waits_for_the_end_of_the_one_about_leaders()
    {
        const string Cordials = Config_TutorialConstants.herodetails_2_highlight;
        Game.Change(static player => player.Profile.TutorialStates = [Config_TutorialConstants.gacha_2_leader, Cordials]);
        OpenPage();
        Driver.Pass(2);
        Assert.Contains(Cordials, Me.TutorialStates!);
        Assert.False(Driver.Below<HeroDetailsController>().Single().PowerUpHighlight.ActiveInTree);
    }

    [Fact]
    public void The_hero_stays_behind_the_page_of_an_equal_copy()
    {
        Game.Change(static player => player.Grant(new Reward(Leader, LootItemType.Hero, 0)));
        OpenPage();
        Press("AWAKEN");
        World.Tap(Driver.Below<DarkenButton>().Single(button => button.Name == "material").Object);
        Settle();
        var copy = World.Pointer.PlaceOf(Driver.Below<HeroCard>().Single().Object);
        World.Press(copy);
        Driver.Pass(1);
        World.Release(copy);
        Settle();
        Press("SELECT");
        Assert.Equal(Scene.HeroAwakening, Current);
        World.Type(Key.Escape);
        Settle();
        Assert.Equal(Leader, (SceneManager.Instance.CurrentSceneModel as HeroDetailsSceneModel)?.CurrentHero?.HeroId);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(12, 0)]
    public void Impatient_taps_awaken_a_hero_once(int level, int awakenings)
    {
        Game.Change(player => player.Grant([new(Leader, LootItemType.Hero, level), new(Leader, LootItemType.Hero, level)]));
        Open(new HeroAwakeningSceneModel(Me.Heroes![Leader], default) { SelectedHeroId = Me.Heroes.Values.Last().HeroId });
        var button = Driver.Below<DarkenButton>().Single(static button => button.Name == "awaken");
        for (var i = 0; i < 3; i++) button.SimulateClick(trackAnalytics: false);
        Assert.Equal(1, ModalManager.Instance.ModalStackCount);
        Settle();
        Assert.Equal((awakenings, 7 - awakenings), (Me.Heroes[Leader].AwakeningLevel, Me.Heroes.Count));
    }

    [Theory]
    [InlineData(Scene.HeroAwakening, "awaken")]
    [InlineData(Scene.HeroPowerup, "powerUp")]
    public void A_price_follows_the_gold_that_is_spent_and_gained_above_the_screen(Scene scene, string button)
    {
        Game.Change(static player => player.Grant(new Reward(Leader, LootItemType.Hero, 0)));
        var (hero, spare) = (Me.Heroes![Leader], Me.Heroes.Values.Last().HeroId);
        if (scene == Scene.HeroAwakening) Open(new HeroAwakeningSceneModel(hero, default) { SelectedHeroId = spare });
        else
        {
            Open(HeroPowerupModel.ModelWithHero(hero));
            World.Tap(Driver.Below<HeroCard>().Last(card => card.LastConfiguredHero?.HeroId == spare).Object);
            Settle();
        }
        foreach (var gold in new[] { 0, 9000 })
        {
            ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("The Shop", "", "OK", null));
            Settle();
            Game.Change(player =>
            {
                player.TryPay(Currencies.Gold, player.AmountOf(Currencies.Gold));
                player.Grant(new Reward(Currencies.Gold, LootItemType.Currency, gold));
            });
            ModalManager.Instance.PopModal();
            Settle();
            Assert.Equal(gold == 0, Driver.Below<DarkenButton>().Single(it => it.Name == button).Disabled);
        }
    }

    [Fact]
    public void A_second_copy_that_arrives_above_the_page_of_a_hero_can_awaken_it()
    {
        OpenPage();
        ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("The Shop", "", "OK", null));
        Settle();
        Game.Change(static player => player.Grant(new Reward(Leader, LootItemType.Hero, 0)));
        ModalManager.Instance.PopModal();
        Settle();
        Assert.True(Driver.Below<HeroDetailsController>().Single().AwakenBadge.Object.ActiveInTree);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_second_copy_that_arrives_above_the_page_for_awakenings_can_be_spent(bool isModal)
    {
        OpenPage();
        Press("AWAKEN");
        Assert.True(Shows("You need a second one of this hero."));
        if (isModal) ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice("The Shop", "", "OK", null));
        else SceneManager.Instance.PushScene(new SettingsSceneModel());
        Settle();
        Game.Change(static player => player.Grant(new Reward(Leader, LootItemType.Hero, 0)));
        if (isModal) ModalManager.Instance.PopModal();
        else SceneManager.Instance.PopScene();
        Settle();
        World.Tap(Driver.Below<DarkenButton>().Single(static button => button.Name == "material").Object);
        Settle();
        Assert.Equal((Scene.TeamAddHeroSelection, 1), (Current, Driver.Below<HeroCard>().Count));
    }

    [Fact]
    public void The_page_for_awakenings_closes_once_its_hero_is_sold()
    {
        OpenPage();
        Press("AWAKEN");
        Open(new SettingsSceneModel());
        Game.Send(new GroupSellHeroRequest([Leader]));
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.HeroDetails, Current);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Looking_at_a_new_hero_of_a_team_removes_the_mark()
    {
        Game.Change(player => player.Profile.NewHeroes = [Leader]);
        OpenPage();
        // The page doesn't wait for the response.
        Driver.Until(static () => Me.NewHeroes!.Count == 0, "the server to remove the mark");
    }

    [Fact]
    public void The_back_of_the_card_shows_what_skills_do_at_the_level_of_the_hero()
    {
        Open(new HeroDetailsSceneModel
        {
            Heroes = [Profile.Hero.TempHero(Data, "r2_earth_warden", 0, 29, 0, null)],
            OwnedHeroes = false,
            ShowFullDetails = true
        });
        World.Tap(Driver.Below<HeroDetailsItem>().Single().Object);
        Settle();
        Assert.Contains("When an enemy curses gems, she pulls the curse out and strikes for 3x attack.", Texts());
    }

    /// <summary>Such as after a change on another device.</summary>
    [Fact]
    public void A_refused_change_of_the_defenders_is_not_reported()
    {
        var report = new DefenderRecorder();
        Analytics.Instance.Add(report);
        Analytics.Instance.Setup();
        void Defend()
        {
            Open(new HeroDetailsSceneModel { Heroes = [Me.Heroes![Leader]], ButtonLayout = HeroDetailsButtonLayout.SelectDefenseHero, TeamPosition = 0 });
            Press("SELECT");
        }

        Open(new MainMenuSceneModel());
        Game.Server.Faults.Inject(ErrorReason.RequestSpecific, "guildwar/setteam");
        Defend();
        Press("CONTINUE");
        Assert.Equal(0, report.Changes);
        Defend();
        Assert.Equal(1, report.Changes);
    }

    [Fact]
    public void The_hero_on_the_page_is_the_one_to_be_exchanged()
    {
        Open(HeroDetailsSceneModel.ForTeam(0, 0, "r1_dark_moth"));
        Press("SWAP");
        var model = Assert.IsType<TeamCardSwapModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal((0, 4, "r1_dark_moth"), (model.TeamIndex, model.SelectedIndex, model.SelectedId));
    }

    [Fact]
    public void A_hero_takes_a_new_form_and_keeps_its_place_in_the_team()
    {
        Game.Change(player =>
        {
            player.Grant(new Reward(Currencies.Gold, LootItemType.Currency, 50_000));
            player.Grant(new Reward("paint_fire", LootItemType.Catalyst, 20));
            player.Heroes[Leader].Level = 7;
        });
        OpenPage();
        Press("EVOLVE");
        Assert.Equal(Scene.HeroEvolution, Current);
        Press("EVOLVE");
        Driver.Until(() => !ModalManager.Instance.ModalIsActive, "the end of the celebration");
        Assert.Equal(Scene.HeroDetails, Current);
        var hero = Me.Heroes![Leader];
        Assert.Equal((Evolved, 7, 14L), (hero.ConfigHeroId, hero.Level, Me.Catalysts!["paint_fire"]));
        Assert.True(hero.IsEquippedOnTeam);
        // There is enough paint, but the hero has evolved and no longer fits this recipe.
        Assert.NotNull(Game.Refusal(new ForgeCraftRequest($"evolve_{Leader}") { ForcedIngredientId = Leader }));
    }

    [Fact]
    public void The_card_of_a_new_form_shows_its_skill_before_the_player_pays()
    {
        OpenPage();
        Press("EVOLVE");
        World.Tap(Driver.Below<CraftingRecipeItemButton>().Single().Object);
        Settle();
        var hero = Assert.Single(Assert.IsType<HeroDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel).Heroes);
        Assert.Equal(Evolved, hero.ConfigHeroId);
        Assert.True(Shows($"{hero.ConfigHero.ActiveSkill!.Display}"));
    }

    [Fact]
    public void A_hero_who_has_gone_can_be_bought_back_once()
    {
        OpenPageOfSoldHero();
        Assert.NotNull(Game.Refusal(new HeroBuybackRequest("r1_dark_moth")));
        Assert.True(Shows("Returns at level 1"));
        Assert.Equal((true, false), (IsDisabledWith(honor: -300), IsDisabledWith(honor: 300)));
        Press("BUYBACK");
        Driver.Until(() => !ModalManager.Instance.ModalIsActive, "the end of the celebration");
        Settle();
        Assert.Single(Me.Heroes!.Values, hero => hero.ConfigHeroId == SoldHero && hero.Level == 0);
        Assert.Equal(100, Me.Currencies![Currencies.Honor].Amount);
        Assert.True(Shows("POWER UP"));
    }

    private bool IsDisabledWith(int honor)
    {
        Game.Change(player =>
        {
            if (honor > 0) player.Grant(new Reward(Currencies.Honor, LootItemType.Currency, honor));
            else player.TryPay(Currencies.Honor, -honor);
        });
        return Driver.Below<DarkenButton>().Single(static button => button.Name == "buyBack").Disabled;
    }

    [Fact]
    public void A_new_form_without_a_celebration_is_revealed_on_the_page()
    {
        Game.Change(player => player.Grant([new(Currencies.Gold, LootItemType.Currency, 50_000), new("paint_fire", LootItemType.Catalyst, 20)]));
        Data.HeroEvolutionRecipes[Leader][0].RevealFxAssetId = "";
        OpenPage();
        Press("EVOLVE");
        Press("EVOLVE");
        Assert.Equal(Scene.HeroDetails, Current);
        var page = Driver.Below<HeroDetailsItem>().Single(item => item.Hero.HeroId == Leader);
        Driver.Until(() => page.Hero.ConfigHeroId == Evolved, "the new form");
    }

    /// <summary>Such as those of a quest that has just ended.</summary>
    [Fact]
    public void Other_rewards_do_not_replace_the_celebration_of_a_new_form()
    {
        Game.Change(player => player.Grant([new(Currencies.Gold, LootItemType.Currency, 50_000), new("paint_fire", LootItemType.Catalyst, 20)]));
        OpenPage();
        Press("EVOLVE");
        Game.Change(player => player.Grant([new($"{Leader}_frost", LootItemType.Skin, 1), new($"{Leader}_frost", LootItemType.Skin, 1)]));
        Press("EVOLVE");
        Assert.IsType<CardCelebrationModalModel>(ModalManager.Instance.ModalController?.SceneModel);
        Driver.Until(() => Shows("ALREADY YOURS"), "the dust");
        ModalManager.Instance.PopModal();
        Settle();
        Assert.Equal(Scene.HeroDetails, Current);
    }

    [Fact]
    public void A_turned_card_stays_turned_while_another_screen_is_open()
    {
        OpenPage();
        HeroDetailsItem Page() => Driver.Below<HeroDetailsItem>().Single(item => item.Hero.HeroId == Leader);
        World.Tap(Page().Object);
        Settle();
        Assert.True(Page().IsFlipped);
        Press("POWER UP");
        SceneManager.Instance.PopScene();
        Settle();
        Assert.True(Page().IsFlipped);
        World.Tap(Page().Object);
        Settle();
        Assert.False(Page().IsFlipped);
    }

    /// <summary>Such as after a purchase on another device.</summary>
    [Fact]
    public void A_refused_purchase_informs_the_player_and_the_game_goes_on()
    {
        OpenPageOfSoldHero();
        Game.Server.Change(state => state.Find(ThriftServer.Instance.ActiveSession!.GamerId)!.TryPay(Currencies.Honor, 300));
        Press("BUYBACK");
        Assert.True(Shows("That costs more than you have right now."));
        Press("CONTINUE");
        Assert.Equal((Scene.HeroDetails, 0L), (Current, Me.Currencies![Currencies.Honor].Amount));
        Assert.True(Driver.Below<DarkenButton>().Single(static button => button.Name == "buyBack").Disabled);
    }

    [Fact]
    public void Invalid_requests_are_refused_without_any_loss()
    {
        Game.Change(player => player.Grant([new(Leader, LootItemType.Hero, 0), new(Currencies.Honor, LootItemType.Currency, 5_000)]));
        var spare = Me.Heroes!.Values.Single(static hero => hero.ConfigHeroId == Leader && hero.HeroId != Leader).HeroId;
        (int, long, long, long, int) Belongings() => (Me.Heroes!.Count, Me.Currencies![Currencies.Gold].Amount, Me.Currencies[Currencies.Gems].Amount,
            Me.Currencies[Currencies.Honor].Amount, Me.Heroes[Leader].AwakeningLevel);
        var before = Belongings();
        Assert.All((ErrorReason?[])
        [
            Game.Refusal(new AwakenRequest(Leader, Leader)), Game.Refusal(new AwakenRequest(Leader, "r1_dark_moth")),
            Game.Refusal(new AwakenRequest(Leader, "")), Game.Refusal(new AwakenRequest("somebody_elses", spare)),
            Game.Refusal(new HeroBuybackRequest("")), Game.Refusal(new HeroBuybackRequest("r4_dark_herald")), Game.Refusal(new HeroBuybackRequest(Leader)),
            Game.Refusal(new ForgeCraftRequest($"evolve_{Leader}") { ForcedIngredientId = "r1_dark_moth" }),
            Game.Refusal(new ForgeCraftRequest($"evolve_{Leader}")), Game.Refusal(new ForgeCraftRequest("")),
            Game.Refusal(new FusionRequest(Leader, ["r1_dark_moth", "r1_dark_moth"], [])), Game.Refusal(new FusionRequest(Leader, [""], [])),
            Game.Refusal(new FusionRequest(Leader, [], new() { [Currencies.Gold] = 1 })),
            Game.Refusal(new SpinFortunesFavorRequest("")), Game.Refusal(new SpinFortunesFavorRequest("") { VideoSpin = true }),
        ], static reason => Assert.Equal(ErrorReason.RequestSpecific, reason));
        Assert.Equal(before, Belongings());

        // The second request can't spend the same hero again.
        Assert.Null(Game.Refusal(new AwakenRequest(Leader, spare)));
        Assert.NotNull(Game.Refusal(new AwakenRequest(Leader, spare)));
        Assert.Equal((before.Item1 - 1, 1), (Me.Heroes!.Count, Me.Heroes[Leader].AwakeningLevel));
        // Only unread marks are removed.
        Assert.Null(Game.Refusal(new NewItemSeenRequest(new() { [LootItemType.Hero] = new(["somebody_elses", Leader]), [LootItemType.Currency] = new([""]) })));
        Assert.Equal(before.Item1 - 1, Me.Heroes.Count);
    }

    [Fact]
    public void A_mission_cant_start_while_there_are_too_many_heroes()
    {
        Open(new MainMenuSceneModel());
        Game.Change(player => player.Stats.MaxHeroes = 4);
        var started = false;
        PlayerUtils.EnterMissionFlowIfAllowed("moonlit_meadow_1", Scene.MainMenu, () => started = true);
        Settle();
        Assert.False(started);
        Assert.True(Shows("TOO MANY HEROES"));
        Press("INCREASE");
        Assert.Equal((9, 30L), (Me.Stats!.MaxHeroes, Me.Currencies![Currencies.Gems].Amount));
        PlayerUtils.EnterMissionFlowIfAllowed("moonlit_meadow_1", Scene.MainMenu, () => started = true);
        Assert.True(started);
    }

    [Theory]
    [InlineData(0.4)]
    [InlineData(0.55)]
    public void A_slow_double_click_for_more_room_only_asks(double pause)
    {
        Open(new TeamManagementSceneModel());
        var place = World.Pointer.PlaceOf(Driver.Below<DarkenButton>().First(static button => button.Object.Name == "more").Object);
        var capacity = Me.Stats!.MaxHeroes;
        World.Tap(place);
        Driver.Pass(pause);
        World.Tap(place);
        Driver.Pass(0.6);
        Assert.Equal(capacity, Me.Stats!.MaxHeroes);
        World.Tap(place);
        Settle();
        Assert.True(Me.Stats!.MaxHeroes > capacity);
    }

    [Fact]
    public void A_slow_double_click_on_the_back_button_presses_nothing_on_the_page_before()
    {
        Open(new MainMenuSceneModel());
        Open(new AnimatedHeroDetailsSceneModel(Me.Heroes!.Values.First()));
        var place = World.Pointer.PlaceOf(Driver.Below<DarkenButton>().First(static button => button.Object.Name == "back").Object);
        World.Tap(place);
        Driver.Pass(0.4);
        World.Tap(place);
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_player_can_buy_gems_while_asked_for_more_room()
    {
        Open(new MainMenuSceneModel());
        Game.Change(player => player.TryPay(Currencies.Gems, player.AmountOf(Currencies.Gems)));
        HeroMaxModel.Open(HeroMaxModel.Reason.IncreaseCapacity, Scene.MainMenu);
        Settle();
        Assert.NotNull(Game.Refusal(new UpgradeHeroMaxRequest()));
        Press("INCREASE");
        Assert.Equal(Scene.StoreGems, ModalManager.Instance.ModalController?.SceneModel?.Scene);
        ModalManager.Instance.PopModal();
        Settle();
        Game.Change(player => player.Grant(new Reward(Currencies.Gems, LootItemType.Currency, 50)));
        var capacity = Me.Stats!.MaxHeroes;
        Press("INCREASE");
        Assert.True(Me.Stats.MaxHeroes > capacity);
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void The_book_hides_heroes_whom_the_player_has_never_met()
    {
        Open(new HeroBookSceneModel());
        Assert.True(Shows("? ? ?"));
        Assert.DoesNotContain(Texts(), static text => text == "Cinder Poll");
        World.Tap(Driver.Below<HeroCard>().First(card => card.LastConfiguredHero is null).Object);
        Settle();
        Assert.Equal(Scene.HeroDetails, Current);
        Assert.True(Shows("???"));
        Assert.True(Shows("Buyback is not possible for this hero"));
        Assert.Equal("?", Driver.Below<HeroDetailsItem>()[0].Attack.Text);
    }

    [Theory]
    [InlineData("Burns an enemy for 4x attack.", "Burns an enemy for 4.1x attack.", "Burns an enemy for 4x <color=#8af0a0>(4.1x)</color> attack.")]
    [InlineData("Heals 5%, then 6%.", "Heals 5%, then 7%.", "Heals 5%, then 6% <color=#8af0a0>(7%)</color>.")]
    [InlineData("For 1 turn.", "For 2 long turns.", "For 1 turn.")]
    public void Skill_descriptions_show_the_values_of_the_next_level(string now, string next, string expected) =>
        Assert.Equal(expected, SkillGrowth.Compare(now, next));

    /// <summary>Opens the page of a hero whom the player has sold, and can buy back for honour.</summary>
    private void OpenPageOfSoldHero()
    {
        Game.Change(player =>
        {
            player.Grant(new Reward(Currencies.Honor, LootItemType.Currency, 300));
            player.RemoveHero(player.Grant(new Reward(SoldHero, LootItemType.Hero, 0))!.ProfileId!);
        });
        Open(new HeroDetailsSceneModel
        {
            Heroes = [Profile.Hero.TempHero(Data, SoldHero, 0, 9, 0, null)],
            OwnedHeroes = false,
            ButtonLayout = HeroDetailsButtonLayout.BuyBack
        });
    }

    private void OpenPage() => Open(HeroDetailsSceneModel.ForTeam(0, 0, Leader));

    private sealed class DefenderRecorder : AnalyticsModule
    {
        public int Changes { get; private set; }

        public override void GuildWarSetTeam(List<string> heroIds, List<string> relicIds) => Changes++;
    }

    private sealed class AwakeningRecorder : AnalyticsModule
    {
        public Profile.Hero? ConsumedHero { get; private set; }

        public override void HeroAwakening(string guid, Profile.Hero initialHero, Profile.Hero finalHero, string currencyId, int currencyCost,
            Profile.Hero consumedHero) => ConsumedHero = consumedHero;
    }
}
