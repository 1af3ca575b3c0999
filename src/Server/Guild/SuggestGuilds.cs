using QV.Protocol.Guild;

namespace QV.Server;

/// <summary>Suggests guilds that the player could join, others each time.</summary>
public sealed class SuggestGuilds : Handler<GuildSuggestionsRequest, GuildSuggestionsResponse>, IQuery
{
    private const int MaxGuilds = 10;

    public override GuildSuggestionsResponse Handle(GuildSuggestionsRequest request, Player player)
    {
        var (settings, locations) = (player.Game.Config.GuildSettings, player.Game.Config.Locations);
        var isAny = request.LocationId == settings.AnyLocationId || request.LocationId == settings.UnknownLocationId
            || !locations.ContainsKey(request.LocationId);
        return new([.. player.Game.FindOpenGuilds(isAny ? "" : request.LocationId, MaxGuilds).Select(player.Show)]);
    }
}
