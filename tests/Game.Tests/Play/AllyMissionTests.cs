using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Vip;
using QV.Server;
using static QV.AllyMissionManager;

namespace QV.Tests;

public sealed class AllyMissionTests : ScreenTest
{
    private const string Mission = "fetch_props", Friend = "bot_osric";

    public AllyMissionTests()
    {
        World.Service<AutomaticModals>().Muted.Add(ModalOrder.RankUp);
        Game.Change(player => player.Stats.Level = 5);
        Open(new ActivityMapModel());
    }

    private AllyMissionState State => AllyMissionManager.Instance.GetCurrentState(Mission);

    [Fact]
    public void An_ally_is_sent_and_paid_once_though_both_responses_are_lost()
    {
        Game.Server.Faults.Inject(FaultKind.LoseResponse, ProtocolConstants.StartAllyMissionUrl);
        var gold = Me.Currencies!["gold"].Amount;
        Send();
        Assert.Equal((AllyMissionState.InProgress, gold - 100), (State, Me.Currencies["gold"].Amount));
        var rewards = Me.AllyMissions![Mission].Rewards!.Where(reward => reward.Id == "gold").Sum(reward => reward.Amount);

        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Assert.True(Shows("ON MISSION"));
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(31);
        Game.Poll();
        Driver.Until(() => Shows("MISSION COMPLETE"), "the ally's return");
        Game.Server.Faults.Inject(FaultKind.LoseResponse, ProtocolConstants.ClaimAllyMissionUrl);
        Press("THANK ALLY");
        Assert.Equal((AllyMissionState.Cooldown, gold - 100 + rewards, 10), (State, Me.Currencies["gold"].Amount, Me.Currencies["honor"].Amount));
    }

    [Fact]
    public void A_free_mission_needs_no_currency()
    {
        static void MakeFree(Data data) => (data.AllyMissions[Mission].CostCurrencyId, data.AllyMissions[Mission].CostCurrencyAmount) = ("", 0);
        MakeFree(Data);
        Game.Server.Change(static state => MakeFree(state.Config));
        Send();
        Assert.Equal(AllyMissionState.InProgress, State);
    }

    [Fact]
    public void A_mission_that_was_claimed_on_another_device_leaves_no_window_behind()
    {
        Send();
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(31);
        Game.Poll();
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Game.Send(new ClaimAllyMissionRequest(Mission, thankAlly: false));
        Press("THANK ALLY");
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void The_rewards_can_be_claimed_after_a_release_without_the_allys_leader()
    {
        Game.Send(new StartAllyMissionRequest(Mission, Friend));
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(31);
        Game.Change(static player => player.AllyMissions[Mission].Ally!.LeaderConfigHeroId = "gone");
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Press("THANK ALLY");
        Assert.Equal(AllyMissionState.Cooldown, State);
    }

    [Fact]
    public void The_choice_of_an_ally_closes_if_a_new_release_lacks_the_mission()
    {
        Open(new AllyMissionAllySelectionModel(Mission));
        Open(new AllyMissionPrepModel(Me.Friends![Friend], Mission));
        Data.AllyMissions.Remove(Mission);
        SceneManager.Instance.ConfigChanged();
        Settle();
        Assert.Equal(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void An_ally_who_has_ended_the_friendship_can_not_be_sent()
    {
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Press("Osric Quill");
        Game.Server.Change(state => state.Find(Me.BasicInfo!.GamerId)!.Friends.Remove(Friend));
        Press("DISPATCH ALLY");
        Assert.True(Shows("Ally has removed you as a friend"));
        Press("OK");
        Assert.Equal((AllyMissionState.Available, Scene.ActivityMap), (State, SceneManager.Instance.CurrentScene));
    }

    [Fact]
    public void An_ally_on_a_mission_can_not_be_sent_on_another()
    {
        Send();
        AllyMissionManager.Instance.OnAllyMissionPressed("beacon_watch");
        Settle();
        Assert.False(Shows("Osric Quill"));
        Assert.True(Shows("FRIENDS (2/3)"));
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new StartAllyMissionRequest("beacon_watch", Friend)));
    }

    [Fact]
    public void An_ally_can_go_on_another_mission_once_the_rewards_of_the_last_one_are_claimed()
    {
        Game.Send(new StartAllyMissionRequest(Mission, Friend));
        AllyMissionManager.Instance.OnAllyMissionPressed("beacon_watch");
        Settle();
        Assert.False(Shows("Osric Quill"));
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.SyncClock();
        Driver.Until(() => Shows("Collect Your Rewards"), "the ally's return");
        Press("Osric Quill");
        Press("THANK ALLY");
        Assert.Equal(Scene.AllyMissionAllySelection, SceneManager.Instance.CurrentScene);
        Driver.Until(() => !Shows("Collect Your Rewards"), "the list to notice it");
        Press("Osric Quill");
        Assert.Equal(Scene.AllyMissionPrep, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_list_of_friends_only_shows_those_as_away_who_are_still_on_a_mission()
    {
        Game.Send(new StartAllyMissionRequest(Mission, Friend));
        Open(NavigationUtil.Need("FriendManagement"));
        Assert.True(Shows("ON MISSION"));
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(31);
        Game.SyncClock();
        LookAway();
        Assert.False(Shows("ON MISSION"));
    }

    [Theory]
    [InlineData(Mission, 45, true, false)]
    [InlineData(Mission, 45, false, true)]
    [InlineData("beacon_watch", 155, true, true)]
    [InlineData("beacon_watch", 245, true, false)]
    public void Subscribers_friends_rest_half_as_long_but_never_return_early(string mission, int minutes, bool subscribes, bool rests)
    {
        if (subscribes) Game.Send(new VipActivateTrialRequest());
        Game.Send(new StartAllyMissionRequest(mission, Friend));
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(minutes);
        Game.Poll();
        Assert.Equal(rests, Me.Friends![Friend].IsResting(Data, Me));
        Game.Send(new ClaimAllyMissionRequest(mission, thankAlly: false));
        Assert.Equal(rests ? ErrorReason.RequestSpecific : null, Game.Refusal(new StartAllyMissionRequest("paint_scenery", Friend)));
    }

    [Fact]
    public void A_guild_mate_goes_without_being_a_friend_and_gets_the_thanks()
    {
        var playerId = Me.BasicInfo!.GamerId;
        using var other = TestGame.Start(Game.Server);
        var mate = Me.BasicInfo!.GamerId;
        using var entered = World.Enter();
        Game.Server.Change(state =>
        {
            var guild = Membership.Create(state.Find(mate)!,
                new GuildInfo("lamps", DateTimeUTC.Epoc, "The Lamps", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));
            guild.Add(state.Find(playerId)!, GuildMemberType.Member1);
        });
        Game.Poll();
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Assert.True(Shows("GUILD MEMBERS (1/1)"));
        Press(Me.GuildMembers!.Single(member => member.GamerId == mate).Display);
        Press("DISPATCH ALLY");
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(31);
        Game.Poll();
        Game.Send(new ClaimAllyMissionRequest(Mission, thankAlly: true));
        Assert.Equal((0, 10), (Me.Currencies!["honor"].Amount, Game.Server.Query(state => state.Find(mate)!.AmountOf("honor"))));
    }

    [Fact]
    public void A_mission_tells_when_its_event_begins()
    {
        During("soon", begins: 3600, ends: 7200);
        Data.Events["soon"].PreviewStartTime = DateTimeUTC.Epoc;
        Data.AllyMissions[Mission].Gate2 = new() { Event = new(["soon"], EventPhases.PreviewMainRecap) };
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Assert.True(Driver.Below<Vantorial.Engine.Label>().Exists(static label => label.Text.StartsWith("Starts: ", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(0, 7200, "Available in: {0}")]
    [InlineData(0, 60, "Mission Closed")]
    [InlineData(-7200, -3600, "Mission Closed")]
    public void A_cooldown_only_counts_if_the_mission_opens_again_after_it(double begins, double ends, string sign)
    {
        During("show", begins, ends, margin: 7200);
        Data.AllyMissions[Mission].Gate2 = new() { Event = new(["show"], EventPhases.PreviewMainRecap) };
        Me.AllyMissions = new() { [Mission] = new(Mission, inProgress: false, DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddMinutes(5))) };
        var symbols = new TemplateSymbols();
        var view = SceneManager.Instance.SceneController!.SceneObject.Add<AllyMissionView>();
        view.Setup(Data.AllyMissions[Mission], null, []);
        view.DeliverImplicits(symbols);
        Assert.Equal((sign, sign), ($"{symbols["sign.status"]}", $"{symbols["allymission.countdown.format"]}"));
    }

    [Fact]
    public void A_mission_that_closes_while_the_player_chooses_says_so()
    {
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Press("Osric Quill");
        Game.Server.Change(static state => state.Config.AllyMissions[Mission].Gate2 = new() { Event = new(["yesterday"], EventPhases.Main) });
        Press("DISPATCH ALLY");
        Assert.True(Shows($"{Data.AllyMissions[Mission].Display} is closed now."));
    }

    [Theory]
    [InlineData(false, -1, "Available")]
    [InlineData(false, 1, "Cooldown")]
    [InlineData(true, 1, "InProgress")]
    [InlineData(true, -1, "Completed")]
    public void The_state_follows_from_the_ally_and_the_time(bool hasAlly, int end, string state)
    {
        Me.AllyMissions = new() { [Mission] = new(Mission, inProgress: false, DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(end))) };
        if (hasAlly) Me.AllyMissions[Mission].Ally = new() { GamerId = Friend };
        Assert.Equal(state, $"{State}");
    }

    private void Send()
    {
        AllyMissionManager.Instance.OnAllyMissionPressed(Mission);
        Settle();
        Press("Osric Quill");
        Press("DISPATCH ALLY");
    }
}
