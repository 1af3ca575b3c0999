using QV.Config;
using QV.Content;
using QV.Protocol.Debug;
using QV.Protocol.RB;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class RaidBossScreenTests : BattleScreenTest
{
    private const string Dragon = "raid_paper_dragon";

    [Fact]
    public void A_boss_is_attacked_from_the_list_until_its_rewards_are_claimed()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Press("Paper Dragon");
        var horns = Me.Currencies!["raid_horns"].Amount;
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(horns - 1, Me.Currencies["raid_horns"].Amount);
        // Matches of hearts do no damage.
        while (Battle.CurrentBattleDamage == 0)
        {
            PlayTurn();
            WaitFor("GamerWaitForFirstMatch");
        }
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Settle();
        Press("QUIT");
        Driver.Until(static () => BattleController.Instance is null, "the way out");
        Settle();
        var boss = Assert.IsType<RaidBossDetailsModel>(SceneManager.Instance.CurrentSceneModel).RaidBossInstance.RaidBoss;
        Assert.InRange(boss.CurrentHealthAsDouble, 1, boss.MaxHealth - 1);

        Game.Server.Change(state => state.FindShared<SharedRaidBoss>(boss.Id)!.Boss.CurrentHealthAsDouble = 1);
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        while (BattleController.Instance is { } running && running.ActiveStateName != "End") PlayTurn();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.RaidBossRewards, "the rewards");
        Settle();
        var gold = Me.Currencies["gold"].Amount;
        Press("CLAIM");
        Assert.Equal((Scene.RaidBossList, gold + 600), (SceneManager.Instance.CurrentScene, Me.Currencies["gold"].Amount));
    }

    [Fact]
    public void The_page_of_a_boss_leaves_out_the_energy_for_attacks_if_the_top_bar_has_it()
    {
        ConfigManager.Data.RaidBossActivities["paper_dragon"].BattleEnergyId = Currencies.Stamina;
        OpenBoss(Dragon);
        Assert.Empty(ChromeManager.Instance.Chrome.NavigationBar.RightContainer.Children);
    }

    [Fact]
    public void A_scroll_for_the_battle_is_selected_on_the_page_used_up_once_and_helps()
    {
        Game.Change(static player =>
        {
            (player.Stats.Level, player.Stats.MaxScrollsPerTeam) = (ConfigManager.Data.ScrollUnlockRanks![0], 1);
            player.Grant(new Profile.Reward("scroll_mask", LootItemType.Scroll, 3));
        });
        OpenBoss(Dragon);
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0.5f, animate: false);
        Press("Scroll");
        Press("Scroll of Masks");
        Assert.Equal(Scene.RaidBossDetails, SceneManager.Instance.CurrentScene);
        Driver.Pass(0.5);
        Assert.Equal(0.5f, SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<ScrollView>()
            .First(static view => view.Vertical).VerticalNormalizedPosition, 0.02f);
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(1, animate: false);
        // The answer gets lost, and the request is repeated.
        Game.Server.Faults.Inject(FaultKind.LoseResponse, Protocol_RBConstants.RBBattleStartUrl);
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(2, Me.Scrolls!["scroll_mask"]);
        Assert.Contains(Battle.Battle.MissionProxyHero.Skills, static skill => skill is BattleHeroSkill { Scroll.ScrollId: "scroll_mask", Activated: true });
    }

    [Fact]
    public void Bosses_objectives_and_activities_can_bring_views_of_their_own()
    {
        const string Queen = "raid_moth_queen";
        Data.RaidBosses[Queen].BattleRallyButtonsAssetId = ViewOf("samples/raidBossAttack");
        Data.RaidBossActivities["paper_dragon"].ParticipantRowAssetId = ViewOf("samples/raidBossPlayer");
        Data.RaidBossObjectives[Data.RaidBosses[Queen].ObjectiveIds[0]].HeaderAssetId = ViewOf("raidBosses/objective");
        Game.Send(new SpawnRaidBossRequest(Queen, 1));
        Game.Send(new RBBattleStartRequest(Me.RaidBosses!.Single().Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        Game.Server.Change(state => state.FindShared<SharedRaidBoss>(Me.RaidBosses!.Single().Id)!.Participants.Single().Battles = 1);
        OpenBoss();
        Driver.Until(() => Shows($"1. {Me.BasicInfo!.Display}"), "the player's row");
        Assert.True(Shows("Rank 1"));
        Assert.Single(Driver.Below<RaidBossDetailsController>().Single().Background.Children);
        Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Single()), UseNoScore = true });
        Assert.True(Shows("High score"));
        // The row has a single button, and neither box nor button for calling friends.
        SceneManager.Instance.PopScene();
        Settle();
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");

        static string ViewOf(string template)
        {
            Data.Assets[template] = new() { AssetId = template, AssetPath = $"templates/{template}", BundleId = "" };
            return template;
        }
    }

    [Fact]
    public void The_view_of_a_high_score_can_contain_values_of_the_battle()
    {
        Data.Assets["goal"] = new() { AssetId = "goal", AssetPath = "templates/samples/raidBossGoal" };
        var objective = Data.RaidBossObjectives["raid_HighScore"];
        (objective.HeaderAssetId, objective.HeaderTemplatePrefetch) =
            ("goal", [new(TemplateSymbolType.Sprite, Data.Templates[objective.HeaderTemplateIds![0]].Single().Replacement)]);
        Game.Send(new SpawnRaidBossRequest("raid_moth_queen", 1));
        Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Single()), UseNoScore = true });
        Assert.True(Shows("Your damage: 0"));
        Assert.True(Driver.Below<TemplateAssetImage>().Single().Object.Need<Image>().Enabled);
    }

    [Fact]
    public void The_bar_of_a_high_score_starts_again_with_each_goal()
    {
        OpenBoss(Content.Raids.MothQueen);
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        var (screen, bar) = ((BattleSceneController)SceneManager.Instance.SceneController!, Driver.Below<RaidBossInstanceDamageBar>().Single().Damage);
        var (display, reaction) = (bar.Object.GetAbove<Animator>()!, "");
        Assert.Equal([0.8f], Deal(4_000));
        Assert.Equal("idle", reaction);
        var steps = Deal(6_000);
        Assert.Equal("reached", reaction);
        Assert.Equal(2, steps.Count);
        Assert.InRange(steps[0], 0.9f, 1);
        Assert.InRange(steps[1], 0.01f, 0.5f);
        Assert.True(Shows("Next goal: 20,000"));
        Deal(2_500_000);
        Assert.Equal("reached", reaction);
        Assert.True(Shows("Next goal: 20,000,000"));
        // The last goal stays the target when it is reached.
        Deal(2_500_000_000);
        Assert.False(Shows("Next goal: 2,000,000,000"));

        // Returns where the bar turns and where it stops.
        List<float> Deal(double damage)
        {
            screen.Model.RaidBoss!.CurrentTotalDamageAsDoublePerBattleByPlayer = new() { [Me.BasicInfo!.GamerId] = damage };
            screen.ShowRaidBossProgress();
            List<float> turns = [];
            for (var i = 0; i < 150; i++)
            {
                var before = bar.Progress;
                Driver.Pass(1 / 60f);
                if (i == 1) reaction = display.State()!.Name;
                if (bar.Progress < before) turns.Add(before);
            }
            return [.. turns, bar.Progress];
        }
    }

    [Fact]
    public void Called_friends_fight_and_their_attacks_show_while_the_page_is_open()
    {
        var friend = "";
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        // Only those who have fought a boss call others without a battle.
        Game.Send(new RBBattleStartRequest(Me.RaidBosses!.Single().Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        Game.Change(player =>
        {
            var bot = player.Game.Bots.First();
            player.Friends[bot.Id] = bot.Card;
            friend = bot.Name;
        });
        OpenBoss();
        Press("RALLY");
        Press(friend);
        Assert.True(Shows("SELECT ALLIES 1/5"));
        Press("RALLY");
        Assert.Equal(Scene.RaidBossDetails, SceneManager.Instance.CurrentScene);
        Driver.Until(() =>
        {
            Game.Server.Clock.Shift += TimeSpan.FromMinutes(1);
            Driver.Pass(5);
            return Shows($"Attacked by: {friend}");
        }, "the friend's attack");
        Driver.Pass(3);
        Assert.True(Shows("2/10"));
        Assert.False(Shows("75,000 / 75,000"));

        // Nobody can be called twice.
        Press("RALLY");
        Assert.True(Shows("Already Participant"));
        Press(friend);
        Assert.True(Shows("SELECT ALLIES 0/5"));
    }

    [Fact]
    public void Nobody_is_on_the_way_to_a_boss_that_is_defeated()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        AddFighters(2);
        AddFighters(1, skipped: 2, battles: 0);
        OpenBoss();
        Assert.True(Shows("On the way"));
        Game.Server.Change(state => state.FindShared<SharedRaidBoss>(Me.RaidBosses!.Single().Id)!.Boss.CurrentHealthAsDouble = 0);
        Driver.Until(() => Shows("VIEW RESULTS"), "the defeat");
        Assert.Equal((2, false), (Driver.Below<RaidBossParticipantView>().Count, Shows("On the way")));
    }

    [Fact]
    public void An_open_page_shows_the_new_name_and_skin_of_somebody_who_makes_no_new_attack()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        var finder = "";
        Game.Change(player =>
        {
            var (boss, other) = (RaidBosses.Find(player, player.Profile.RaidBosses!.Single().Id)!, player.Game.Create());
            finder = other.Id;
            boss.Participants.Add(new(other.Card, battles: 0, rallied: false));
            boss.CountBattle(other.Card);
            boss.CopyTo(player);
        });
        OpenBoss();
        var everyday = Shown();
        Game.Server.Change(state =>
        {
            var player = state.Find(finder)!;
            (player.Name, player.Heroes[player.Profile.LeaderHeroId!].Skin) = ("Brunhilde", "r2_fire_warden_frost");
        });
        Driver.Until(() => Shows("Found by: Brunhilde"), "the new name");
        Settle();
        Assert.Equal("Brunhilde", Driver.Below<RaidBossParticipantRow>().Single().Gamer.Text);
        Assert.NotSame(everyday, Shown());

        FigureData? Shown() => Driver.Below<RaidBossFighters>().Single().Object.GetAllBelow<Figure>().Single().Data;
    }

    [Fact]
    public void A_press_on_a_participant_counts_although_the_boss_changes_before_the_release()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        AddFighters(2);
        OpenBoss();
        Assert.Equal(2, Driver.Below<RaidBossParticipantView>().Count);
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0, animate: false);
        Settle();
        var (place, hasChanged) = (World.Pointer.PlaceOf(Driver.Below<RaidBossParticipantView>()[1].Object), false);
        ((RaidBossDetailsModel)SceneManager.Instance.CurrentSceneModel).RaidBossInstance.Changed += (_, _) => hasChanged = true;
        World.Press(place);
        Driver.Until(() => hasChanged, "the next poll");
        Driver.Pass(0.1);
        World.Release(place);
        Settle();
        Assert.Equal(Scene.PlayerProfile, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_player_who_returns_to_a_boss_sees_what_others_have_done_meanwhile()
    {
        OpenBoss(Dragon);
        Open(new HeroTestModel());
        Game.Change(static player =>
        {
            var boss = RaidBosses.Find(player, player.Profile.RaidBosses!.Single().Id)!;
            boss.Boss.CurrentHealthAsDouble = 1;
            boss.Boss.Revision++;
            boss.CopyTo(player);
        });
        SceneManager.Instance.PopScene();
        Settle();
        Assert.True(Shows($"1 / {Me.RaidBosses!.Single().MaxHealth:N0}"));
    }

    [Fact]
    public void A_boss_escapes_on_its_page_when_the_countdown_ends()
    {
        OpenBoss(Dragon);
        Game.Sleep(Me.RaidBosses!.Single().EscapeTime.ToDateTime() - Game.Server.Clock.Now - TimeSpan.FromSeconds(1));
        Driver.Pass(0.5);
        Assert.True(Shows("ATTACK"));
        Driver.Pass(1.5);
        Assert.Equal((false, true), (Shows("ATTACK"), Shows("Escaped")));
    }

    [Fact]
    public void Energy_for_attacks_alternates_with_the_time_until_the_next_unit()
    {
        OpenBoss(Dragon);
        Assert.True(Shows("5/5"));
        Game.Change(static player => player.Charge("raid_horns", 2));
        ExpectBoth();
        Open(NavigationUtil.Need("RaidBossList/props_on_the_loose"));
        ExpectBoth();

        void ExpectBoth()
        {
            var bar = ChromeManager.Instance.Chrome.NavigationBar.Object;
            Driver.Until(() => IsVisible("3/5"), "the energy");
            Driver.Until(() => IsVisible("29:"), "the time");
            Driver.Until(() => IsVisible("3/5"), "the energy again");

            bool IsVisible(string start) =>
                bar.GetAllBelow<Label>().Exists(label => label.Color.A == 1 && label.Text.StartsWith(start, StringComparison.Ordinal));
        }
    }

    [Fact]
    public void The_rewards_name_the_participants_or_say_that_there_are_none()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        Open(new MainMenuSceneModel());
        foreach (var fighters in new[] { 0, 3 })
        {
            if (fighters > 0) AddFighters(fighters);
            Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Single()), UseNoScore = true });
            Assert.Equal((fighters, fighters == 0), (Driver.Below<RaidBossParticipantView>().Count, Shows("Nobody has dared.")));
            SceneManager.Instance.PopScene();
            Settle();
        }
    }

    [Fact]
    public void The_damage_of_participants_is_the_one_that_decides_their_order()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        AddFighters(1);
        Game.Change(player =>
        {
            var boss = RaidBosses.Find(player, player.Profile.RaidBosses!.Single().Id)!;
            (boss.Participants[^1].DamageAsDouble, boss.Participants[^1].OverkillDamageAsDouble) = (900, 5_000);
            boss.CopyTo(player);
        });
        Open(new MainMenuSceneModel());
        Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Single()), UseNoScore = true });
        Assert.True(Shows("900"));
    }

    [Fact]
    public void Friends_whose_leader_rests_after_helping_can_still_be_called()
    {
        var friend = OpenRally(static (player, bot) => (player.Profile.FriendLastTakenTimes ??= [])[bot] = player.Game.Time);
        Press(friend);
        Assert.True(Shows("SELECT ALLIES 1/5"));
    }

    [Fact]
    public void Friends_can_be_called_again_while_the_player_looks_at_them()
    {
        var friend = OpenRally(static (player, bot) => (player.Profile.FriendLastRBShareTimes ??= [])[bot] = player.Game.Time);
        var screen = (RaidBossRallySelectionController)SceneManager.Instance.SceneController!;
        Assert.True(screen.AutoRallyButton.Disabled);
        Game.Sleep(TimeSpan.FromHours(1));
        Driver.Pass(2);
        Assert.False(screen.AutoRallyButton.Disabled);
        Press(friend);
        Assert.True(Shows("SELECT ALLIES 1/5"));
    }

    [Fact]
    public void A_friend_who_leaves_while_the_player_chooses_is_not_called()
    {
        var friend = OpenRally(static (_, _) => { });
        Press(friend);
        Game.Change(static player => player.Friends.Clear());
        var screen = (RaidBossRallySelectionController)SceneManager.Instance.SceneController!;
        screen.RefreshProfileViews();
        Assert.True(Shows("SELECT ALLIES 0/5"));
        Assert.True(screen.RallyButton.Disabled && screen.AutoRallyButton.Disabled);
    }

    [Fact]
    public void Nobody_can_be_called_if_the_activity_allows_no_calls()
    {
        Data.RaidBossActivities["paper_dragon"].MaxRallyFriends = 0;
        Press(OpenRally(static (_, _) => { }));
        Assert.True(Shows("SELECT ALLIES 0/0"));
        Assert.True(((RaidBossRallySelectionController)SceneManager.Instance.SceneController!).AutoRallyButton.Disabled);
        // The attack doesn't lead there.
        OpenBoss();
        Assert.Equal((false, true), (Shows("Rally when I attack"), Shows("You must defeat this boss on your own")));
    }

    /// <summary>Opens the list of friends to call, with a single one.</summary>
    /// <param name="change">Gets the player and the friend's id.</param>
    /// <returns>The friend's name.</returns>
    private string OpenRally(Action<Server.Player, string> change)
    {
        var friend = "";
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        Game.Change(player =>
        {
            var bot = player.Game.Bots.First();
            (player.Friends[bot.Id], friend) = (bot.Card, bot.Name);
            change(player, bot.Id);
        });
        Open(new RaidBossRallySelectionModel { RaidBossObservable = new(Me.RaidBosses!.Single()) });
        return friend;
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(9, false)]
    public void Friends_are_called_with_the_first_attack_only_if_there_is_a_place_left_for_one(int fighters, bool canCall)
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        AddFighters(fighters);
        OpenBoss();
        Assert.Equal(canCall, Shows("Rally when I attack"));
    }

    [Fact]
    public void A_tap_on_the_words_beside_the_box_lets_the_attack_begin_with_a_call()
    {
        OpenBoss(Dragon);
        Press("Rally when I attack");
        LookAway();
        Press("ATTACK");
        Assert.NotNull(Assert.IsType<RaidBossRallySelectionModel>(SceneManager.Instance.CurrentSceneModel).RaidBattleInfo);
        // The choice is remembered.
        SceneManager.Instance.PopScene();
        Settle();
        Assert.True(Driver.Below<ButtonCheckbox>().Single().IsChecked);
    }

    [Fact]
    public void Players_who_want_to_call_friends_but_have_none_attack_alone()
    {
        World.Service<StoredSettings>().Set("rally_checkbox_on", 1);
        OpenBoss(Dragon);
        Press("ATTACK");
        Assert.Equal(Scene.RaidBossRallySelection, SceneManager.Instance.CurrentScene);
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
    }

    [Fact]
    public void A_disabled_box_for_calling_friends_does_not_keep_players_from_the_attack()
    {
        World.Service<StoredSettings>().Set("rally_checkbox_on", 1);
        // Nobody can be called to it.
        OpenBoss("raid_sock_wolf");
        var row = Driver.Below<RaidBossDetailsController>().Single().BattleRow;
        var box = row.NeedBelow<RaidBossDetailsRallyCheckbox>(inactiveToo: true).Object;
        // As in a row that always shows the box.
        box.Get<TemplateAssetVisibilityFlag>()!.Destroy();
        box.Active = true;
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
    }

    [Fact]
    public void A_boss_that_somebody_else_has_defeated_shows_its_results_after_the_refused_attack()
    {
        OpenBoss(Dragon);
        Game.Server.Change(state => state.FindShared<SharedRaidBoss>(Me.RaidBosses!.Single().Id)!.Boss.CurrentHealthAsDouble = 0);
        Press("ATTACK");
        Assert.True(Shows("BOSS DEFEATED"));
        Press("OK");
        Assert.True(Shows("VIEW RESULTS"));
        Assert.False(Shows("ATTACK"));
    }

    [Fact]
    public void Escaped_bosses_are_cleared_together_and_the_others_stay()
    {
        const double Delay = 4;
        Data.Settings.RaidBossDismissDelaySeconds = Delay;
        foreach (var boss in new[] { Dragon, Dragon, Dragon, Dragon }) Game.Send(new SpawnRaidBossRequest(boss, 1));
        var standing = Me.RaidBosses!.First(static boss => boss.ConfigId == Dragon).Id;
        Game.Change(player =>
        {
            foreach (var boss in player.Profile.RaidBosses!.Where(boss => boss.Id != standing))
            {
                var shared = player.Game.FindShared<SharedRaidBoss>(boss.Id)!;
                // The last one leaves the list without a word, since the player hasn't fought it.
                shared.FindParticipant(player.Id)!.Battles = boss == player.Profile.RaidBosses![^1] ? 0 : 1;
                shared.Boss.EscapeTime = DateTimeUTC.FromDateTime(player.Game.Now.AddMinutes(-1));
                shared.Boss.Revision++;
            }
        });
        Game.Send(new RBListRequest());
        Assert.Equal(2, Me.RaidBosses!.Count(static boss => boss.GetState() == Profile.RaidBoss.State.Escaped));
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Press("Clear Escaped Bosses");
        Assert.Equal(2, Me.RaidBosses!.Count(static boss => boss.GetState() == Profile.RaidBoss.State.Escaped));
        Driver.Pass(Delay);
        Settle();
        Assert.Contains(Me.RaidBosses!, boss => boss.Id == standing);
        Assert.DoesNotContain(Me.RaidBosses!, static boss => boss.GetState() == Profile.RaidBoss.State.Escaped);
        Assert.True(Shows("Paper Dragon"));
        Assert.False(Shows("Clear Escaped Bosses"));
    }

    [Theory]
    [InlineData(Dragon, false, Scene.RaidBossDetails)]
    [InlineData(Dragon, true, Scene.RaidBossDetails)]
    [InlineData("raid_moth_queen", false, Scene.RaidBossRewards)]
    [InlineData("raid_moth_queen", true, Scene.RaidBossRewards)]
    public void A_battle_ends_when_the_team_has_fallen_or_the_time_is_up(string boss, bool isTimeUp, Scene then)
    {
        OpenBoss(boss);
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        PlayTurn();
        WaitFor("GamerWaitForFirstMatch");
        if (isTimeUp) Battle.Battle.MoveClock = 0;
        else LoseBattle();
        Driver.Pass(0.5);
        Assert.Equal((isTimeUp, !isTimeUp), (Shows("TIME UP"), Shows("DEFEAT")));
        Driver.Until(static () => BattleController.Instance is null, "the way out");
        Settle();
        Assert.Equal(then, SceneManager.Instance.CurrentScene);
        // A new record has a panel of its own.
        for (var panel = 0; panel < 2 && SceneManager.Instance.CurrentScene == Scene.RaidBossRewards; panel++) Press("CONTINUE");
        // The first one closes the announcement of a record.
        if (SceneManager.Instance.CurrentScene == Scene.RaidBossRewards) Press("CONTINUE");
        Assert.Equal(Scene.RaidBossDetails, SceneManager.Instance.CurrentScene);
        Assert.Equal("", string.Join("\n", Game.Log.Where(static line => line.StartsWith("Error", StringComparison.Ordinal))));
    }

    [Fact]
    public void A_worse_battle_for_the_best_score_is_shown_beside_the_best_one()
    {
        const double Best = 80_000, Last = 5_000;
        Game.Send(new SpawnRaidBossRequest("raid_moth_queen", 1));
        Game.Server.Change(state =>
        {
            var boss = state.FindShared<SharedRaidBoss>(Me.RaidBosses!.Single().Id)!.Boss;
            (boss.BestTotalDamageAsDoublePerBattleByPlayer, boss.CurrentTotalDamageAsDoublePerBattleByPlayer) =
                (new() { [Me.BasicInfo!.GamerId] = Best }, new() { [Me.BasicInfo.GamerId] = Last });
            boss.Revision++;
        });
        Data.RaidBossActivities["paper_dragon"].HsmGuildPointsCurrencyId = "gems";
        Open(new MainMenuSceneModel());
        Open(new RaidBossRewardsModel
        {
            RaidBossObservable = new(Me.RaidBosses!.Single()), PreviousBestDamage = Best, GuildPreviousBestScore = 40,
            GuildPreviousAllTimeBestScore = 70
        });
        var boss = Me.RaidBosses!.Single();
        Assert.True(Shows($"{boss.ConfigRaidBoss!.ScoreForDamage(Best, boss.Level):N0}"));
        Assert.True(Shows($"This battle: 5,000 damage, {boss.ConfigRaidBoss.ScoreForDamage(Last, boss.Level):N0} Dance Steps\n"
            + "Your guild: 50 (+10), best ever: 70"));
    }

    [Fact]
    public void A_new_record_shows_the_currency_in_which_guilds_compete()
    {
        Game.Send(new SpawnRaidBossRequest("raid_moth_queen", 1));
        Game.Server.Change(state =>
        {
            var boss = state.FindShared<SharedRaidBoss>(Me.RaidBosses!.Single().Id)!.Boss;
            boss.BestTotalDamageAsDoublePerBattleByPlayer = boss.CurrentTotalDamageAsDoublePerBattleByPlayer = new() { [Me.BasicInfo!.GamerId] = 80_000 };
            boss.Revision++;
        });
        Data.RaidBossActivities["paper_dragon"].HsmGuildLeaderboardId = Content.Leaderboards.Troupes;
        Open(new MainMenuSceneModel());
        Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Single()) });
        Assert.True(Shows("NEW RECORD"));
        var points = Data.Currencies[Data.GuildLeaderboards[Content.Leaderboards.Troupes].PointCurrencyId];
        Assert.Equal(World.Service<Assets>().Get<Picture>((points.LargeAsset ?? points.Asset)!.GetAssetPath()),
            ((RaidBossRewardsController)SceneManager.Instance.SceneController!).AllTimeBestImage.Object.Need<Image>().Picture);

        // The main menu still announces it after another look at the rewards, and after a battle against another boss.
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        foreach (var (boss, isLater) in Me.RaidBosses!.Zip([true, false]))
        {
            Open(new MainMenuSceneModel());
            Open(new RaidBossRewardsModel { RaidBossObservable = new(boss), UseNoScore = isLater, ShowAllTimeBest = !isLater });
            Assert.True(World.Service<HighScoreNews>().NewHighScore);
        }
    }

    [Fact]
    public void A_relic_that_was_used_against_a_series_says_so()
    {
        Game.Change(static player =>
        {
            player.Stats.Level = ConfigManager.Data.RelicUnlockRanks![0];
            player.Grant(new Profile.Reward("snow_globe", LootItemType.Relic, 0));
        });
        Game.Send(new RBListRequest());
        var (series, relic) = (Me.MultiBosses!.Single(), Me.Relics!.Values.Single(static relic => relic.ConfigRelicId == "snow_globe").RelicId);
        Game.Change(player =>
        {
            player.Profile.TeamGroups![0].Teams[0].RelicIds[0] = relic;
            player.Profile.MultiBossBlockedItems = new() { [series.Id] = new([], [relic]) };
        });
        Open(new MainMenuSceneModel());
        Open(new RaidBossDetailsModel { RaidBossInstance = new(Me.MultiBosses!.Single().Current!) });
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0.5f, animate: false);
        Settle();
        Assert.True(Shows("Already Used"));
    }

    [Fact]
    public void Energy_for_an_attack_is_sold_where_it_is_missing()
    {
        Game.Change(static player =>
        {
            player.Charge("raid_horns", player.AmountOf("raid_horns"));
            player.Grant(new Profile.Reward("gems", LootItemType.Currency, 100));
        });
        OpenBoss(Dragon);
        Press("ATTACK");
        Assert.True(Shows("BUY HORN CALLS?") && Shows("The attack takes 1 Horn Call."));
        // Templates of authors can use the symbols of the heading above the list.
        Assert.StartsWith("At the matinee", Driver.Below<BattleEnergyPotionPurchasePopupView>().Single().Boss.GetReplacement("{story}", isString: true));
        var offer = Me.RaidBosses!.Single().GetBattleEnergyOffer()!;
        Press($"{offer.CurrencyCost}");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(offer.ProductAmount - 1, Me.Currencies!["raid_horns"].Amount);
    }

    [Fact]
    public void An_attack_can_cost_a_currency_that_all_players_share()
    {
        OpenBoss(Dragon);
        Data.Currencies["raid_horns"].IsGlobal = true;
        (Me.GlobalCurrencies ??= [])["raid_horns"] = new("raid_horns", rechargeRate: 0, amount: 5, max: 5);
        Me.Currencies!["raid_horns"].Amount = 0;
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
    }

    [Fact]
    public void A_massive_attack_of_developers_takes_half_of_the_health()
    {
        World.Service<StoredSettings>().Set("SHOW_DEBUG_OPTIONS", 1);
        Game.Change(static player => player.Grant(new Profile.Reward("raid_horns", LootItemType.Currency, 10)));
        OpenBoss(Dragon);
        Press("MASSIVE ATTACK");
        var boss = Me.RaidBosses!.Single();
        Assert.Equal(boss.MaxHealth / 2, boss.CurrentHealthAsDouble);
        Press("MASSIVE ATTACK");
        Assert.True(Shows("VIEW RESULTS"));
        Assert.False(Shows("MASSIVE ATTACK"));
    }

    [Fact]
    public void The_plates_of_a_series_unfold_when_the_page_has_opened()
    {
        Game.Send(new RBListRequest());
        Open(new MainMenuSceneModel());
        SceneManager.Instance.PushScene(new RaidBossDetailsModel { RaidBossInstance = new(Me.MultiBosses!.Single().Current!) });
        Driver.Until(static () => SceneManager.Instance.SceneController is RaidBossDetailsController { Nameplates.Children.Count: > 0 }, "the plates");
        var plates = ((RaidBossDetailsController)SceneManager.Instance.SceneController!).Nameplates;
        Assert.Equal((0, 0), (plates.Need<Group>().Opacity, plates.Rect.Height));
        Settle();
        Driver.Pass(0.5);
        Assert.Equal(1, plates.Need<Group>().Opacity);
        Assert.True(plates.Rect.Height > 0);
    }

    [Fact]
    public void A_page_that_is_left_before_it_is_complete_keeps_its_scroll_position()
    {
        const float Place = 0.4f;
        OpenBoss(Boss);
        Page().VerticalNormalizedPosition = Place;
        Open(new HeroTestModel());
        SceneManager.Instance.PopScene();
        // The player changes to another tab at once, and returns later.
        var history = SceneManager.Instance.NavigationStack;
        SceneManager.Instance.LoadSceneRecordStack([new(new MainMenuSceneModel())]);
        Settle();
        SceneManager.Instance.LoadSceneRecordStack(history);
        Settle();
        Assert.Equal(Place, Page().VerticalNormalizedPosition, 0.02f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_pages_of_a_boss_name_its_participants_although_the_server_was_away(bool showsRewards)
    {
        World.Service<StoredSettings>().Set("SHOW_DEBUG_OPTIONS", 1);
        OpenBoss(Boss);
        Press("MASSIVE ATTACK");
        SceneManager.Instance.PopScene();
        Settle();
        Game.Server.Faults.Inject(FaultKind.Unavailable, "rb/details", times: 99);
        var boss = new RaidBossObservable(Me.RaidBosses!.Single());
        SceneManager.Instance.PushScene(showsRewards
            ? new RaidBossRewardsModel { RaidBossObservable = boss } : new RaidBossDetailsModel { RaidBossInstance = boss });
        Driver.Until(() => Shows("RETRY"), "the notice");
        Game.Server.Faults.Clear();
        Press("RETRY");
        Assert.True(Shows("1 battle"));
    }

    [Fact]
    public void The_page_of_a_boss_without_skills_has_no_heading_for_them_and_keeps_its_scroll_position()
    {
        const float Place = 0.4f;
        foreach (var skill in new BattleEnemy(Data, Data.RaidBosses[Boss]).IntelUiSkills) skill.HideInUi = true;
        OpenBoss(Boss);
        Page().VerticalNormalizedPosition = Place;
        Open(new HeroTestModel());
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Place, Page().VerticalNormalizedPosition, 0.02f);
        Assert.Equal((false, true), (Shows("ENEMY SKILLS"), Shows("PLAYERS")));
    }

    /// <param name="isBack">Whether the player has opened the list again before the claim fails.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Rewards_can_be_claimed_again_if_that_has_failed_after_the_player_left_the_list(bool isBack)
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 1));
        Game.Server.Change(state =>
        {
            var boss = state.FindShared<SharedRaidBoss>(Me.RaidBosses!.Single().Id)!;
            (boss.Boss.CurrentHealthAsDouble, boss.FindParticipant(Me.BasicInfo!.GamerId)!.Battles) = (0, 1);
        });
        Game.Send(new RBListRequest());
        var gold = Me.Currencies!["gold"].Amount;
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Game.Server.Faults.Inject(FaultKind.Unavailable, Protocol_RBConstants.RBClaimUrl, ThriftServer.RequestAttempts);
        Driver.Below<RaidBossInstanceButtonClaim>().Single().Object.Need<DarkenButton>().SimulateClick(trackAnalytics: false);
        Driver.Until(() => Game.Transport.CurrentRequest is { Request.Url: Protocol_RBConstants.RBClaimUrl }, "the claim");
        SceneManager.Instance.PopScene();
        if (!isBack) Settle();
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Press("CLAIM");
        Assert.Equal(gold + 600, Me.Currencies["gold"].Amount);
    }

    [Fact]
    public void The_next_boss_of_a_series_follows_when_the_rewards_are_claimed()
    {
        World.Service<StoredSettings>().Set("SHOW_DEBUG_OPTIONS", 1);
        Game.Send(new RBListRequest());
        var series = Me.MultiBosses!.Single();
        Open(new MainMenuSceneModel());
        Open(new RaidBossDetailsModel { RaidBossInstance = new(series.Current!) });
        Game.Server.Change(state => state.FindShared<SharedRaidBoss>(series.RaidBosses[0])!.Boss.CurrentHealthAsDouble = 1);
        Press("MASSIVE ATTACK");
        Press("CONTINUE");
        Press("CLAIM");
        var details = Assert.IsType<RaidBossDetailsModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal(series.RaidBosses[1], details.RaidBossInstance.RaidBoss.Id);
        Assert.True(Shows("ATTACK"));
        Open(NavigationUtil.Need("RaidBossList/props_on_the_loose"));
        Driver.Pass(1);
        Assert.True(Shows("Night Bass"));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_page_of_a_series_still_leads_to_its_rewards_after_the_series_has_escaped()
    {
        Game.Send(new RBListRequest());
        var series = Me.MultiBosses!.Single();
        Open(new MainMenuSceneModel());
        Open(new RaidBossDetailsModel { RaidBossInstance = new(series.Current!) });
        Game.Sleep(series.Current!.EscapeTime.ToDateTime() - Game.Server.Clock.Now + TimeSpan.FromSeconds(1));
        Game.Send(new RBListRequest());
        Assert.DoesNotContain(Me.MultiBosses!, other => other.Id == series.Id);
        World.Tap(World.Pointer.PlaceOf(Driver.Below<RaidBossDetailsRewardsButton>().First().Object));
        Settle();
        Assert.Equal(Scene.RaidBossRewards, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    /// <param name="isGone">Whether the response that brings the release has also removed the boss from the profile.</param>
    [Theory]
    [InlineData(false, false, Scene.RaidBossList)]
    [InlineData(true, false, Scene.MainMenu)]
    [InlineData(false, true, Scene.RaidBossList)]
    public void The_pages_of_a_boss_close_when_a_new_release_lacks_it(bool lacksActivity, bool isGone, Scene then)
    {
        OpenBoss(Boss);
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Open(new RaidBossDetailsModel { RaidBossInstance = new(Me.RaidBosses!.Single()) });
        Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Single()) });
        Data.RaidBosses.Remove(Boss);
        if (lacksActivity) Data.RaidBossActivities.Remove("paper_dragon");
        ConfigManager.Instance.Use(Data);
        ProfileManager.Instance.ApplyUpdate(isGone ? new() { RaidBosses = [] } : new());
        SceneManager.Instance.ConfigChanged();
        SceneManager.Instance.RefreshProfile();
        Settle();
        Assert.Equal(then, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_boss_leaves_the_list_when_a_new_release_lacks_it()
    {
        OpenBoss(Boss);
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        var list = (RaidBossListModel)SceneManager.Instance.CurrentSceneModel;
        Assert.Single(list.RaidBossRows);
        Data.RaidBosses.Remove(Boss);
        ConfigManager.Instance.Use(Data);
        ProfileManager.Instance.ApplyUpdate(new());
        SceneManager.Instance.ConfigChanged();
        Settle();
        Assert.Empty(list.RaidBossRows);
        Assert.Equal(list, SceneManager.Instance.CurrentSceneModel);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_boss_stays_in_the_list_when_a_new_release_gives_it_another_row()
    {
        const string Other = "other row";
        OpenBoss(Boss);
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        var row = Data.Assets[Data.RaidBosses[Boss].ListAssetId];
        Data.Assets[Other] = new(Other, row.BundleId, row.AssetPath.Replace("templates/", "templates/./"), row.AssetType);
        Data.RaidBosses[Boss].ListAssetId = Other;
        ConfigManager.Instance.Use(Data);
        // As when another boss joins.
        Driver.Below<TableRect>().Single().ReloadDataAndUI();
        Settle();
        Assert.True(Shows("Paper Dragon"));
        Assert.Empty(Game.Errors());
    }

    /// <summary>Lets so many bots have fought the player's only boss.</summary>
    /// <param name="battles">0 if they have only been called.</param>
    private void AddFighters(int count, int skipped = 0, int battles = 1) => Game.Change(player =>
    {
        var boss = RaidBosses.Find(player, player.Profile.RaidBosses!.Single().Id)!;
        boss.Participants.AddRange(player.Game.Bots.Skip(skipped).Take(count).Select(bot => new RBParticipant(bot.Card, battles, rallied: battles == 0)));
        boss.CopyTo(player);
    });

    private static ScrollView Page() => ((RaidBossDetailsController)SceneManager.Instance.SceneController!).Page;

    private void OpenBoss(string id)
    {
        Game.Send(new SpawnRaidBossRequest(id, 1));
        OpenBoss();
    }

    private void OpenBoss()
    {
        Open(new MainMenuSceneModel());
        Open(new RaidBossDetailsModel { RaidBossInstance = new(Me.RaidBosses!.Single()) });
    }
}
