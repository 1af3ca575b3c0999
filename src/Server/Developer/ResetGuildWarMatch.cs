using QV.Config;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins a new match at any time. Players without a guild join one of bots.</summary>
public sealed class ResetGuildWarMatch : Handler<GuildWarResetMatchRequest, GuildWarResetMatchResponse>
{
    public override GuildWarResetMatchResponse Handle(GuildWarResetMatchRequest request, Player player)
    {
        var game = player.Game;
        if (!game.Config.GuildWarActivities.TryGetValue(request.ActivityId, out var activity)) throw new Refusal($"there is no guild war {request.ActivityId}");
        if (player.FindGuild() is not { } guild)
        {
            guild = game.Rules.Guilds.Select(other => game.FindShared<Guild>(other.Info.GuildId)).OfType<Guild>().MinBy(static other => other.Members.Count)!;
            guild.Add(player, GuildMemberType.Member1);
        }
        player.UpdateGuildWars();
        var calendar = GuildWarCalendar.At(activity, game);
        if (calendar is not { IsMatchTime: true }) calendar = new($"{activity.GuildWarActivityId}/debug", game.Now, 1, game.Now);
        var opponents =
            game.FindShared<Guild>(game.Pick([.. game.Rules.Guilds.Select(static other => other.Info.GuildId).Where(other => other != guild.Info.GuildId)]))!;
        game.Shared<GuildWarSeason>(calendar.Season).Fighters.Remove(player.Id);
        var id = GuildWarDraw.Begin(activity, calendar, guild, opponents, game, isRehearsal: true);
        player.UpdateStandings();
        player.Show(id, game.FindShared<SharedGuildWar>(id)!);
        // The match has given the guild a place.
        if (activity.FindLeaderboard(game) is { } leaderboard)
            player.Profile.GuildWars![request.ActivityId].Positions = GuildWarStandings.Around(player, guild, leaderboard, calendar.Start);
        return new();
    }
}
