using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class PlayerProfileTests : ScreenTest
{
    [Fact]
    public void Every_bot_has_a_profile_and_a_collection()
    {
        Open(new MainMenuSceneModel());
        foreach (var bot in Game.Server.Query(state => state.Bots.Select(bot => bot.Card!).ToList()))
        {
            Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
            Assert.True(Shows(bot.Display));
            var shown = ((PlayerProfileSceneModel)SceneManager.Instance.CurrentSceneModel).Player!;
            Assert.NotEqual("", shown.Bio!.DescriptionDisplay);
            Assert.NotEqual(Data.GuildSettings.UnknownLocationId, shown.Bio.LocationId);
            Assert.NotEmpty(ProfileFeaturedHeroesView.FeaturedHeroesOf(shown));
            Driver.Below<ProfileCollectionView>().Single().CollectionButton.SimulateClick(trackAnalytics: false);
            Settle();
            Assert.Equal(Scene.Collection, SceneManager.Instance.CurrentScene);
            Return(times: 2);
        }
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_profile_opens_by_name()
    {
        Open(new MainMenuSceneModel());
        var mine = (PlayerProfileSceneModel)NavigationUtil.Need($"PlayerProfile/{Me.BasicInfo!.Display}");
        Assert.Same(Me, mine.Player);
        Open(NavigationUtil.Need("PlayerProfile/juniper vale"));
        Assert.True(Shows("Juniper Vale"));
    }

    [Fact]
    public void The_profile_of_a_player_who_is_gone_closes_again()
    {
        Open(new MainMenuSceneModel());
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithDisplayName("Nobody"));
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_own_profile_has_a_page_for_each_free_place_of_a_featured_hero()
    {
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewMyProfile());
        var pager = Driver.Below<ProfileFeaturedHeroesView>().Single().ScrollRect;
        Assert.Equal(5, pager.PageCount);
        Assert.False(Shows("ADD FRIEND"));
        pager.GoToPage(1, snap: true);
        Settle();
        Press("Featured hero");
        Assert.Equal(Scene.TeamAddHeroSelection, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_friendship_begins_and_ends_on_a_profile()
    {
        var bot = Game.Server.Query(state => state.Bots.First(bot => !Me.Friends!.ContainsKey(bot.Id)).Card!);
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
        Press("ADD FRIEND");
        Assert.True(Shows("SENT"));
        Return(times: 1);

        Game.Change(player => Friend(player, bot.GamerId));
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
        Press("FRIENDS");
        Press("REMOVE");
        Assert.True(Shows("ADD FRIEND"));
        Assert.DoesNotContain(bot.GamerId, Me.Friends!.Keys);
    }

    [Fact]
    public void A_request_is_answered_on_the_profile_that_it_opens()
    {
        var bots = Game.Server.Query(state => state.Bots.Where(bot => !Me.Friends!.ContainsKey(bot.Id)).Take(2).Select(bot => bot.Card!).ToList());
        Game.Change(player => player.FriendRequests.AddRange(bots.Select(bot => new InboxFriendRequest(bot, player.Game.Time))));
        Open(new MainMenuSceneModel());
        foreach (var (bot, answer) in bots.Zip(["ACCEPT", "REJECT"]))
        {
            Open(PlayerProfileSceneModel.ViewProfileWithFriendRequest(Me.FriendRequests!.Single(request => request.Inviter.GamerId == bot.GamerId), bot));
            Press(answer);
            Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
            Assert.Equal(answer == "ACCEPT", Me.Friends!.ContainsKey(bot.GamerId));
        }
        Assert.Empty(Me.FriendRequests!);
    }

    private static void Friend(Server.Player player, string gamerId)
    {
        player.FriendRequests.Clear();
        player.Friends[gamerId] = player.Game.Find(gamerId)!.Card!;
    }

    private void Return(int times)
    {
        for (; times > 0; times--)
        {
            SceneManager.Instance.PopScene();
            Settle();
        }
    }
}
