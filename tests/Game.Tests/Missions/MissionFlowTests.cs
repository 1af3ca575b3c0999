using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the way from a mission on the map through helper, team, battle and results back to the map.</summary>
public sealed class MissionFlowTests : BattleScreenTest
{
    private static Scene Current => SceneManager.Instance.CurrentScene;

    [Fact]
    public void After_a_mission_the_map_shows_the_next_one()
    {
        Open(NavigationUtil.Need("CampaignMap"));
        Driver.Until(() => Shows("First Light"), "the popover of the first mission");
        Press("PLAY");
        Assert.Equal(Scene.HelperSelection, Current);
        ChooseHelper();
        Assert.Equal(Scene.BattlePreparation, Current);
        Press("BATTLE");
        Assert.Equal(Scene.BattleTraversal, Current);
        Assert.NotNull(((BattleSceneModel)SceneManager.Instance.CurrentSceneModel).Helper);

        WaitFor("GamerWaitForFirstMatch");
        WinBattle();
        Assert.Equal(Scene.MissionSuccess, Current);
        var results = (MissionSuccessSceneController)SceneManager.Instance.SceneController!;
        Driver.Until(() => results.AnimationComplete, "the end of the reveal");
        // The server pays for the first friend, too.
        Assert.EndsWith(" accepts, you will receive 100 Honour", results.HelperHonorPoints.Text);
        Press("ADD FRIEND");
        Assert.True(Shows("MESSAGE SENT"));
        Press("CONTINUE");
        Driver.Until(() => Shows("Odd Socks"), "the popover of the next mission");
    }

    /// <param name="isLate">Whether the release arrives with the response to the victory. Otherwise it arrives during the battle.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_results_are_shown_although_a_new_release_lacks_the_mission(bool isLate)
    {
        const string Mission = "moonlit_meadow_1";
        Open(new BattlePreparationSceneModel(Mission));
        Press("BATTLE");
        WaitFor("GamerWaitForFirstMatch");
        if (isLate) ProfileManager.Instance.Updated += static _ => Data.Missions.Remove(Mission);
        else Data.Missions.Remove(Mission);
        WinBattle();
        var results = Assert.IsType<MissionSuccessSceneController>(SceneManager.Instance.SceneController);
        Driver.Until(() => results.AnimationComplete, "the end of the reveal");
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_offer_to_continue_leaves_out_loot_that_a_new_release_lacks()
    {
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(InvestedContinueModel.CreateModel("", 0, null, [new("gone", Config.LootItemType.Gift, 1)]));
        Settle();
        Assert.True(Driver.Below<InvestedContinueController>().Single().EmptyLootSection.Active);
    }

    /// <param name="isLate">Whether the release arrives while the rewards are revealed. Otherwise it has arrived before.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Results_are_shown_although_a_new_release_lacks_some_rewards(bool isLate)
    {
        var results = MissionSuccessSceneModel.Preview(new(1));
        if (!isLate) Data.Gifts.Clear();
        Open(results);
        Data.Gifts.Clear();
        var screen = Assert.IsType<MissionSuccessSceneController>(SceneManager.Instance.SceneController);
        Driver.Until(() => screen.AnimationComplete, "the end of the reveal");
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_long_list_of_allies_can_be_scrolled_to_its_end()
    {
        Me.Friends = [];
        foreach (var number in Enumerable.Range(1, 20))
        {
            var friend = Content.Members.Complete(new Profile.SocialBasicInfo
            {
                GamerId = $"friend {number}",
                Display = $"Friend {number}",
                LeaderConfigHeroId = "r1_fire_seer",
                LastActivity = Config.DateTimeUTC.Now
            });
            Me.Friends[friend.GamerId] = friend;
        }
        Open(new HelperSelectionModel("moonlit_meadow_1"));
        GC.Collect();
        var list = Driver.Below<TableRect>().Single();
        list.VerticalNormalizedPosition = 0;
        Driver.Pass(0.1);
        // Strangers come last.
        Assert.Contains(Driver.Below<HelperSelectionHeroCard>(), static card => !card.PlayerNameLabel.Text.StartsWith("Friend", StringComparison.Ordinal));
    }

    [Fact]
    public void An_ally_whose_account_is_gone_can_not_become_a_friend()
    {
        Open(MissionSuccessSceneModel.Preview(new(1)));
        var results = (MissionSuccessSceneController)SceneManager.Instance.SceneController!;
        Driver.Until(() => results.AnimationComplete, "the end of the reveal");
        Press("ADD FRIEND");
        Assert.True(Shows("This player no longer exists."));
    }

    [Fact]
    public void A_touch_hurries_the_reveal_which_comes_only_once()
    {
        Open(MissionSuccessSceneModel.Preview(new(1)));
        var results = (MissionSuccessSceneController)SceneManager.Instance.SceneController!;
        Driver.Pass(0.5);
        results.OnPointerDown();
        Assert.True(BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Scene));
        // The reward of a first victory is presented slowly.
        Driver.Pass(6);
        Assert.True(results.AnimationComplete);
        Assert.False(BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Scene));

        // The row ends at the best rewards, although it is wider than the screen.
        var row = results.TreasuresScrollRect;
        Assert.True(row.Content.Width > row.Rect.Width);
        Assert.Equal(0, row.HorizontalNormalizedPosition);

        // After returning from a hero's details, all rewards show at once.
        World.Tap(Driver.Below<RewardView>().Select(view => view.Object.GetBelow<HeroCard>()).OfType<HeroCard>().First().Object);
        Settle();
        Assert.Equal(Scene.HeroDetails, Current);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.True(Shows("YOUR ALLY") && Shows("CONTINUE"));
        results = (MissionSuccessSceneController)SceneManager.Instance.SceneController!;
        Assert.Equal((1, 1, false), (results.HelperSection.Opacity, results.ContinueGroup.Opacity, results.TouchDetector.Active));
    }

    [Fact]
    public void The_reward_of_a_first_victory_can_not_be_left_while_it_is_presented()
    {
        var model = MissionSuccessSceneModel.Preview(new(1));
        model.FirstVictoryRewards[0] = model.DroppedRewards[0];
        Open(model);
        var results = (MissionSuccessSceneController)SceneManager.Instance.SceneController!;
        Driver.Until(() => results.TreasuresSection.Interactable, "the row of rewards");
        Driver.Pass(0.5);
        World.Tap(Driver.Below<RewardView>()[0].Object.GetBelow<HeroCard>()!.Object);
        Settle();
        Assert.Equal(Scene.MissionSuccess, Current);
    }

    [Fact]
    public void A_team_is_renamed_and_remembered_for_the_next_mission()
    {
        Game.Change(static player => player.Stats.Level = 4);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Driver.Below<ScrollableTeamView>().Single().ScrollRect.GoToPage(1, snap: true);
        Driver.Pass(0.2);
        // An empty team can't start a battle.
        Assert.True(Button("battle").Disabled);
        Press("Team 2");
        Driver.Below<InputField>().Single().Text = " Lantern Crew ";
        Press("OK");
        Assert.True(Shows("LANTERN CREW"));
        SceneManager.Instance.PopScene();
        Settle();

        Assert.Equal("Lantern Crew", Me.TeamGroups![0].Teams[1].Display);
        TeamUtil.Instance.EquipHero(0, 1, 0, Me.Heroes!.Values.First());
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Driver.Pass(0.2);
        Assert.True(Shows("LANTERN CREW"));
    }

    /// <summary>They can't turn to another team here.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(5, 3)]
    public void Beginners_see_the_team_that_they_left_selected_if_it_is_full(int heroes, int seen)
    {
        TeamUtil.Instance.SetTeamGroupForSituation(0, 0, Data.Missions["moonlit_meadow_1"], sync: false);
        foreach (var (place, hero) in Me.Heroes!.Values.Take(heroes).Index()) TeamUtil.Instance.EquipHero(0, 3, place, hero);
        UIPreferences.Instance.DefaultTeamIndex = 3;
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Driver.Pass(0.2);
        Press("BATTLE");
        Assert.Equal((Scene.BattleTraversal, seen), (Current, ((BattleSceneModel)SceneManager.Instance.CurrentSceneModel).TeamIndex));
    }

    /// <param name="group">The group whose second team was seen last. Both are empty.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_team_is_chosen_and_filled_on_the_way_to_its_battle(int group)
    {
        Game.Change(static player =>
        {
            player.Stats.Level = 4;
            player.Profile.TeamGroups!.Add(new("2", [.. player.Profile.TeamGroups[0].Teams.Skip(1).Select(static team => team.Clone())], []));
        });
        TeamUtil.Instance.SetTeamGroupForSituation(group, 1, Data.Missions["moonlit_meadow_1"], sync: false);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        // The empty team that was seen last is none to begin with.
        var view = Driver.Below<ScrollableTeamView>().Single();
        Assert.Equal((0, 0), (view.TeamGroupIndex, view.SelectedPage));
        World.Tap(Driver.Below<ScrollableTeamView>().Single().TeamListButton!.Object);
        Settle();
        Press("Team 2");
        Driver.Pass(0.5);
        Assert.True(Button("battle").Disabled);
        World.Tap(Driver.Below<ScrollableTeamView>().Single().CurrentHeroes!.LeaderCardRoot.Object);
        Settle();
        // Whoever only looks at the heroes returns to the same team.
        SceneManager.Instance.PopScene();
        Settle();
        World.Tap(Driver.Below<ScrollableTeamView>().Single().CurrentHeroes!.LeaderCardRoot.Object);
        Settle();
        Press($"{Me.Heroes!.Values.Last().ConfigHero.Display}");
        Assert.Equal(Scene.BattlePreparation, Current);
        Driver.Pass(0.2);
        Press("BATTLE");
        Assert.Equal((Scene.BattleTraversal, 1), (Current, ((BattleSceneModel)SceneManager.Instance.CurrentSceneModel).TeamIndex));
    }

    [Fact]
    public void Stamina_bought_before_a_battle_lets_it_start()
    {
        Game.Change(static player => player.Profile.Currencies!["stamina"].Amount = 0);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Driver.Pass(0.2);
        Assert.True(Button("battle").Disabled);
        ModalManager.Instance.PushModal(NavigationUtil.Need("Store/Stamina"));
        Settle();
        Game.Change(static player => player.Profile.Currencies!["stamina"].Amount = 30);
        ModalManager.Instance.PopModal();
        Settle();
        Press("BATTLE");
        Assert.Equal(Scene.BattleTraversal, Current);
    }

    [Fact]
    public void The_title_counts_a_recharging_currency_that_the_mission_costs()
    {
        Game.Change(static player => player.Profile.Currencies!["raid_horns"].Amount = 2);
        Data.Missions["moonlit_meadow_1"].CurrencyId = "raid_horns";
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Assert.True(Shows("2/5"));
        Game.Sleep(TimeSpan.FromMilliseconds(Data.Currencies["raid_horns"].RechargeRate));
        Driver.Pass(2);
        Assert.True(Shows("3/5"));
    }

    [Fact]
    public void Teams_keep_only_what_the_player_owns()
    {
        var heroId = Me.Heroes!.Keys.First();
        var groups = Me.TeamGroups!;
        groups[0].Teams[1].HeroIds = [heroId, heroId, "somebody_elses"];
        Game.Send(new EquipTeamGroupsRequest(groups));
        Assert.Equal([heroId, "empty", "empty"], Me.TeamGroups![0].Teams[1].HeroIds.Take(3));
    }

    [Fact]
    public void The_team_of_a_later_rank_is_shown_but_can_not_be_used()
    {
        Game.Change(static player => player.Stats.Level = 4);
        foreach (var rank in Data.PlayerLevelCurve.Skip(6)) rank.MaxTeams++;
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        var teams = Driver.Below<ScrollableTeamView>().Single();
        Driver.Pass(0.2);
        Assert.False(Button("battle").Disabled);
        teams.ScrollRect.GoToPage(5, snap: true);
        Driver.Pass(0.2);
        Assert.True(Shows("UNLOCKS AT RANK 7"));
        Assert.True(Button("battle").Disabled && Button("swap").Disabled && Button("naming").Disabled);
        teams.ScrollRect.GoToPage(0, snap: true);
        Driver.Pass(0.2);
        Assert.False(Button("battle").Disabled || Button("swap").Disabled);
    }

    [Fact]
    public void A_mission_finished_by_ticket_shows_its_treasures_without_stars()
    {
        const string mission = "moonlit_meadow_1";
        var enemy = new MissionWaveEnemy("umbrella_bat", 1, 1, [new("gold", Config.LootItemType.Currency, 30)]);
        var response = new ThriftServer.Response<RaidTicketMissionResponse>(ThriftServer.Request.For(new RaidTicketMissionRequest(mission)))
        {
            PayloadBase = new RaidTicketMissionResponse(new("play", mission, [new(1, Config.MissionWaveType.Standard, "", [enemy])]), new()),
        };
        response.Finish();
        Open(new MissionSuccessSceneModel(response, mission));
        var results = (MissionSuccessSceneController)SceneManager.Instance.SceneController!;
        Driver.Until(() => results.AnimationComplete, "the end of the reveal");
        Assert.False(results.StarsRoot.Object.Active || results.HelperSection.Object.Active);
        Assert.Equal("gold", Assert.Single(results.Model.DroppedRewards).Id);
        // The last reward stays in the middle.
        Assert.NotEmpty(results.LootArea.GetAllBelow<ItemCard>());
    }

    [Fact]
    public void A_mission_that_has_closed_takes_no_tickets()
    {
        Open(new MainMenuSceneModel());
        PlayerUtils.EnterMissionLootFlowIfAllowed("moonlit_meadow_10", Scene.MainMenu);
        Settle();
        Assert.True(Shows("The Wishing Well is closed now."));
        Press("OK");
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);

        // It can also close while the request is on its way.
        var request = new RaidTicketMissionRequest("moonlit_meadow_10");
        SceneManager.Instance.PushScene(new MissionSuccessSceneModel(ThriftServer.Instance.Send(request), request.MissionId));
        Settle();
        Assert.True(Shows("The Wishing Well is closed now."));
        Press("OK");
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    private DarkenButton Button(string name) => Driver.Below<DarkenButton>().Single(button => button.Name == name);
}
