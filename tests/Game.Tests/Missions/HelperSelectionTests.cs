using QV.Config;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class HelperSelectionTests : ScreenTest
{
    private const string Mission = "moonlit_meadow_1";

    private static Scene Current => SceneManager.Instance.CurrentScene;

    /// <summary>From the left, and from the top down.</summary>
    private IEnumerable<string> Names =>
        from card in Driver.Below<HelperSelectionHeroCard>()
        orderby card.Transform.Position.Y descending, card.Transform.Position.X
        select card.PlayerNameLabel.Text;

    [Fact]
    public void A_mastered_mission_is_finished_with_a_ticket()
    {
        Win(moves: Data.Missions[Mission].ThreeStarMoveAmount);
        var tickets = Game.AmountOf("raid_tickets");
        Open(new HelperSelectionModel(Mission));
        Press("LOOT");
        // The ticket flies into the trunk first, and the results open before the server has answered.
        Driver.Until(() => Current == Scene.MissionSuccess && Game.AmountOf("raid_tickets") == tickets - 1, "the results for one ticket");
    }

    [Fact]
    public void Quick_loot_says_how_to_master_the_mission()
    {
        Win(moves: Data.Missions[Mission].ThreeStarMoveAmount + 1);
        Open(new HelperSelectionModel(Mission));
        Assert.True(Shows($"Finish this mission in {Data.Missions[Mission].ThreeStarMoveAmount} attacks or less to master it and enable Quick Loot"));
        Press("LOOT");
        Assert.Equal(Scene.HelperSelection, Current);
    }

    [Fact]
    public void A_mission_that_was_never_won_has_no_quick_loot()
    {
        Open(new HelperSelectionModel(Mission));
        Assert.False(Shows("LOOT"));
    }

    [Fact]
    public void A_slow_double_click_on_an_ally_does_not_start_the_battle()
    {
        Open(new BattlePreparationSceneModel(Mission));
        var place = World.Pointer.PlaceOf(Driver.Below<Label>().Single(static label => label.Text == "BATTLE").Object);
        SceneManager.Instance.PopScene();
        // With many friends, one of them is at the same place.
        Me.Friends = new(Game.Server.Query(static state => state.Bots.Take(9).Select(static bot => KeyValuePair.Create(bot.Id, bot.Card!.Clone())).ToList()));
        Open(new HelperSelectionModel(Mission));
        World.Tap(place);
        Driver.Pass(0.55);
        World.Tap(place);
        Settle();
        Assert.Equal(Scene.BattlePreparation, Current);
    }

    /// <summary>The news comes with the list of strangers, when the assets of the screen are chosen already.</summary>
    [Fact]
    public void Who_loses_the_guild_meanwhile_can_still_choose_an_ally()
    {
        Game.Change(static player =>
        {
            player.Stats.Level = player.Game.Config.GuildSettings.UnlockRank;
            player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1);
        });
        var late = Game.Server.Faults.Inject(FaultKind.Stall, "strangers/fetch");
        SceneManager.Instance.PushScene(new HelperSelectionModel(Mission));
        Game.Pass(1);
        Assert.True(Me.InGuild);
        Game.Server.Change(state => state.Find(Me.BasicInfo!.GamerId)!.LeaveGuild());
        late.Release();
        Driver.Until(() => Names.Any(), "the allies");
        Assert.False(Me.InGuild);
    }

    [Fact]
    public void A_release_without_a_banner_for_guilds_still_has_allies()
    {
        Data.GuildSettings.GuildLockedBannerPrefab = "";
        Open(new HelperSelectionModel(Mission));
        Assert.NotEmpty(Names);
    }

    [Fact]
    public void The_lesson_about_notifications_ends_where_there_are_none()
    {
        Assert.Contains("notification_2_prompt", Me.TutorialStates!);
        Open(new HelperSelectionModel(Mission));
        Assert.DoesNotContain("notification_2_prompt", Me.TutorialStates!);
    }

    [Fact]
    public void Friends_who_can_not_help_now_are_hidden_until_the_player_asks_for_them()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        var bots = Game.Server.Query(static state => state.Bots.Take(3).Select(static bot => bot.Card!.Clone()).ToList());
        var (ready, resting, away) = (bots[0], bots[1], bots[2]);
        ready.LastActivity = resting.LastActivity = DateTimeUTC.FromDateTime(now);
        away.LastActivity = DateTimeUTC.FromDateTime(now.AddDays(-20));
        Me.Friends = new(bots.Select(static bot => KeyValuePair.Create(bot.GamerId, bot)));
        Me.FriendLastTakenTimes = new() { [resting.GamerId] = DateTimeUTC.FromDateTime(now) };
        var model = new HelperSelectionModel(Mission);
        Open(model);
        Assert.True(Shows("FRIENDS (1/3)"));
        Assert.DoesNotContain(resting.DisplayWithTag, Names);

        model.HeroSortSpec!.Select(CardFilterType.Unavailable, FilterBoolean.True);
        SceneManager.Instance.PopScene();
        Settle();
        Open(model);
        Assert.Equal(bots.Select(static bot => bot.DisplayWithTag), Names.Take(3));
        Press(resting.DisplayWithTag);
        Assert.Equal(Scene.HelperSelection, Current);
        Press(away.DisplayWithTag);
        Assert.Equal(Scene.PlayerProfile, Current);
    }

    [Fact]
    public void A_list_without_a_free_friend_says_when_one_is_back_and_shows_him_then()
    {
        var friend = Game.Server.Query(static state => state.Bots.First().Card!.Clone());
        var now = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        friend.LastActivity = now;
        Me.Friends = new([KeyValuePair.Create(friend.GamerId, friend)]);
        Me.FriendLastTakenTimes = new() { [friend.GamerId] = now };
        Open(new HelperSelectionModel(Mission));
        Assert.True(Shows("FRIENDS (0/1)"));
        Assert.True(Shows("Nobody is free now. Somebody is back in 1h.\nFriends get 10 Honour."));
        Game.Sleep(TimeSpan.FromMinutes(20));
        Driver.Pass(2);
        Assert.True(Shows("Nobody is free now. Somebody is back in 40m.\nFriends get 10 Honour."));
        Game.Sleep(TimeSpan.FromMinutes(40));
        Driver.Pass(2);
        Assert.True(Shows("FRIENDS (1/1)"));
    }

    [Fact]
    public void An_open_list_follows_the_last_activity_of_a_friend()
    {
        var friend = Game.Server.Query(static state => state.Bots.First().Card!.Clone());
        friend.LastActivity = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        Me.Friends = new([KeyValuePair.Create(friend.GamerId, friend)]);
        Open(new HelperSelectionModel(Mission));
        Assert.Equal("online", Activity());
        Game.Sleep(TimeSpan.FromMinutes(20));
        Driver.Pass(1);
        Assert.Equal("Last Online: 20m Ago", Activity());

        var back = friend.Clone();
        back.LastActivity = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        Me.Friends[friend.GamerId] = back;
        Game.Sleep(TimeSpan.FromMinutes(1));
        Driver.Pass(1);
        Assert.Equal("online", Activity());

        string Activity() => Driver.Below<HelperSelectionHeroCard>().Find(card => card.PlayerNameLabel.Text == friend.DisplayWithTag)!.PlayerOnlineLabel!.Text;
    }

    [Fact]
    public void A_friend_whom_the_filter_hides_is_not_announced()
    {
        var friend = Game.Server.Query(static state => state.Bots.First().Card!.Clone());
        var now = ServerTimeManager.Instance.GetUTC();
        friend.LastActivity = DateTimeUTC.FromDateTime(now.AddDays(-20));
        Me.Friends = new([KeyValuePair.Create(friend.GamerId, friend)]);
        Me.FriendLastTakenTimes = new() { [friend.GamerId] = DateTimeUTC.FromDateTime(now) };
        Open(new HelperSelectionModel(Mission));
        Assert.True(Shows("They are all resting, or hidden by the filter.\nFriends get 10 Honour."));
    }

    [Fact]
    public void A_friend_whose_leader_was_removed_by_a_release_is_no_helper()
    {
        var friends = Game.Server.Query(static state => state.Bots.Take(2).Select(static bot => bot.Card!.Clone()).ToList());
        friends[0].LeaderConfigHeroId = "gone";
        foreach (var friend in friends) friend.LastActivity = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        Me.Friends = new(friends.Select(static friend => KeyValuePair.Create(friend.GamerId, friend)));
        Open(new HelperSelectionModel(Mission));
        Assert.True(Shows("FRIENDS (1/1)"));
    }

    private void Win(int moves) => Game.Change(player =>
    {
        (player.Profile.CompletedMissionMoves ??= [])[Mission] = moves;
        (player.Profile.HighestCompletedMissionIds ??= [])[Data.Settings.CampaignWorldId] = Mission;
    });
}
