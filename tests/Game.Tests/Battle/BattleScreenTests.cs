using System.Numerics;
using QV.Content;
using QV.Profile;
using QV.Protocol.Battle;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Battles on their screen, from the start request to the rewards.</summary>
public sealed class BattleScreenTests : BattleScreenTest
{
    private static long Gold => Me.Currencies!["gold"].Amount;
    private static long Gems => Me.Currencies![Data.Settings.InvestedContinueCurrencyId].Amount;

    private static bool IsBarAboveScrim =>
        ChromeManager.Instance.Chrome.GamerHudBar.Object.SiblingIndex > ChromeManager.Instance.Chrome.ModalScrim.Object.SiblingIndex;

    [Fact]
    public void A_victory_leads_to_the_results_and_pays()
    {
        var gold = Gold;
        StartMission();
        WinBattle();
        var results = Assert.IsType<MissionSuccessSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Game.Driver.Until(() => results.IsResponseDone, "the rewards");
        Assert.Equal(gold + results.DroppedRewards.Where(reward => reward.Id == "gold").Sum(reward => reward.Amount), Gold);
        Assert.DoesNotContain(SceneManager.Instance.NavigationStack, record => record.Model is BattleSceneModel && record.Model.IsViewable());
    }

    [Theory]
    [InlineData(Config.MissionParentType.Region)]
    [InlineData(Config.MissionParentType.Practice)]
    public void Heroes_fight_on_after_a_release_that_lacks_their_skin(Config.MissionParentType mode)
    {
        Game.Change(static player =>
        {
            var mates = player.Game.Rules.Guilds.SelectMany(static guild => guild.Members.Keys).Select(player.Game.Find).OfType<Server.Player>();
            foreach (var hero in mates.Append(player).SelectMany(static fighter => fighter.Heroes.Values)) hero.Skin = "gone";
        });
        Begin(mode);
        WaitFor("GamerWaitForFirstMatch");
    }

    /// <summary>The content can be newer than the game.</summary>
    [Theory]
    [InlineData(Config.MissionParentType.Region)]
    [InlineData(Config.MissionParentType.RaidBoss)]
    [InlineData(Config.MissionParentType.Practice)]
    public void Enemies_stand_elsewhere_if_the_game_lacks_their_environment(Config.MissionParentType mode)
    {
        const string New = "new";
        Data.EnvironmentAssets[New] = new() { EnvironmentAssetId = New, AssetPath = $"templates/environments/{New}" };
        Data.Missions[Data.TutorialOverrides.Battle1Mission].EnvironmentAssetId = Data.RaidBosses[Boss].EnvironmentAssetId = New;
        Data.PracticeBattleSettings.EnvironmentAssetIds = [New];
        Begin(mode);
        WaitFor("GamerWaitForFirstMatch");
        Assert.NotEmpty(Battle.BattleView!.GetBattleEnemyViews());
        Assert.Equal("stages/thorn_garden", BattlePlace.StageOf(New, "thorn_garden"));
    }

    [Fact]
    public void Pages_show_the_region_of_a_battle_whose_place_is_downloaded_without_a_stage()
    {
        const string Snow = "snow";
        Data.EnvironmentAssets[Snow] = new() { EnvironmentAssetId = Snow, BundleId = "winter_square" };
        Assert.Equal((Snow, "stages/thorn_garden"), (BattlePlace.Find(Snow)!.EnvironmentAssetId, BattlePlace.StageOf(Snow, "thorn_garden")));
    }

    [Fact]
    public void Skills_that_fire_together_are_announced_side_by_side_or_above_each_other()
    {
        StartMission();
        WaitFor("GamerWaitForFirstMatch");
        foreach (var hero in Battle.Battle.TeamHeroes) Battle.BattleView!.AnnounceSkill(hero.ActiveSkill!, hero.ActiveSkill!.SkillDesc.SkillEffects![0]);
        // They have stopped moving and growing.
        Driver.Pass(0.6);
        var ribbons = Driver.Below<EnemySkillAnnounce>()
            .Select(announcement => (Center: World.Renderer.ToScreen(announcement.Ribbon, default) / World.Screen.Scale, announcement.Ribbon.Size)).ToList();
        Assert.Equal(Battle.Battle.TeamHeroes.Count, ribbons.Count);
        foreach (var (index, one) in ribbons.Index())
            foreach (var other in ribbons[..index])
                Assert.False(MathF.Abs(one.Center.X - other.Center.X) < (one.Size.X + other.Size.X) / 2 - 1
                    && MathF.Abs(one.Center.Y - other.Center.Y) < one.Size.Y - 1, $"{one} covers {other}");
    }

    [Fact]
    public void A_lesson_that_ends_with_the_game_returns_in_the_next_battle()
    {
        const string Lesson = "gemcrush_1_battle1";
        Game.Change(static player => player.Profile.TutorialStates = [Lesson]);
        Open(MissionModel(FirstMission.MissionId));
        Game.Driver.Until(static () => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel, "the lesson");
        Game.Poll();
        Assert.Contains(Lesson, Me.TutorialStates!);
        ModalManager.Instance.PopModal();
        WaitFor("GamerWaitForFirstMatch");
        Assert.DoesNotContain(Lesson, Me.TutorialStates!);
    }

    [Fact]
    public void A_tapped_skill_counts_for_quests()
    {
        Game.Server.Change(state => state.Rules.Quests["first_light"] = new() { Type = Config.QuestType.SkillUsed, Ids = [] });
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var hero = Battle.Battle.TeamHeroes[0];
        hero.ActiveSkill!.SetCharge(1);
        Battle.UpdateSkillsCharge(hero);
        var card = Battle.BattleTeamView!.GetTeamHeroView(hero)!;
        for (var tap = 0; tap < 2; tap++)
        {
            card.CardClick();
            Driver.Pass(0.5);
        }
        WaitFor("GamerWaitForFirstMatch");
        WinBattle();
        var results = Assert.IsType<MissionSuccessSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Game.Driver.Until(() => results.IsResponseDone, "the rewards");
        Assert.Equal(1, Me.Quests!["first_light"].Progress);
    }

    [Fact]
    public void A_fallen_team_may_go_on_or_give_up()
    {
        StartMission();
        Battle.Battle.CurrentTeamHealthPoints = 0;
        LoseBattle();
        Game.Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the offer");
        Settle();
        var gems = Gems;
        // No earlier screen has shown the bar.
        Assert.Equal((Util.Format("{0:N0}", gems), true), (ChromeManager.Instance.Chrome.GamerHudBar.GemAmount.Text, IsBarAboveScrim));
        Press("REVIVE");
        WaitFor("GamerWaitForFirstMatch");
        Assert.False(IsBarAboveScrim);
        Assert.Equal(Battle.Battle.MaxTeamHealthPoints, Battle.Battle.CurrentTeamHealthPoints);
        Assert.Equal(gems - Data.Settings.InvestedContinueCurrencyAmount, Gems);

        LoseBattle();
        Game.Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the second offer");
        Settle();
        Press("GIVE UP");
        Game.Driver.Until(() => BattleController.Instance is null, "the way out");
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
    }

    [Fact]
    public void The_counter_of_turns_leaves_the_display_of_a_boss_free()
    {
        FirstMission.TurnLimit = 60;
        Game.Server.Change(static state => state.Rules.Missions[FirstMission.MissionId].Waves = [state.Rules.Missions["thorn_garden_14"].Waves[^1]]);
        StartMission();
        var (boss, counter) = (Assert.Single(Driver.Below<EnemyHudView>()), Assert.Single(Driver.Below<TurnCounterPlace>()));
        Assert.True(TopOf(counter.Object.Children[0]) < World.Renderer.ToScreen(boss.Rect, boss.Rect.Box.Min).Y);

        float TopOf(SceneObject part) => World.Renderer.ToScreen(part.Rect, part.Rect.Box.Max).Y;
    }

    [Theory]
    [InlineData(Config.MissionParentType.Region)]
    [InlineData(Config.MissionParentType.Practice)]
    [InlineData(Config.MissionParentType.RaidBoss)]
    public void Many_statuses_leave_the_display_of_the_opponent_free(Config.MissionParentType mode)
    {
        Game.Server.Change(static state => state.Rules.Missions[FirstMission.MissionId].Waves = [state.Rules.Missions["thorn_garden_14"].Waves[^1]]);
        Begin(mode);
        WaitFor("GamerWaitForFirstMatch");
        var row = Battle.BattleView!.HudView.StatusIconContainer!;
        AddIcons(row, 9);
        var opponents = Driver.Below<OpponentHud>().ConvertAll(static display => display.Object);
        // The displays of opponents' heroes are at the bottom of the stage.
        foreach (var boss in Driver.Below<EnemyHudView>().Where(_ => opponents.Count == 0).ToList())
        {
            AddIcons(boss.StatusIconContainer, 4);
            opponents.AddRange([boss.Affinity.Object, .. boss.StatusIconContainer.Children]);
        }
        Driver.Pass(0.1);
        var plate = Place(row.Need<StatusIconRow>().Plate.Object);
        Assert.NotEmpty(opponents);
        Assert.All(opponents.ConvertAll(Place), other => Assert.True(other.Min.X >= plate.Max.X || other.Min.Y >= plate.Max.Y, $"{other} covers {plate}"));

        static void AddIcons(SceneObject row, int count)
        {
            for (var i = 0; i < count; i++) new SceneObject("icon", row).Rect.SetSize(Axis.Horizontal, 18);
        }

        (Vector2 Min, Vector2 Max) Place(SceneObject part) =>
            (World.Renderer.ToScreen(part.Rect, part.Rect.Box.Min), World.Renderer.ToScreen(part.Rect, part.Rect.Box.Max));
    }

    /// <param name="count">0 for all heroes.</param>
    [Theory]
    [InlineData(false, 1, 1)]
    [InlineData(false, 0, 5)]
    [InlineData(true, 1, 1)]
    [InlineData(true, 0, 5)]
    public void Skills_put_their_icon_on_as_many_heroes_as_they_say(bool isEnemys, int count, int marked)
    {
        var (skill, foeSkill) = (Data.Skills["very_large_shield"], Data.EnemySkills.Values.First());
        (skill.SkillTriggers, foeSkill.SkillTriggers) = (Shorthand.Triggers("TurnBegin"), Shorthand.EnemyTriggers("PlayerTurnBegin"));
        skill.SkillEffects = foeSkill.SkillEffects = [Shorthand.Effect($"HeroIcon(pictures/icons/status/shield, count={count})"), Shorthand.Effect("Event(x)")];
        foeSkill.AssetIds = skill.AssetIds;
        skill.Setup(Data, skill.SkillId!);
        foeSkill.Setup(Data, foeSkill.EnemySkillId!);
        foreach (var enemy in Data.Enemies.Values) (enemy.SkillIds, enemy.HealthAsDouble) = (isEnemys ? [foeSkill.EnemySkillId!] : [], 1e9);
        var leader = Me.GetHeroAt(0, 0, 0)!.ConfigHero;
        if (!isEnemys) leader.AdditionalSkillIds = [skill.SkillId!];
        leader.Setup(Data, leader.HeroId!);
        StartMission();
        // In the second turn, the skills choose heroes anew.
        PlayTurn();
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(marked, Battle.Battle.TeamHeroes.Count(static hero =>
            Battle.BattleTeamView!.GetTeamHeroView(hero)!.StatusIconContainer!.GetBelow<SkillStatusIcon>().IsAlive()));
    }

    [Fact]
    public void The_icon_of_a_gambits_skill_is_on_its_own_card()
    {
        const string Gambit = "pinball_table";
        var skill = Data.Skills["very_large_shield"];
        skill.SkillTriggers = Shorthand.Triggers("TurnBegin");
        skill.SkillEffects = [Shorthand.Effect("HeroIcon(pictures/icons/status/shield)"), Shorthand.Effect("ActiveTurns(-1)")];
        skill.Setup(Data, skill.SkillId!);
        Data.Relics[Gambit].SkillIds.Add(skill.SkillId!);
        Data.Relics[Gambit].Setup(Data);
        EquipGambit(Gambit);
        StartMission();
        WaitFor("GamerWaitForFirstMatch");
        var card = Battle.BattleTeamView!.GetTeamHeroView(Assert.Single(Battle.Battle.TeamGambits))!;
        Assert.NotNull(card.StatusIconContainer!.GetBelow<SkillStatusIcon>());
    }

    [Fact]
    public void The_icon_of_an_enemys_skill_stays_when_its_sub_skill_ends()
    {
        var (skill, subSkill) = (Data.EnemySkills.Values.First(), Data.EnemySkills.Values.Last());
        (skill.SkillTriggers, subSkill.SkillTriggers) = (Shorthand.EnemyTriggers("PlayerTurnBegin"), Shorthand.EnemyTriggers("OnInstance"));
        List<string> effects = ["EnemyIcon(pictures/icons/status/shield)", "ActiveTurns(-1)", $"SubSkill({subSkill.EnemySkillId})"];
        skill.SkillEffects = effects.ConvertAll(Shorthand.Effect);
        subSkill.SkillEffects = [Shorthand.Effect("Event(x)")];
        skill.AssetIds = subSkill.AssetIds = Data.Skills["very_large_shield"].AssetIds;
        foreach (var kind in new[] { skill, subSkill }) kind.Setup(Data, kind.EnemySkillId!);
        foreach (var enemy in Data.Enemies.Values) (enemy.SkillIds, enemy.HealthAsDouble) = ([skill.EnemySkillId!], 1e9);
        StartMission();
        PlayTurn();
        WaitFor("GamerWaitForFirstMatch");
        Assert.All(Battle.BattleView!.GetBattleEnemyViews().Values, static view => Assert.NotNull(view.StatusIconContainer!.GetBelow<SkillStatusIcon>()));
    }

    [Fact]
    public void Icons_of_enemies_show_only_while_those_are_on_the_stage()
    {
        StartMission();
        var (screen, effect) = (Battle.SkillScreen!, new Config.SkillEffect(Config.SkillEffectType.EnemyIcon));
        Assert.NotNull(screen.FindIconContainer(effect, null, Battle.Battle.Waves[0].Enemies[0]));
        Assert.Null(screen.FindIconContainer(effect, null, Battle.Battle.Waves[1].Enemies[0]));
    }

    [Fact]
    public void A_revived_team_goes_on_to_the_next_wave_if_it_fell_with_the_last_enemy()
    {
        StartMission();
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 0;
        Battle.Battle.CurrentTeamHealthPoints = 0;
        Battle.StateMachine.Send("collectDrops");
        Game.Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the offer");
        Settle();
        var card = Battle.BattleTeamView!.GetTeamHeroView(Battle.Battle.TeamHeroes[0])!.CardObject!.Rect;
        Assert.Equal(-8, card.AnchoredPosition.Y);
        Press("REVIVE");
        // The cards rise before the walk to the next wave.
        Game.Driver.Until(() => Battle.Battle.CurrentWaveIdx == 1, "the next wave");
        Driver.Pass(0.5);
        Assert.Equal(0, card.AnchoredPosition.Y);
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal((1, Battle.Battle.MaxTeamHealthPoints), (Battle.Battle.CurrentWaveIdx, Battle.Battle.CurrentTeamHealthPoints));
    }

    [Theory]
    [InlineData(20, "Get up again for 19 more turns?")]
    [InlineData(1, "Get up again for 1 more turn?")]
    public void The_turn_in_which_the_team_falls_counts(int limit, string question)
    {
        FirstMission.TurnLimit = limit;
        StartMission();
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) (enemy.CurrentHealthPoints, enemy.TurnsUntilAttack) = (1e9, 1);
        PlayTurn();
        Game.Driver.Until(() =>
        {
            // Hearts may heal the team.
            Battle.Battle.CurrentTeamHealthPoints = Math.Min(Battle.Battle.CurrentTeamHealthPoints, 1);
            return ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel;
        }, "the offer");
        Settle();
        Assert.True(Shows(question));
        Press("REVIVE");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(Math.Max(1, limit - Battle.Battle.MoveCount), ((BattleSceneController)SceneManager.Instance.SceneController!).TurnLimit.TurnCount);
    }

    [Fact]
    public void A_player_without_gems_can_buy_some_and_then_revive()
    {
        StartMission();
        var price = Me.Currencies![Data.Settings.InvestedContinueCurrencyId];
        var gems = price.Amount;
        price.Amount = 0;
        LoseBattle();
        Game.Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the offer");
        Settle();
        Press("REVIVE");
        Assert.IsType<StoreGemsSceneModel>(ModalManager.Instance.ModalController?.SceneModel);
        price.Amount = gems;
        ModalManager.Instance.ModalController!.BackButtonCallback();
        Settle();
        Assert.True(IsBarAboveScrim);
        Press("REVIVE");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(gems - Data.Settings.InvestedContinueCurrencyAmount, Gems);
    }

    [Fact]
    public void A_battle_without_turns_left_tells_why_and_shows_the_defeat_before_the_transition()
    {
        FirstMission.TurnLimit = 1;
        StartMission();
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 1e9;
        PlayTurn();
        var scene = (BattleSceneController)SceneManager.Instance.SceneController!;
        var (told, isCovered) = (0, (bool?)null);
        Battle.StateMachine.Entered += state =>
        {
            if (state.Name == "Lose") isCovered = scene.TransitionCover.Object.Active;
        };
        Game.Driver.Until(() =>
        {
            Driver.Pass(0.1);
            if (scene.MoveClock is { Object.ActiveInTree: true, OutOfTurns: true }) told++;
            return isCovered is not null;
        }, "the defeat");
        Assert.False(isCovered);
        Assert.InRange(told, 20, 60);
        Game.Driver.Until(() => BattleController.Instance is null, "the way out");
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
    }

    [Fact]
    public void The_turn_that_clears_a_wave_counts()
    {
        FirstMission.TurnLimit = 20;
        StartMission();
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 1;
        while (Battle.Battle.CurrentWaveIdx == 0) PlayTurn();
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(20 - Battle.Battle.MoveCount, ((BattleSceneController)SceneManager.Instance.SceneController!).TurnLimit.TurnCount);
    }

    [Theory]
    [InlineData("main_2_battle2", 3)]
    [InlineData("main_4_battle4", 0)]
    public void The_first_turn_waits_only_in_tutorial_battles_with_a_rule(string lesson, double seconds)
    {
        Game.Change(player => player.Profile.TutorialStates = [lesson]);
        SceneManager.Instance.PushScene(BattleSceneModel.CreateMissionModel(FirstMission.MissionId, helper: null, groupIndex: 0, teamIndex: 0,
            scrollsList: null, randomStart: 0, debug: false));
        double? start = null;
        Driver.Until(() =>
        {
            if (BattleController.Instance is not { HasBattle: true } battle) return false;
            if (battle.ActiveStateName == "GamerWaitForFirstMatch") start ??= World.Clock.Time;
            return battle.BoardRenderController!.UserInteractionEnabled;
        }, "the first turn");
        Assert.Equal(seconds, World.Clock.Time - start!.Value, tolerance: 0.5);
    }

    [Fact]
    public void The_third_battle_names_every_affinity_that_beats_another()
    {
        var words = StartThirdBattle().Words.Text;
        foreach (var (affinity, relationships) in Data.AffinityRelationships)
            if (relationships.Exists(static other => other.DamageMultiplier > 1)) Assert.Contains($"{affinity}", words, StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public void The_rule_of_the_third_battle_can_still_be_read_during_the_first_turn()
    {
        var speech = StartThirdBattle();
        Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the first turn");
        Driver.Pass(2);
        Assert.True(speech.Object.Active);
        Driver.Until(() => !speech.Object.Active, "the end of the rule");
    }

    [Fact]
    public void Every_other_attacker_of_a_raid_boss_is_shown_with_a_name()
    {
        Begin(Config.MissionParentType.RaidBoss);
        WaitFor("GamerWaitForFirstMatch");
        SocialBasicInfo gamer = null!;
        Game.Server.Change(state => gamer = state.Bots.First().Card);
        var scene = (BattleSceneController)SceneManager.Instance.SceneController!;
        var name = Battle.BattleTeamView!.ProxyHeroName!;
        Remember();
        for (var visit = 0; visit < 2; visit++)
        {
            Battle.StartRoutine(scene.AnimateRaidBossOther(fadeTime: 0.3f, sequenceLength: 2));
            // The next report arrives during the visit.
            Remember();
            Driver.Pass(1);
            Assert.Equal((true, gamer.DisplayWithTag), (name.IsAlive() && name.Object.ActiveInTree, name.Text));
            Driver.Pass(2);
            Assert.Equal((true, false), (name.IsAlive(), name.Object.ActiveInTree));
        }

        void Remember() => scene.RememberPreviousAttack(Content.Members.Complete(new Protocol.RB.RBBattleAttackResponse { PreviousAttackGamer = gamer }));
    }

    [Fact]
    public void The_callouts_of_a_wave_are_shown_before_and_after_it()
    {
        const string Intro = "templates/battle/lastAct", Outro = "templates/battle/finale";
        Game.Server.Change(state =>
        {
            var wave = state.Rules.Missions[FirstMission.MissionId].Waves[0];
            (wave.IntroAssetId, wave.OutroAssetId) = (Intro, Outro);
        });
        SceneManager.Instance.PushScene(BattleSceneModel.CreateMissionModel(FirstMission.MissionId, helper: null, groupIndex: 0, teamIndex: 0,
            scrollsList: null, randomStart: 0, debug: false));
        Game.Driver.Until(() => ShowsNow("THE LAST ACT"), "the intro");
        WaitFor("GamerWaitForFirstMatch");
        Assert.False(Shows("THE LAST ACT"));
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 0;
        Battle.StateMachine.Send("collectDrops");
        Game.Driver.Until(() => ShowsNow("CURTAIN CALL"), "the outro");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(1, Battle.Battle.CurrentWaveIdx);

        bool ShowsNow(string text)
        {
            Driver.Pass(0.1);
            return Shows(text);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_others_sneeze_if_a_powder_moth_falls(bool hasOthers)
    {
        Game.Server.Change(state => state.Rules.Missions[FirstMission.MissionId].Waves = state.Rules.Missions["moonlit_meadow_14"].Waves);
        StartMission();
        var enemies = Battle.Battle.CurrentWave!.Enemies;
        foreach (var enemy in enemies)
            if (enemy == enemies[1] || !hasOthers) enemy.CurrentHealthPoints = 0;
        Battle.StartRoutine(Battle.KillEnemyRoutine(enemies[1], null, null));
        Driver.Pass(0.5);
        Assert.Equal(hasOthers, Shows("ACHOO!"));
    }

    [Fact]
    public void A_fallen_team_may_go_on_for_a_video_that_is_watched_to_its_end()
    {
        var ads = new Ads();
        World.Provide<RewardedAds>(ads);
        Data.Settings.InvestedContinueVideoAdEnabled = true;
        Assert.False(InvestedContinueModel.CreateModel("", 0, null, []).CanWatchVideo);
        ads.IsReady = true;
        StartMission();
        LoseBattle();
        Game.Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the offer");
        Settle();
        Press("WATCH A VIDEO");
        Assert.True(Shows("WATCH A VIDEO"));
        ads.Result = AdVideoResult.Rewarded;
        Press("WATCH A VIDEO");
        Assert.Equal("Your team gets up again", $"{ads.Reward}");
        WaitFor("GamerWaitForFirstMatch");

        LoseBattle();
        Game.Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the second offer");
        Settle();
        Assert.False(Shows("WATCH A VIDEO"));
    }

    /// <summary>They would keep the whole screen in memory.</summary>
    [Fact]
    public void The_enemies_of_a_battle_are_forgotten_when_its_screen_closes()
    {
        StartMission();
        var formation = Battle.Battle.CurrentWave!.EnemyFormationId;
        Assert.True(BattleEnemySummonSlotsUtil.DoesFormationExist(formation));
        Open(new MainMenuSceneModel());
        Assert.False(BattleEnemySummonSlotsUtil.DoesFormationExist(formation));
    }

    [Fact]
    public void The_first_tap_on_a_hero_shows_its_details_and_the_second_fires_its_skill()
    {
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var (row, hero) = (Battle.BattleTeamView!, Battle.Battle.TeamHeroes[0]);
        var card = row.GetTeamHeroView(hero)!;
        // The finger may slip a little.
        var place = World.Pointer.PlaceOf(card.CardProxyButton!.Object);
        World.Drag(place, place + new Vector2(20, 20), frames: 3);
        Driver.Pass(0.5);
        Assert.Equal((hero, true, ""), (row.PressedHero(), row.SkillInfoBox.Object.Active, card.DisplayText!.Text));
        card.CardClick();
        Driver.Pass(0.5);
        Assert.Equal((false, true), (row.SkillInfoBox.Object.Active, Battle.TapQueue.IsEmpty));

        hero.ActiveSkill!.SetCharge(1);
        Battle.UpdateSkillsCharge(hero);
        card.CardClick();
        Driver.Pass(0.5);
        Assert.Equal("Use", card.DisplayText.Text);
        // The details may have been opened during the enemies' turn.
        row.TurnBegin();
        Driver.Pass(0.5);
        Assert.Equal("Use", card.DisplayText.Text);
        // While it is knocked out, a tap fires nothing.
        hero.TurnKnockout = 1;
        row.TurnBegin();
        Assert.Equal("", card.DisplayText.Text);
        hero.TurnKnockout = 0;
        row.TurnBegin();
        card.CardClick();
        Assert.Equal(hero, Battle.TapSkillActivationHero ?? Battle.TapQueue.GetFrontHero());
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal((0, false), (hero.ActiveSkill.ChargePercent, card.Queued));
    }

    [Fact]
    public void The_assets_of_a_wave_are_released_when_the_next_one_has_arrived()
    {
        Game.Server.Change(state => state.Rules.Missions[FirstMission.MissionId].Waves[0].Enemies.ForEach(static enemy => enemy.EnemyId = "clockwork_goose"));
        StartMission();
        var asset = Data.Enemies["clockwork_goose"].HeroAsset;
        var figure = BundleManager.Instance.GetAsset<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), Config.AssetType.HeroAnimated);
        Assert.True(figure.References > 1);
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 0;
        Battle.StateMachine.Send("collectDrops");
        Driver.Until(() => Battle is { Battle.CurrentWaveIdx: 1, IsSpawning: false, IsWaitingForMatch: true }, "the next wave");
        Assert.Equal(1, figure.References);
    }

    [Fact]
    public void A_hero_that_is_tapped_while_a_wave_arrives_leaves_the_board_to_the_player()
    {
        StartMission();
        foreach (var enemy in Battle.Battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 0;
        Battle.StateMachine.Send("collectDrops");
        Driver.Until(() => Battle is { IsSpawning: true, IsWaitingForMatch: true, BoardRenderController.UserInteractionEnabled: true },
            "the board during the entrance");
        var hero = Battle.Battle.TeamHeroes[0];
        hero.ActiveSkill!.SetCharge(1);
        Battle.HandleHeroSkillTap(hero);
        Driver.Pass(0.2);
        Assert.Equal((true, "GamerWaitForFirstMatch"), (Battle.IsSpawning, Battle.ActiveStateName));
        // Without a move, the skill fires when the wave has arrived.
        Driver.Until(() => hero.ActiveSkill.ChargePercent == 0, "the skill");
    }

    [Fact]
    public void The_hero_of_an_attacking_skill_is_shown_before_the_shots_fly()
    {
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var hero = Battle.Battle.TeamHeroes.First(static hero =>
            hero.ActiveSkill!.BattleSkillEffects.Any(static effect => effect.Type == Config.SkillEffectType.Damage));
        hero.ActiveSkill!.SetCharge(1);
        Battle.UpdateSkillsCharge(hero);
        var (cutIn, foe) = (Battle.BattleView!.HudView.CutIn!, Battle.Battle.CurrentWave!.Enemies[0]);
        Driver.Pass(1);
        LoadFigure(hero);
        Battle.HandleHeroSkillTap(hero);
        Driver.Until(() => cutIn.Strip.Object.Active, "the strip");
        Assert.NotNull(cutIn.Figure.Data);
        Driver.Pass(0.3);
        Assert.Equal("", string.Concat(Battle.BattleView.HudView.Numbers.GetAllBelow<ProjectileAttack>().Select(static shot => shot.Object.Name)));
        WaitFor("GamerWaitForFirstMatch");
        Assert.True(!cutIn.Strip.Object.Active && foe.CurrentHealthPoints < foe.MaxHealthPoints);
    }

    [Fact]
    public void A_tap_on_the_stage_closes_a_description()
    {
        StartMission();
        WaitFor("GamerWaitForFirstMatch");
        var (team, stage) = (Battle.BattleTeamView!, Battle.BattleView!);
        Driver.Until(() => Battle.SpawnWait is not { Ended: false }, "the enemies");
        var place = stage.BattleCamera.WorldToScreen(stage.GetBattleEnemyViews().Values.First().GetFocusWorld());
        team.ShowHeroSkillInfo(team.GetTeamHeroView(Battle.Battle.TeamHeroes[0])!);
        Driver.Pass(0.3);
        World.Tap(new System.Numerics.Vector2(place.X, place.Y));
        Assert.Null(team.PressedHero());
        Assert.Null(Battle.Battle.SelectedEnemy);
    }

    [Fact]
    public void A_second_hero_is_shown_although_the_first_one_is_still_sliding_out()
    {
        StartMission();
        var cutIn = Battle.BattleView!.HudView.CutIn!;
        var heroes = Battle.Battle.TeamHeroes.Take(2).ToList();
        foreach (var hero in heroes)
        {
            cutIn.Prepare(hero);
            LoadFigure(hero);
        }
        foreach (var hero in heroes)
        {
            var cast = cutIn.StartRoutine(cutIn.Play(hero));
            Driver.Pass(0.25);
            Assert.True(cutIn.Strip.Object.Active);
            Driver.Until(() => cast.Ended, "the cast");
        }
        Driver.Pass(0.3);
        Assert.False(cutIn.Strip.Object.Active);
    }

    [Fact]
    public void A_charged_card_falls_and_rises_from_wherever_it_is()
    {
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var (row, hero) = (Battle.BattleTeamView!, Battle.Battle.TeamHeroes[0]);
        var card = row.GetTeamHeroView(hero)!.CardObject!.Rect;
        Assert.Equal(5, HeightWithCharge(1));
        row.StartRoutine(row.ShowDefeat());
        Driver.Pass(0.1);
        // A fallen card doesn't offer its skill.
        Assert.Equal(-8, HeightWithCharge(1));
        Assert.Equal(-8, HeightWithCharge(0));
        row.ShowRevival();
        Assert.Equal(5, HeightWithCharge(1));
        Assert.Equal(0, HeightWithCharge(0));

        float HeightWithCharge(double charge)
        {
            hero.ActiveSkill!.SetCharge(charge);
            Battle.UpdateSkillsCharge(hero);
            Driver.Pass(1);
            return MathF.Round(card.AnchoredPosition.Y, 3);
        }
    }

    [Fact]
    public void Only_the_last_of_several_quickly_tapped_heroes_offers_its_skill()
    {
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var cards = Battle.Battle.TeamHeroes.Take(3).Select(hero => Battle.BattleTeamView!.GetTeamHeroView(hero)!).ToList();
        foreach (var card in cards)
        {
            card.Hero.ActiveSkill!.SetCharge(1);
            Battle.UpdateSkillsCharge(card.Hero);
        }
        foreach (var card in cards)
        {
            card.CardClick();
            Driver.Pass(0.05);
        }
        Driver.Pass(0.5);
        Assert.Equal(["", "", "Use"], cards.Select(static card => card.DisplayText!.Text));
    }

    [Fact]
    public void A_gambit_that_costs_a_currency_fires_once_until_it_has_recharged()
    {
        const string Gambit = "pinball_table", Currency = "pinballs";
        EquipGambit(Gambit);
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var card = Battle.BattleTeamView!.GetTeamHeroView(Assert.Single(Battle.Battle.TeamGambits))!;
        var countdown = card.Object.NeedBelow<RelicCardSkillRechargeText>().Object.Need<Label>();
        var dial = card.Object.NeedBelow<PercentClockWipe>().Object.Need<Image>();
        Assert.Equal((true, "", 1), (card.CanTapTriggerSkill(), countdown.Text, dial.FillAmount));

        var health = Battle.Battle.CurrentWave!.Enemies.Sum(static enemy => enemy.CurrentHealthPoints);
        for (var taps = 0; taps < 2; taps++)
        {
            card.CardClick();
            Driver.Pass(0.5);
        }
        WaitFor("GamerWaitForFirstMatch");
        Assert.True(Battle.Battle.Waves[0].Enemies.Sum(static enemy => enemy.CurrentHealthPoints) < health);
        Assert.Equal((0, false), (Me.Currencies![Currency].Amount, card.CanTapTriggerSkill()));
        Me.Currencies[Currency].LastRecharge = Config.DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddMinutes(-5));
        Driver.Pass(0.5);
        Assert.Matches("^(15:00|14:5[0-9])$", countdown.Text);
        Assert.Equal(0.25f, dial.FillAmount, 0.02f);

        // It is ready without an update from the server.
        Me.Currencies[Currency].RechargeRate = 1;
        Driver.Pass(1.1);
        Assert.Equal(("", 1), (countdown.Text, dial.FillAmount));
        PlayTurn();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the next turn");
        Assert.True(card.CanTapTriggerSkill());
    }

    [Fact]
    public void A_permanent_skill_of_an_enemy_is_shown_beside_it_from_the_start()
    {
        Game.Send(new Protocol.Debug.UnlockAllMissionsRequest());
        StartMission("tide_pool_4");
        var views = Battle.BattleView!.GetBattleEnemyViews();
        Assert.Contains(views.Keys, static enemy => enemy.GetAllSkills().Any(static skill => skill.Activated));
        foreach (var (enemy, view) in views)
            Assert.Equal(enemy.GetAllSkills().Any(static skill => skill.Activated), view.StatusIconContainer!.GetBelow<SkillStatusIcon>() is not null);
    }

    [Fact]
    public void The_stage_leans_towards_a_dragged_gem_and_back()
    {
        StartMission();
        WaitFor("GamerWaitForFirstMatch");
        var (mount, board) = (BattleCameraMount.Find(World)!, Battle.BoardRenderController!);
        mount.Drift = false;
        World.Run();
        Assert.Equal(0, Yaw(), 0.01f);

        Vector2 PlaceOf(int column) => board.BoardCamera!.WorldToScreen(board.RenderBoard.BoardCoordToWorld(new(column, 0))).XY();
        var (from, to) = (PlaceOf(2), PlaceOf(3));
        World.Press(from);
        for (var step = 1; step <= 5; step++) World.MoveTo(Vector2.Lerp(from, to, step / 5f));
        Assert.InRange(Yaw(), 0.1f, 1);
        World.Run(60);
        Assert.Equal(0, Yaw(), 0.01f);

        float Yaw() => float.RadiansToDegrees(2 * MathF.Asin(mount.Transform.LocalRotation.Y));
    }

    [Fact]
    public void A_match_closes_the_details_of_a_hero_since_they_cover_the_enemies()
    {
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var row = Battle.BattleTeamView!;
        row.GetTeamHeroView(Battle.Battle.TeamHeroes[0])!.CardClick();
        Driver.Pass(0.5);
        Assert.True(row.SkillInfoBox.Object.Active);
        PlayTurn();
        Driver.Pass(0.5);
        Assert.False(row.SkillInfoBox.Object.Active);
    }

    [Theory]
    [InlineData(0.1, false, true)]
    [InlineData(0.7, true, false)]
    public void With_long_presses_enabled_a_long_press_shows_details_and_a_short_one_fires(double seconds, bool tells, bool fires)
    {
        Data.Settings.SkillinfoUseTapAndHold = true;
        StartMission();
        Game.Driver.Until(() => Battle.BoardRenderController!.UserInteractionEnabled, "the turn");
        var (row, hero) = (Battle.BattleTeamView!, Battle.Battle.TeamHeroes[0]);
        hero.ActiveSkill!.SetCharge(1);
        var card = row.GetTeamHeroView(hero)!;
        card.CardTouchDown();
        Driver.Pass(seconds);
        Assert.Equal(tells, row.SkillInfoBox.Object.Active);
        card.CardTouchUp();
        card.CardClick();
        Assert.Equal(fires, !Battle.TapQueue.IsEmpty);
        Driver.Pass(0.5);
        Assert.False(row.SkillInfoBox.Object.Active);
    }

    [Fact]
    public void The_pause_menu_stops_the_battle_and_leads_out()
    {
        StartMission();
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Settle();
        var time = World.Clock.Time;
        // Each turn does this when it starts.
        Battle.ResetTimeScale();
        Driver.Pass(1);
        Assert.Equal(time, World.Clock.Time);
        Press("RESUME");
        Assert.False(World.Clock.IsPaused);

        // The battle pauses when the window loses the focus.
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Settle();
        Press("QUIT");
        Game.Driver.Until(() => BattleController.Instance is null, "the way out");
        Assert.False(World.Clock.IsPaused);
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
    }

    [Fact]
    public void A_battle_that_closes_while_the_player_turns_to_another_window_leaves_no_pause_menu()
    {
        StartMission();
        var battle = (BattleSceneController)SceneManager.Instance.SceneController!;
        battle.OnQuitButtonPressed();
        Game.Driver.Until(() => !battle.StageView.Active, "the closed curtain");
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
    }

    [Fact]
    public void The_pause_menu_only_closes_if_the_battle_below_it_has_gone()
    {
        StartMission();
        var battle = SceneManager.Instance.SceneController!;
        battle.BackButtonCallback();
        Driver.Until(() => Shows("QUIT"), "the pause menu");
        battle.SceneObject.Destroy();
        Press("QUIT");
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.False(World.Clock.IsPaused);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_battle_can_be_left_at_any_moment()
    {
        for (var moment = 0.0; moment < 6; moment += 0.7)
        {
            StartMission();
            PlayTurn();
            Driver.Pass(moment);
            Game.Driver.Until(() =>
            {
                SceneManager.Instance.SceneController!.BackButtonCallback();
                Driver.Pass(0.1);
                return Shows("QUIT");
            }, "the pause menu");
            Settle();
            Press("QUIT");
            Game.Driver.Until(() => BattleController.Instance is null, "the way out");
            Settle();
        }
        Assert.Equal("", string.Join("\n", Game.Log.Where(static line => line.StartsWith("Error", StringComparison.Ordinal))));
    }

    [Fact]
    public void A_battle_that_was_left_is_not_won_during_the_transition()
    {
        StartMission();
        var (scene, battle) = ((BattleSceneController)SceneManager.Instance.SceneController!, Battle.Battle);
        battle.CurrentWaveIdx = battle.Waves.Count - 1;
        foreach (var enemy in battle.CurrentWave!.Enemies) enemy.CurrentHealthPoints = 0;
        scene.OnQuitButtonPressed();
        Game.Driver.Until(() => scene.TransitionCover.Object.Active, "the transition");
        Battle.StateMachine.Send("collectDrops");
        Game.Driver.Until(() => BattleController.Instance is null, "the way out");
        Settle();
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
    }

    [Fact]
    public void A_state_machine_can_leave_the_battle_by_the_name_of_a_routine()
    {
        StartMission();
        Battle.Object.Add(new Machine
        {
            Graph = MachineGraph.Parse("""<Machine><State name="out"><FrameLogicRoutine routine="ForceSocialPollAndPop"/></State></Machine>"""),
        });
        Game.Driver.Until(() => BattleController.Instance is null, "the way out");
        Settle();
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
    }

    [Theory]
    [InlineData(false, 0.2f, 0.6)]
    [InlineData(true, 0.5f, 2)]
    public void The_stage_can_have_its_own_zoom_for_battles_against_players(bool isOwn, float zoom, double time)
    {
        Begin(Config.MissionParentType.Practice);
        Driver.Until(() => BattleController.Instance.Live()?.BattleView.IsAlive() == true, "the stage");
        var stage = Battle.BattleView!;
        (stage.HackZoom, stage.GvGZoom, stage.ZoomTime) = (isOwn, 0.5f, 2);
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(zoom, stage.Zoom, 1e-5f);
        stage.StartRoutine(stage.CollectAllEnemyDrops(Battle.Battle.CurrentWave!)!);
        Driver.Pass(time - 0.1);
        Assert.InRange(stage.Zoom, 1e-5f, zoom);
        Driver.Pass(0.2);
        Assert.Equal(0, stage.Zoom);
    }

    /// <summary>Practice battles need the server only for the start response, which this test creates.</summary>
    [Theory]
    [InlineData(true, "SKIRMISH VICTORY!", "You defeated Bramble")]
    [InlineData(false, "SKIRMISH LOSS!", "Bramble defeated you")]
    public void Practice_ends_on_its_own_results(bool wins, string title, string header)
    {
        var hero = Profile.Hero.TempHero(Data, "r1_dark_moth", 0, 0, 0, null);
        var rival = Content.Members.Complete(new GuildWarPlayerInfo
        {
            Heroes = [hero],
            SocialBasicInfo = Content.Members.Complete(new SocialBasicInfo { Display = "Bramble" })
        });
        var like = Data.Enemies.Values.First();
        var enemy = Content.Members.Complete(new PvPEnemy
        {
            EnemyInstanceId = 1, HeroAssetId = "r1_dark_moth", EnemyFxAssetId = like.EnemyFxAssetId, DeathFxAssetId = like.DeathFxAssetId,
            Attack = 1, HealthAsDouble = 1,
        });
        var mission = Data.Missions.Values.First();
        var model = new BattleSceneModel
        {
            GameMode = Config.MissionParentType.Practice,
            Mission = mission,
            SituationProvider = mission.ParentSituation!,
            PracticeBattleEnemy = rival
        };
        model.Begin(new PracticeBattleStartResponse([new(1, Data.EnemyFormations!.Keys.First(), [enemy])], []));
        Open(model);
        WaitFor("GamerWaitForFirstMatch");

        // The first match may be of hearts, which do no damage.
        while (wins && !Shows(title)) PlayTurn();
        if (!wins) LoseBattle();
        Game.Driver.Until(() =>
        {
            Driver.Pass(0.3);
            return Shows(title);
        }, title);
        Settle();
        Assert.True(Shows(header));
        Press("CONTINUE");
        Game.Driver.Until(() => BattleController.Instance is null, "the way out");
    }

    /// <summary>Waits for the figure of a hero. Without it, its skills are not introduced.</summary>
    private void LoadFigure(BattleTeamHero hero)
    {
        var asset = hero.ProfileHero!.HeroAsset;
        var figure = BundleManager.Instance.GetAsset<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), Config.AssetType.HeroAnimated);
        Driver.Until(() => figure.Done, "the figure");
    }

    private static Config.Mission FirstMission =>
        Data.Missions[Data.RegionMissionIdsLookup[Data.WorldRegionIdsLookup[Data.Settings.CampaignWorldId].RegionIds[0]].MissionIds[0]];

    private void EquipGambit(string id) => Game.Change(player =>
    {
        player.Relics[id] = new(id, id, 0, 0, Config.DateTimeUTC.Epoc);
        player.Profile.TeamGroups![0].Teams[0].RelicIds = [id];
    });

    /// <param name="mission">By default, the first one of the campaign.</param>
    private void StartMission(string? mission = null)
    {
        Open(MissionModel(mission ?? FirstMission.MissionId));
        WaitFor("GamerWaitForFirstMatch");
    }

    /// <summary>Returns the panel with the rule, as soon as it is shown.</summary>
    private LessonSpeech StartThirdBattle()
    {
        Game.Change(player => player.Profile.TutorialStates = ["main_3_battle3"]);
        Data.TutorialOverrides.Battle3Mission = FirstMission.MissionId;
        SceneManager.Instance.PushScene(MissionModel(FirstMission.MissionId));
        Driver.Until(() => SceneManager.Instance.SceneController is BattleSceneController { Tip.Speech.Object.Active: true }, "the rule");
        return ((BattleSceneController)SceneManager.Instance.SceneController!).Tip.Speech;
    }

    private static BattleSceneModel MissionModel(string mission) =>
        BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null, randomStart: 0, debug: false);

    private sealed class Ads : RewardedAds
    {
        public AdVideoResult Result { get; set; }
        public bool IsReady { get; set; }

        public override bool IsAvailable => IsReady;

        public override System.Collections.IEnumerator Show(string instanceId, Action<AdVideoResult> ended)
        {
            ended(Result);
            yield break;
        }
    }
}
