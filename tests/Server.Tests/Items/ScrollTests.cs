using QV.Config;
using QV.Protocol;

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
        Assert.Equal(starts ? 2 : 3, ProfileManager.Player!.Scrolls!["scroll_fire"]);
    }
}
