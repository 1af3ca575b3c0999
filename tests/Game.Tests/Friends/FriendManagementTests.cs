using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class FriendManagementTests : ScreenTest
{
    private const int Requests = 3;

    private readonly List<SocialBasicInfo> _bots;

    public FriendManagementTests()
    {
        _bots = Game.Server.Query(static state => state.Bots.Take(Requests + 2).Select(static bot => bot.Card!).ToList());
        Game.Change(player =>
        {
            player.FriendRequests.AddRange(_bots.Take(Requests).Select(bot => new InboxFriendRequest(bot, player.Game.Time)));
            foreach (var bot in _bots.Skip(Requests)) player.Friends[bot.GamerId] = bot;
        });
    }

    [Fact]
    public void Requests_move_to_the_friends_or_disappear()
    {
        OpenFriends();
        Assert.True(Shows($"PENDING REQUESTS (3/{Data.Settings.MaxFriendInvites})"));
        var (accepted, rejected) = (Cards<FriendRequestsHeroCard>()[0], Cards<FriendRequestsHeroCard>()[1]);
        var (friend, stranger) = (accepted.Player!.GamerId, rejected.Player!.GamerId);
        // Both answers are under way at the same time.
        accepted.AcceptButton.SimulateClick(trackAnalytics: false);
        rejected.RejectButton.SimulateClick(trackAnalytics: false);
        Settle();
        Assert.True(Me.Friends!.ContainsKey(friend));
        Assert.False(Me.Friends.ContainsKey(stranger));
        Assert.True(Shows($"PENDING REQUESTS (1/{Data.Settings.MaxFriendInvites})") && Shows($"FRIENDS (3/{Me.MaxFriends})"));

        Press("REJECT ALL");
        Assert.Empty(Me.FriendRequests!);
        Assert.False(Shows("REJECT ALL"));
    }

    [Fact]
    public void An_accepted_request_fetches_the_news_at_once()
    {
        Data.PollSettings.SocialIntervalFrequentSeconds = 10_000;
        OpenFriends();
        Cards<FriendRequestsHeroCard>()[0].AcceptButton.SimulateClick(trackAnalytics: false);
        Driver.Until(static () => PollingManager.Instance.GetPollingModule<SocialPoll>()!.IsPolling, "a poll");
        Assert.Equal(3, Me.Friends!.Count);
    }

    [Fact]
    public void Rejecting_all_requests_spares_a_friend_who_was_just_accepted()
    {
        OpenFriends();
        var accepted = Cards<FriendRequestsHeroCard>()[0];
        var friend = accepted.Player!.GamerId;
        accepted.AcceptButton.SimulateClick(trackAnalytics: false);
        Driver.Below<FriendRequestsController>().Single().RejectAllButton.SimulateClick(trackAnalytics: false);
        Settle();
        Assert.True(Me.Friends!.ContainsKey(friend));
        Assert.Empty(Me.FriendRequests!);
    }

    [Fact]
    public void A_request_is_answered_only_once()
    {
        var request = Me.FriendRequests![0];
        OpenFriends();
        var card = Cards<FriendRequestsHeroCard>().Single(card => card.Player!.GamerId == request.Inviter.GamerId);
        card.AcceptButton.SimulateClick(trackAnalytics: false);
        card.Button.SimulateClick(trackAnalytics: false);
        Settle();
        Assert.Equal(Scene.FriendManagement, SceneManager.Instance.CurrentScene);
        Open(PlayerProfileSceneModel.ViewProfileWithFriendRequest(request, request.Inviter));
        Assert.False(Shows("ACCEPT"));
    }

    [Fact]
    public void Requests_show_when_their_senders_were_last_online()
    {
        Game.Change(static player => player.FriendRequests[0].Inviter.LastActivity = Config.DateTimeUTC.Epoc);
        Game.Poll();
        var sender = Me.FriendRequests![0].Inviter;
        Assert.Equal(Game.Server.Query(state => state.FindCard(sender.GamerId)!.LastActivity), sender.LastActivity);
    }

    [Fact]
    public void A_request_that_can_not_be_accepted_stays()
    {
        Game.Change(static player => player.Stats.MaxFriends = player.Friends.Count);
        OpenFriends();
        var card = Cards<FriendRequestsHeroCard>()[0];
        card.AcceptButton.SimulateClick(trackAnalytics: false);
        Settle();
        Press("OK");
        Assert.Equal(Requests, Me.FriendRequests!.Count);
        Assert.False(card.AcceptButton.Disabled);
    }

    [Fact]
    public void A_player_is_found_by_name_in_any_letter_case()
    {
        OpenFriends();
        var field = Driver.Below<InputField>().Single();
        field.Text = "Nobody at all";
        Press("SEARCH");
        Assert.True(Shows("FRIEND NOT FOUND"));
        Press("Continue");
        field.Text = $" {Me.BasicInfo!.Display} ";
        Press("SEARCH");
        Assert.True(Shows("CANNOT ADD FRIEND"));
        Press("Continue");
        field.Text = "JUNIPER vale";
        field.Edit();
        World.Type(Key.Enter);
        Settle();
        Assert.Equal(Scene.PlayerProfile, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("Juniper Vale"));
    }

    [Fact]
    public void A_friend_is_removed_on_the_profile_that_the_cross_opens()
    {
        Game.Change(static player => player.FriendRequests.Clear());
        OpenFriends();
        var friend = Cards<AlliesListHeroCard>()[0];
        Assert.Equal(0, friend.RemoveButton.Transform.LocalScale.X);
        Driver.Below<AlliesListController>().Single().EditButton.SimulateClick(trackAnalytics: false);
        Settle();
        Assert.True(Shows("REMOVE FRIENDS"));
        friend.RemoveButton.SimulateClick(trackAnalytics: false);
        Settle();
        Press("FRIENDS");
        Press("REMOVE");
        SceneManager.Instance.PopScene();
        Settle();
        Assert.True(Shows($"FRIENDS (1/{Me.MaxFriends})"));
    }

    [Fact]
    public void The_order_survives_a_visit_to_a_friend_only()
    {
        Game.Change(static player => player.FriendRequests.Clear());
        var model = OpenFriends();
        model.FriendsSorter!.SetSortType(Config.SortType.Power, makeDefault: false);
        Cards<AlliesListHeroCard>()[0].Button.SimulateClick(trackAnalytics: false);
        Settle();
        Assert.Equal(Scene.PlayerProfile, SceneManager.Instance.CurrentScene);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Config.SortType.Power, model.FriendsSorter.SelectedSortType);

        SceneManager.Instance.PushScene(new MessageCenterSceneModel());
        Settle();
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Config.SortType.LastOnline, model.FriendsSorter.SelectedSortType);
    }

    private FriendManagementModel OpenFriends()
    {
        var model = new FriendManagementModel();
        Open(model);
        return model;
    }

    private List<T> Cards<T>() where T : PlayerCard => Driver.Below<T>();
}
