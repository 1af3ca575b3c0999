using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>How guilds compete on leaderboards: they score what their members score.</summary>
internal static class GuildCompetition
{
    public static void Contribute(this Guild guild, Player player, long points, ILeaderboard leaderboard, Season season)
    {
        var (id, game) = (guild.Info.GuildId, player.Game);
        game.Standings.Score(id, points, leaderboard, season, () => guild.LeagueOf(leaderboard, game), static () => 0);
        game.Credit(id, player.Id, points, leaderboard, season.Id);
    }

    /// <summary>Returns the league in which the guild begins its next season.</summary>
    public static string LeagueOf(this Guild guild, ILeaderboard leaderboard, GameState game) =>
        game.FindNearestLeague(leaderboard, guild.ProvisionalLeagues.GetValueOrDefault(leaderboard.LeaderboardId), 0).LeaderboardLeagueId;

    /// <summary>Updates the guild's places, which all members see.</summary>
    public static void ShowStandings(this Guild guild, Player member)
    {
        var (game, info) = (member.Game, guild.Info);
        OrderedMap<string, Profile.GuildLeaderboard> places = [];
        OrderedMap<GuildLeaderboardDivision, List<GuildLeaderboardPositionInfo>> top = [];
        foreach (var leaderboard in game.Config.GuildLeaderboards.Values)
        {
            var id = leaderboard.LeaderboardId;
            if (!game.Ranks(leaderboard)) continue;
            var division = game.FindVisibleSeason(leaderboard) is { } season ? game.Standings.FindDivisionOf(info.GuildId, leaderboard, season) : null;
            if (division is not null)
            {
                guild.LetBotsScore(division, leaderboard, game);
                places[id] = game.Describe(info.GuildId, leaderboard, division);
            }
            else guild.ProvisionalLeagues[id] = guild.LeagueOf(leaderboard, game);
            if (leaderboard.TopN == 0 || game.FindSeason(leaderboard) is not { } latest) continue;
            division ??= leaderboard.TopLeagueId is { Length: > 0 } league ? game.Standings.FindDivision(leaderboard, latest, league, 0) : null;
            if (division is null) continue;
            top[new(id, division.League, division.Number)] = [.. game.Standings.ReadAfter(null, leaderboard.TopN, division, leaderboard)
                .Select(entry => member.ShowGuild(entry))];
        }
        info.GuildLeaderboards = places;
        member.Profile.GuildLeaderboardTopN = top;
    }

    /// <summary>Returns the places of a guild, for the profiles of its members that others see.</summary>
    public static OrderedMap<string, Profile.GuildLeaderboard> FindStandingsOf(this Player reader, Guild guild)
    {
        var (game, id) = (reader.Game, guild.Info.GuildId);
        OrderedMap<string, Profile.GuildLeaderboard> places = [];
        foreach (var leaderboard in game.Config.GuildLeaderboards.Values)
            if (game.FindVisibleSeason(leaderboard) is { } season
                && game.FindDivisionWith(id, reader.FindGuild()?.Info.GuildId, leaderboard, season) is { } division)
                places[leaderboard.LeaderboardId] = game.Describe(id, leaderboard, division);
        return places;
    }

    private static Profile.GuildLeaderboard Describe(this GameState game, string guildId, ILeaderboard leaderboard, Division division)
    {
        var standing = game.Standings.FindStanding(division, leaderboard, guildId)!.Value;
        return new(leaderboard.LeaderboardId, game.Standings.CountEntrants(division, leaderboard),
            game.Standings.PositionOf(standing, division, leaderboard), standing.Score, game.UnixSeconds >= division.Ends)
        {
            GuildLeaderboardLeagueId = game.FindNearestLeague(leaderboard, division.League, standing.Score).LeaderboardLeagueId,
            DivisionId = division.Number,
        };
    }

    public static GuildLeaderboardPositionInfo ShowGuild(this Player reader, Standings.Entry entry) =>
        new(entry.Standing.Score) { GuildInfo = reader.Game.Troupes.Show(entry.Standing.Entrant, reader) };

    extension(Guild guild)
    {
        private OrderedMap<string, string> ProvisionalLeagues => guild.Info.ProvisionalGuildLeaderboardPlacements ??= [];
    }
}
