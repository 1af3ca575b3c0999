namespace QV.Tests;

public class PlaceTests
{
    [Fact]
    public void Places_are_found_by_name_and_strange_ones_do_no_harm()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        var hero = ConfigManager.Data.Heroes.Keys.First();
        var cases = new Dictionary<string, Scene?>
        {
            ["MainMenu/anything"] = Scene.MainMenu,
            ["mainmenu"] = null,
            [$"HeroDetails/{hero}/30"] = Scene.HeroDetails,
            [$"HeroDetails/{hero}/30:2"] = Scene.HeroDetails,
            [$"HeroDetails/{hero}/x"] = null,
            ["HeroDetails/nobody/1"] = null,
            ["Store/Gem"] = Scene.StoreGems,
            ["Store/gem"] = Scene.StoreCurrencies,
            ["CampaignMap"] = Scene.CampaignMap,
            ["GuildChat"] = Scene.GuildLanding,
        };
        Assert.Equal(cases.Values, cases.Keys.Select(place => NavigationUtil.ModelForSceneLocation(place)?.Scene));
        foreach (var name in NavigationUtil.Names)
            foreach (var argument in new[] { "", "/", "/////", "/a/b/c:d", "/../..", "/99999999999999999999" }) NavigationUtil.ModelForSceneLocation(name + argument);
    }
}
