using QV.Profile;
using QV.Protocol.Leaderboard;
using QV.Wire;

namespace QV;

/// <summary>The guilds of a division.</summary>
public sealed class GuildLeaderboardDataSource : StandingsSource<GuildLeaderboardFetchResponse, GuildLeaderboardPositionInfo>
{
    private GuildLeaderboardDataSource(string leaderboardId) : base(ConfigManager.Data.GuildLeaderboards[leaderboardId]) { }

    /// <summary>Begins with the page around a guild.</summary>
    public static GuildLeaderboardDataSource SourceByGuild(string leaderboardId, string guildId)
    {
        var source = new GuildLeaderboardDataSource(leaderboardId);
        var isOwn = ProfileManager.Player is { InGuild: true } player && player.GuildBasicInfo?.GuildId == guildId;
        var info = isOwn ? GuildLeaderboardUtils.GetLeaderboardInfo(leaderboardId, ProfileManager.Player, ConfigManager.Data) : default;
        if (info.IsProvisionalLeague) source.BeginProvisional(info.League);
        else source.BeginWith(new GuildLeaderboardFetchGuildRequest(leaderboardId) { GuildId = guildId }, info.League);
        return source;
    }

    /// <summary>Begins at the top of a league's first division.</summary>
    public static GuildLeaderboardDataSource SourceByLeaderboard(string leaderboardId, string leagueId)
    {
        var source = new GuildLeaderboardDataSource(leaderboardId);
        source.BeginWith(new GuildLeaderboardFetchPageRequest(leaderboardId) { GuildLeaderboardLeagueId = leagueId, DivisionId = 0 },
            source.Leaderboard.FindLeague(leagueId));
        return source;
    }

    protected override IRequest<GuildLeaderboardFetchResponse> RequestPage(string page) =>
        new GuildLeaderboardFetchPageRequest(Leaderboard.LeaderboardId) { GuildLeaderboardLeagueId = LeagueId, DivisionId = DivisionId, PageId = page };
}
