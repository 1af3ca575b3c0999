using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Protocol.RB;
using QV.Server;

namespace QV.Tests;

public sealed class ScrollTests
{
    [Theory]
    [InlineData(true, "scroll_fire")]
    [InlineData(false, "scroll_fire", "scroll_fire")]
    [InlineData(false, "scroll_fire", "scroll_water", "scroll_dark")]
    [InlineData(false, "scroll_light")]
    [InlineData(false, "unheard_of")]
    public void A_battle_uses_up_its_scrolls_if_the_player_has_them_and_the_team_has_room(bool starts, params string[] scrolls)
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            player.Profile.Stats!.MaxScrollsPerTeam = 2;
            player.Grant([new("scroll_fire", LootItemType.Scroll, 3), new("scroll_water", LootItemType.Scroll, 1), new("scroll_dark", LootItemType.Scroll, 1)]);
        });
        var start = new StartMissionRequest("moonlit_meadow_1") { TeamIndex = 0, GroupIndex = 0, ScrollIds = [.. scrolls] };
        Assert.Equal(starts, game.Refusal(start) is null);
        Assert.Equal(starts ? 2 : 3, ProfileManager.Player.Scrolls!["scroll_fire"]);
    }

    [Fact]
    public void A_scroll_for_raids_is_refused_in_missions_and_keeps_its_price()
    {
        var book = Book.Write();
        book.Data.Scrolls["scroll_fire"].GearSituationId = Situations.Raids;
        using var game = new TestGame(options: TestContent.Options with { Content = TestContent.Pack(book) });
        game.SignIn();
        game.Change(player =>
        {
            player.Profile.Stats!.MaxScrollsPerTeam = 2;
            player.Grant(new Profile.Reward("scroll_fire", LootItemType.Scroll, 3));
            RaidSpawns.Spawn(player, Raids.PaperDragon, level: 0);
        });
        Assert.NotNull(game.Refusal(new StartMissionRequest("moonlit_meadow_1") { TeamIndex = 0, GroupIndex = 0, ScrollIds = ["scroll_fire"] }));
        Assert.Equal(3, ProfileManager.Player.Scrolls!["scroll_fire"]);
        Assert.Null(game.Refusal(new RBBattleStartRequest(ProfileManager.Player.RaidBosses![0].Id,
            isPowerAttack: false)
        { TeamIndex = 0, GroupIndex = 0, ScrollIds = ["scroll_fire"] }));
        Assert.Equal(2, ProfileManager.Player.Scrolls["scroll_fire"]);
    }
}
