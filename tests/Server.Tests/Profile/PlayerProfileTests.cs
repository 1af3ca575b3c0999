using QV.Profile;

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
            Press("COLLECTION");
            Assert.Equal(Scene.Collection, SceneManager.Instance.CurrentScene);
            Return(times: 2);
        }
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

    private void Return(int times)
    {
        for (; times > 0; times--)
        {
            SceneManager.Instance.PopScene();
            Settle();
        }
    }
}
