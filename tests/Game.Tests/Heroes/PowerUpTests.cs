using System.Text.RegularExpressions;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests powering up heroes with potions and other heroes.</summary>
public sealed class PowerUpTests : ScreenTest
{
    private const string Leader = "r2_fire_warden", Spare = "r1_fire_seer";

    private static string Cordial => Currencies.PotionOf(AffinityID.Fire);

    [Fact]
    public void A_hero_grows_by_a_potion_and_another_hero_and_the_player_sees_it()
    {
        var spare = Give(potions: 2, hero: Spare);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Driver.Pass(0.2);
        World.Tap(Driver.Below<TeamSlot>().First(slot => slot.Object.GetBelow<HeroCard>()?.LastConfiguredHero?.HeroId == Leader).Object);
        Settle();
        Assert.Equal(Scene.HeroDetails, SceneManager.Instance.CurrentScene);
        Press("POWER UP");

        Assert.Equal(Scene.HeroPowerup, SceneManager.Instance.CurrentScene);
        Tap("Ember Cordial");
        Tap("Cinder Poll");
        var expected = PowerupStats.ForHero(Me.Heroes![Leader], [Cordial], [Me.Heroes[spare]], Data);
        Assert.True(expected.Level > 2);
        var gold = Me.Currencies![Currencies.Gold].Amount;
        Press("POWER UP");

        Assert.Equal(Scene.HeroDetails, SceneManager.Instance.CurrentScene);
        Assert.Equal((expected.Level, expected.Xp), (Me.Heroes![Leader].Level, Me.Heroes[Leader].Xp));
        Assert.Equal((gold - expected.GoldAmount, 1), (Me.Currencies![Currencies.Gold].Amount, Me.Currencies[Cordial].Amount));
        Assert.False(Me.Heroes.ContainsKey(spare));
        var page = Driver.Below<HeroDetailsItem>().Single(item => item.Hero.HeroId == Leader);
        Assert.Equal("1", page.Level.Text);
        Driver.Until(() => page.Level.Text == $"{expected.Level + 1}", "the gains");
    }

    [Fact]
    public void Selected_materials_can_be_deselected_and_potions_are_selected_one_by_one()
    {
        Give(potions: 2, hero: Spare);
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        Tap("Cinder Poll", pause: 0.1);
        // A card on its way has a size between those of the list and of the slot.
        var flying = Driver.Below<PowerupSlot>()[0].Content.Rect;
        Assert.InRange(flying.Width * flying.LocalScale.X, 44, 88);
        Driver.Pass(0.5);
        Tap("Ember Cordial");
        Tap("Ember Cordial");
        // The player has only two.
        Tap("Ember Cordial");
        Assert.Equal([Spare, Cordial, Cordial], Chosen());
        Tap("Cinder Poll");
        Assert.Equal([Cordial, Cordial], Chosen());
        World.Tap(Driver.Below<PowerupSlot>()[0].Object);
        Driver.Pass(0.5);
        Assert.Equal([Cordial], Chosen());
        Assert.True(Shows("+150 AFFINITY BONUS!") || Shows("+50 AFFINITY BONUS!"));
    }

    [Fact]
    public void The_skills_that_count_in_wars_are_not_marked_on_materials()
    {
        var id = Give(potions: 1, hero: Spare);
        var spare = Me.Heroes![id];
        spare.LeftIcon = spare.ConfigHero.LeaderSkill.GetIconAssetForAffinity((int)AffinityID.Fire);
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes[Leader]));
        Tap("Cinder Poll");
        Assert.Equal([Spare], Chosen());
        Assert.Empty(Driver.Below<HeroCardSkillPvP>());
    }

    [Fact]
    public void Quick_taps_all_count()
    {
        Give(potions: 3, hero: Spare);
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        for (var i = 0; i < 3; i++) Tap("Ember Cordial", pause: 0.05);
        Assert.Equal([Cordial, Cordial, Cordial], Chosen());
    }

    [Fact]
    public void Heroes_can_be_spent_while_the_list_still_rolls_towards_them()
    {
        Game.Change(static player => player.Grant(Enumerable.Repeat(new Reward(Spare, LootItemType.Hero, 0), 40)));
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        var table = Driver.Below<TableRect>().Single();
        // The upper rows are in front, and so come last.
        var card = table.Object.GetAllBelow<HeroCard>().Last(static card => card.LastConfiguredHero?.ConfigHeroId == Spare);
        var spent = card.LastConfiguredHero!.HeroId;
        World.Tap(card.Object);
        Driver.Pass(0.3);
        while (table.Object.GetAllBelow<HeroCard>().Exists(card => card.LastConfiguredHero!.HeroId == spent)) Scroll(-0.01f);
        World.Tap(Driver.Below<DarkenButton>().Single(static button => button.Name == "powerUp").Object);
        Driver.Until(static () => Me.Heroes!.Count == 44, "the response");
        while (table.IsAlive()) Scroll(0.01f);
        Assert.DoesNotContain(Game.Log, static line => line.StartsWith("Error", StringComparison.Ordinal));

        void Scroll(float way)
        {
            table.VerticalNormalizedPosition += way;
            Driver.Pass(0.02);
        }
    }

    [Fact]
    public void Relics_feed_a_relic_or_a_gambit()
    {
        Game.Change(player =>
            player.Grant([new("loaded_die", LootItemType.Relic, 0), new("music_box", LootItemType.Relic, 4), new("star_lantern", LootItemType.Relic, 0)]));
        Profile.Relic? Find(string kind) => Me.Relics!.Values.SingleOrDefault(relic => relic.ConfigRelicId == kind);
        Open(new TeamManagementSceneModel());
        Open(HeroPowerupModel.ModelWithRelic(Find("loaded_die")!));
        Assert.True(Shows("Power Up Gambit"));
        var effects = Driver.Below<HeroPowerupController>().Single().RelicEffects;
        var before = effects.Text;
        Tap("Music Box");
        Assert.NotEqual(before, effects.Text);
        Tap("Star Lantern");
        Tap("Star Lantern");
        var (expected, gold) = (PowerupStats.ForRelic(Find("loaded_die")!, [Find("music_box")!]), Me.Currencies![Currencies.Gold].Amount);
        Press("POWER UP");
        // The music box has three stars.
        Press("POWER UP");
        Assert.True(expected.Level > 0 && expected.GoldAmount > 0);
        Assert.Equal((expected.Level, expected.Xp, gold - expected.GoldAmount),
            (Find("loaded_die")!.Level, Find("loaded_die")!.Xp, Me.Currencies![Currencies.Gold].Amount));
        Assert.True(Find("music_box") is null && Find("star_lantern") is not null);
        Assert.Equal(Scene.TeamManagement, SceneManager.Instance.CurrentScene);

        var die = Find("loaded_die")!.RelicId;
        foreach (var materials in new List<string>[] { [], [die], ["somebody_elses"], [Find("star_lantern")!.RelicId, Find("star_lantern")!.RelicId] })
            Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new RelicFusionRequest(die, materials)));
        Assert.NotNull(Find("star_lantern"));

        Game.Change(player => player.Relics[die].Level = Data.Relics["loaded_die"].LevelMax);
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new RelicFusionRequest(die, [Find("star_lantern")!.RelicId])));
        Assert.NotNull(Find("star_lantern"));
    }

    [Theory]
    [InlineData(LootItemType.Hero)]
    [InlineData(LootItemType.Relic)]
    public void Materials_that_are_gone_leave_the_list_and_the_selection(LootItemType type)
    {
        var isHero = type == LootItemType.Hero;
        Game.Change(player => player.Grant(Enumerable.Repeat(new Reward(isHero ? Spare : "star_lantern", type, 0), 3)));
        Open(isHero ? HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]) : HeroPowerupModel.ModelWithRelic(Me.Relics!.Values.First()));
        World.Tap(Driver.Below<TableRect>().Single().Object.GetAllBelow<ItemCard>()[^1].Object);
        Driver.Pass(0.5);
        Assert.Single(Chosen());
        Game.Change(player =>
        {
            foreach (var hero in player.Heroes.Keys.Where(id => isHero && id != Leader).ToArray()) player.RemoveHero(hero);
            foreach (var relic in player.Relics.Keys.Skip(1).ToArray()) player.RemoveRelic(relic);
        });
        Settle();
        Assert.Empty(Chosen());
        Assert.DoesNotContain(Driver.Below<TableRect>().Single().Object.GetAllBelow<ItemCard>(), static card => card is HeroCard or RelicCard);
        Assert.Empty(Game.Errors());
    }

    [Theory]
    [InlineData("English")]
    [InlineData("German")]
    [InlineData("French")]
    public void The_effects_of_all_relics_fit_beside_their_next_values(string language)
    {
        World.Service<StoredSettings>().Set("userLanguageSetting", language);
        Game.SignIn();
        StartupManager.Instance.LegalizedSetup();
        Game.Change(player => player.Grant(new Reward("walnut_bed", LootItemType.Relic, 0)));
        Open(HeroPowerupModel.ModelWithRelic(Me.Relics!.Values.Single()));
        var effects = Driver.Below<HeroPowerupController>().Single().RelicEffects;
        Assert.All(Data.Relics.Keys, id =>
        {
            effects.Text = SkillGrowth.Describe(Profile.Relic.TempRelic(Data, id, 0, 0), Profile.Relic.TempRelic(Data, id, 0, Data.Relics[id].LevelMax));
            Assert.True(effects.FitsText, effects.Text);
        });
    }

    [Fact]
    public void The_first_power_up_is_a_free_lesson_with_a_hero_that_the_player_does_not_own()
    {
        const string lesson = Config_TutorialConstants.fusion_1_upgrade;
        Game.Change(player => player.AdvanceTutorial(new([.. player.Profile.TutorialStates!], [lesson])));
        Give(potions: 2, hero: "r4_dark_herald");
        var gold = Me.Currencies![Currencies.Gold].Amount;
        Open(HeroDetailsSceneModel.ForTeam(0, 0, Leader));
        Press("POWER UP");
        Tap("Ember Cordial");
        Tap("Pip Moonmoth");
        Assert.Empty(Chosen());
        World.Tap(Driver.Below<HeroCard>().Single(card => card.LastConfiguredHero?.ConfigHeroId == Data.TutorialOverrides.XpCard).Object);
        Driver.Pass(0.5);
        Press("POWER UP");
        Assert.Equal(Scene.HeroDetails, SceneManager.Instance.CurrentScene);
        Assert.True(Me.Heroes![Leader].Level > 0);
        Assert.Equal(gold, Me.Currencies![Currencies.Gold].Amount);
        Assert.DoesNotContain(lesson, Me.TutorialStates!);
        // Afterwards, the hero can't be spent without owning it.
        Assert.NotNull(Game.Refusal(new FusionRequest(Leader, [Data.TutorialOverrides.XpCard], [])));
    }

    [Fact]
    public void A_large_power_up_lets_the_player_draw_for_a_bonus()
    {
        Give(potions: 8, hero: Spare);
        Open(HeroDetailsSceneModel.ForTeam(0, 0, Leader));
        Press("POWER UP");
        for (var i = 0; i < 8; i++) Tap("Ember Cordial");
        Press("POWER UP");
        Assert.Equal(Scene.FortunesFavor, SceneManager.Instance.CurrentScene);
        var model = (FortunesFavorModel)SceneManager.Instance.CurrentSceneModel;
        Press("DRAW A CARD");
        Assert.Equal(model.LastSpin.AvailableRewards[model.LastSpin.BestSpinReward], model.BestReward);
        var spinId = model.LastSpin.SpinId;
        // The player can't pay for another draw, and has no free VIP draw.
        Game.Change(player => player.TryPay(Currencies.Gems, 50));
        if (model.LastSpin.NextSpinAvailable)
        {
            World.Tap(Driver.Below<DarkenButton>().Single(static button => button.Name == "again").Object);
            Settle();
            Assert.Equal(Scene.StoreGems, ModalManager.Instance.ModalController?.SceneModel?.Scene);
            ModalManager.Instance.PopModal();
            Settle();
        }
        Assert.NotNull(Game.Refusal(new SpinFortunesFavorRequest(spinId)));
        Assert.NotNull(Game.Refusal(new SpinFortunesFavorRequest(spinId) { VipSpin = true }));
        Press("ACCEPT");
        Assert.Equal(Scene.HeroDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void Without_a_price_no_further_draw_is_offered()
    {
        var spin = new FortunesFavorSpin("draw", Leader, [0, 10], 1, 1, nextSpinAvailable: true, 1, FortunesFavorSpinType.Fusion, "", videoAvailable: true);
        Open(new FortunesFavorModel(spin, FavorType.HeroFusion, ""));
        Press("DRAW A CARD");
        var buttons = Driver.Below<FortunesFavorController>().Single().DrawButtons.Object.GetAllBelow<DarkenButton>();
        Assert.Equal(["accept"], buttons.Select(static button => button.Name));
    }

    [Fact]
    public void A_worse_draw_takes_no_experience_away() => Game.Change(static player =>
    {
        var hero = player.Heroes.Values.First();
        player.Notes.Fortune = new("draw", hero.HeroId, experience: 100, best: 4, draws: 1, hadFreeDraw: false);
        hero.Xp = 1000;
        for (var draw = 0; draw < 5; draw++) Server.FortunesFavor.Draw(player);
        Assert.Equal(1000, hero.Xp);
    });

    [Fact]
    public void A_vip_draws_once_for_free_and_then_pays()
    {
        Give(potions: 80, hero: Spare);
        Game.Change(player => (player.Profile.VipInfo ??= new()).Active = true);
        FortunesFavorSpin spin;
        // The first draw can be the best one, which ends the draws.
        do spin = Game.Send(new FusionRequest(Leader, [], new() { [Cordial] = 8 })).FortunesFavorSpin!;
        while (!spin.NextSpinAvailable);
        Assert.True(spin.ShouldEnableVipFreeDraw(Me));
        var (next, gems) = (Game.Send(new SpinFortunesFavorRequest(spin.SpinId) { VipSpin = true }).FortunesFavorSpin, Me.Currencies![Currencies.Gems].Amount);
        Assert.False(next.ShouldEnableVipFreeDraw(Me));
        Assert.NotNull(Game.Refusal(new SpinFortunesFavorRequest(spin.SpinId) { VipSpin = true }));
        if (!next.NextSpinAvailable) return;
        Game.Send(new SpinFortunesFavorRequest(spin.SpinId));
        Assert.Equal(gems - next.NextSpinCurrencyAmount, Me.Currencies![Currencies.Gems].Amount);
    }

    [Fact]
    public void A_video_that_is_watched_to_the_end_pays_for_one_more_draw()
    {
        Give(potions: 80, hero: Spare);
        FortunesFavorSpin spin;
        // The first draw can be the best one, which ends the draws.
        do spin = Game.Send(new FusionRequest(Leader, [], new() { [Cordial] = 8 })).FortunesFavorSpin!;
        while (!spin.NextSpinAvailable);
        var model = new FortunesFavorModel(spin, FavorType.HeroFusion, "test");
        Open(model);
        Press("DRAW A CARD");
        var gems = Me.Currencies![Currencies.Gems].Amount;
        Watch(5, "LEAVE");
        Assert.Same(spin, model.LastSpin);
        Watch(13, "TAKE IT");
        Driver.Until(() => model.LastSpin != spin, "the draw");
        Settle();
        Assert.Equal(gems, Me.Currencies[Currencies.Gems].Amount);
        Assert.False(Shows("FREE DRAW"));

        void Watch(double seconds, string button)
        {
            Press("FREE DRAW");
            Driver.Until(() => Shows("LEAVE"), "the curtain");
            Game.Pass(seconds);
            Press(button);
        }
    }

    [Fact]
    public void A_hero_at_the_top_level_gets_no_draws_that_the_player_would_pay_for_in_vain()
    {
        Give(potions: 24, hero: Spare);
        var request = new FusionRequest(Leader, [], new() { [Cordial] = 8 });
        var spin = Game.Send(request).FortunesFavorSpin!;
        Game.Change(static player =>
        {
            var (hero, last) = (player.Heroes[Leader], player.Heroes[Leader].ConfigHero.LevelMax);
            (hero.Level, hero.Xp) = (last - 1, hero.GetXpToLevel(last) - 1);
        });
        Assert.Null(Game.Send(request).FortunesFavorSpin);
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new SpinFortunesFavorRequest(spin.SpinId)));
        // Another device may not know the level yet.
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(request));
    }

    [Fact]
    public void A_hero_takes_no_more_than_the_highest_level_needs()
    {
        Give(potions: 3, hero: Spare);
        Game.Change(static player =>
        {
            var (hero, last) = (player.Heroes[Leader], player.Heroes[Leader].ConfigHero.LevelMax);
            (hero.Level, hero.Xp) = (last - 1, hero.GetXpToLevel(last) - 200);
        });
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        Tap("Ember Cordial");
        Tap("Ember Cordial");
        Tap("Ember Cordial");
        Tap("Cinder Poll");
        Assert.Equal([Cordial, Cordial], Chosen());
    }

    [Fact]
    public void The_list_says_when_all_heroes_are_in_use()
    {
        const string explanation = "All of these are in use, but you can still spend them.";
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        Assert.True(Shows(explanation));
        SceneManager.Instance.PopScene();
        Settle();
        Give(potions: 0, hero: Spare);
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        Assert.False(Shows(explanation));
    }

    [Fact]
    public void A_filter_that_hides_all_materials_is_named_as_the_reason()
    {
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        Assert.False(Shows("Nothing matches these filters."));
        var filter = CardFilterManager.Instance.GetHeroPowerUpFilterSpec().Copy();
        filter.Select(CardFilterType.Evolvable, FilterBoolean.True);
        CardFilterManager.Instance.SetHeroPowerUpFilterSpec(filter);
        SceneManager.Instance.PopScene();
        Settle();
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes![Leader]));
        Assert.True(Shows("Nothing matches these filters."));
    }

    [Fact]
    public void Without_another_relic_the_list_does_not_blame_the_filter_for_hiding_gambits()
    {
        Game.Change(static player => player.Grant([new("loaded_die", LootItemType.Relic, 0), new("star_lantern", LootItemType.Relic, 0)]));
        Open(new TeamManagementSceneModel());
        Open(HeroPowerupModel.ModelWithRelic(Me.Relics!.Values.Single(static relic => relic.ConfigRelicId == "star_lantern")));
        Assert.True(Shows("You have nothing else to spend. Missions bring more."));
    }

    [Theory]
    [InlineData("r1_dark_moth", "Pip Moonmoth", "This uses up Pip Moonmoth (In Use) for good.")]
    [InlineData(Spare, "Cinder Poll", "This uses up Cinder Poll (level\u00a010) for good.")]
    [InlineData("r1_dark_moth", "Luna Moonmoth", "This uses up Luna Moonmoth (In Use) for good.", "r1_dark_moth_luna")]
    public void Spending_a_valuable_hero_needs_a_confirmation_with_the_name_on_its_card(string kind, string name, string question, string? skin = null)
    {
        Game.Change(player =>
        {
            if (player.Heroes.Values.All(hero => hero.ConfigHeroId != kind)) player.Grant(new Reward(kind, LootItemType.Hero, 9));
            if (skin is not null) player.Heroes.Values.Single(hero => hero.ConfigHeroId == kind).Skin = skin;
        });
        var count = Me.Heroes!.Count;
        Open(HeroPowerupModel.ModelWithHero(Me.Heroes[Leader]));
        Tap(name);
        Press("POWER UP");
        Assert.Matches($@"^{Regex.Escape(question)}\n\nTansy Wick only gets \d+ XP for all of it\.$",
            Driver.Below<Label>().Find(label => label.Text.StartsWith(question, StringComparison.Ordinal))?.Text);
        Press("CANCEL");
        Assert.Equal((count, Scene.HeroPowerup), (Me.Heroes!.Count, SceneManager.Instance.CurrentScene));
    }

    [Theory]
    [InlineData(Leader, Leader, 0)]
    [InlineData(Leader, "somebody_elses", 0)]
    [InlineData("somebody_elses", "r1_dark_moth", 0)]
    [InlineData(Leader, null, 1)]
    [InlineData(Leader, null, -1)]
    [InlineData(Leader, null, int.MaxValue)]
    [InlineData(Leader, null, 0)]
    public void Invalid_materials_are_refused_without_any_loss(string hero, string? material, int potions)
    {
        var gold = Me.Currencies![Currencies.Gold].Amount;
        var request = new FusionRequest(hero, material is null ? [] : [material], potions == 0 ? [] : new() { [Cordial] = potions });
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(request));
        Assert.Equal((5, gold, 0), (Me.Heroes!.Count, Me.Currencies![Currencies.Gold].Amount, Me.Heroes[Leader].Level));
    }

    [Fact]
    public void Heroes_only_drink_potions_of_their_affinity()
    {
        var potion = Currencies.PotionOf(AffinityID.Water);
        Game.Change(player => player.Grant(new Reward(potion, LootItemType.Currency, 1)));
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new FusionRequest(Leader, [], new() { [potion] = 1 })));
        Assert.Null(Game.Refusal(new FusionRequest("r1_water_mage", [], new() { [potion] = 1 })));
    }

    private IEnumerable<string> Chosen() =>
        from slot in Driver.Below<PowerupSlot>()
        where slot.Material is not null
        select slot.Material is { Type: LootItemType.Hero, Id: var id } ? Me.Heroes![id].ConfigHeroId : slot.Material!.Value.Id;

    private string Give(int potions, string hero)
    {
        Game.Change(player =>
        {
            player.Grant(new Reward(Cordial, LootItemType.Currency, potions));
            player.Grant(new Reward(hero, LootItemType.Hero, 0));
        });
        return Me.Heroes!.Values.Single(owned => owned.ConfigHeroId == hero).HeroId;
    }

    /// <summary>Chooses a card by its name.</summary>
    private void Tap(string name, double pause = 0.5)
    {
        var table = Driver.Below<TableRect>().Single();
        World.Tap(table.Object.GetAllBelow<ItemCard>().Single(card => card.Object.GetAllBelow<Label>().Exists(label => label.Text == name)).Object);
        Driver.Pass(pause);
    }
}
