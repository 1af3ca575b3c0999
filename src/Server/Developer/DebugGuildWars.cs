using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>The player's guild wars, for developers.</summary>
internal static class DebugGuildWars
{
    public static GuildWarInfo RequireWar(Player player, string activityId) =>
        player.Profile.GuildWars?.GetValueOrDefault(activityId) ?? throw new Refusal($"the player takes part in no guild war {activityId}");

    /// <exception cref="Refusal">There is no match now.</exception>
    public static (string Id, SharedGuildWar Match) RequireMatch(Player player, string activityId) =>
        RequireWar(player, activityId).CurrentMatch is { MatchId: var id } && player.Game.FindShared<SharedGuildWar>(id) is { } match
            && match.SideOf(player.Id) is not null ? (id, match) : throw new Refusal("the player's guild has no match now");

    public static void EndMatch(Player player, string activityId, TimeSpan delay)
    {
        var (game, (id, match)) = (player.Game, RequireMatch(player, activityId));
        var end = game.Now + delay;
        match.EndTime = DateTimeUTC.FromDateTime(end);
        game.Cancel<EndGuildWarMatch>(id);
        game.PlanAt<EndGuildWarMatch>(id, end.UnixSeconds);
        game.PerformDue(id);
        player.Show(id, match);
    }
}
