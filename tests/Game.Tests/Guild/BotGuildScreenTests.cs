using QV.Config;

namespace QV.Tests;

public sealed class BotGuildScreenTests : ScreenTest
{
    [Fact]
    public void Every_guild_of_bots_opens_and_one_lets_the_player_in()
    {
        Game.Change(static player => player.Stats.Level = 4);
        Open(new MainMenuSceneModel());
        foreach (var guild in Game.Server.Query(static state => state.Rules.Guilds.ConvertAll(static guild => guild.Info)))
        {
            Open(GuildDetailsSceneModel.ViewPublicGuild(guild.Display));
            Assert.True(Shows(guild.Description));
            Assert.Equal(guild.JoinType == GuildJoinType.AutoJoin, Shows("JOIN GUILD"));
            SceneManager.Instance.PopScene();
            Settle();
        }
        Open(GuildDetailsSceneModel.ViewPublicGuild("the loose buttons"));
        Press("JOIN GUILD");
        Press("ALL RIGHT");
        Assert.Equal(Scene.GuildChat, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }
}
