using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins the season again for the player's guild: without trophies, and with a new match.</summary>
public sealed class GuildWarResetSeason : Handler<GuildWarResetSeasonRequest, GuildWarResetSeasonResponse>
{
    public override GuildWarResetSeasonResponse Handle(GuildWarResetSeasonRequest request, Player player)
    {
        var (game, guild) = (player.Game, DebugGuilds.Require(player));
        var activity = game.Config.GuildWarActivities.GetValueOrDefault(request.ActivityId) ?? throw new Refusal($"there is no guild war {request.ActivityId}");
        if (GuildWarCalendar.At(activity, game) is { } calendar)
        {
            var season = game.Shared<GuildWarSeason>(calendar.Season);
            season.Trophies.Remove(guild.Info.GuildId);
            season.Matches.Remove(guild.Info.GuildId);
            foreach (var member in guild.Members.Keys) season.Fighters.Remove(member);
        }
        player.Profile.GuildWars?.Remove(request.ActivityId);
        player.UpdateGuildWars();
        return new();
    }
}
