using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Guilds score what their members score. After each season, every member who took part is paid.</summary>
internal static class GuildCompetition
{
    public static void Contribute(this Guild guild, Player player, long points, ILeaderboard leaderboard, Season season)
    {
        player.Game.Standings.Score(guild.Info.GuildId, points, leaderboard, season, () => guild.LeagueOf(leaderboard, player.Game), static () => 0);
        guild.Credit(player, points, leaderboard, season);
    }

    /// <summary>Notes what a member has done for the guild. Everybody who has taken part is paid after the season.</summary>
    public static void Credit(this Guild guild, Player player, long points, ILeaderboard leaderboard, Season season) =>
        player.Game.Database.Run("""
            INSERT INTO contributions (leaderboard, season, guild, player, score, reached) VALUES (?1, ?2, ?3, ?4, ?5, ?6)
            ON CONFLICT (leaderboard, season, guild, player) DO UPDATE SET score = score + ?5, reached = ?6
            """, leaderboard.LeaderboardId, season.Id, guild.Info.GuildId, player.Id, points, player.Game.UnixSeconds);

    /// <summary>Returns the league in which the guild begins its next season.</summary>
    public static string LeagueOf(this Guild guild, ILeaderboard leaderboard, GameState game) =>
        game.FindNearestLeague(leaderboard, guild.ProvisionalLeagues.GetValueOrDefault(leaderboard.LeaderboardId), 0).LeaderboardLeagueId;

    /// <summary>Pays the player's part of the seasons that have ended. Those who lead the guild then get the leader's rewards too.</summary>
    public static void PayGuildSeasons(this Player player)
    {
        var game = player.Game;
        foreach (var (id, seasonId, guildId, leagueId, number) in game.Database.All("""
            SELECT c.leaderboard, c.season, c.guild, s.league, s.division FROM contributions c
            JOIN standings s ON s.leaderboard = c.leaderboard AND s.season = c.season AND s.entrant = c.guild
            JOIN divisions d ON d.leaderboard = s.leaderboard AND d.season = s.season AND d.league = s.league AND d.number = s.division
            WHERE c.player = ?1 AND c.paid = 0 AND d.closes <= ?2 ORDER BY c.season
            """, static row => (row.GetString(0), row.GetInt64(1), row.GetString(2), row.GetString(3), row.GetInt32(4)), player.Id, game.UnixSeconds))
        {
            game.Database.Run("UPDATE contributions SET paid = 1 WHERE leaderboard = ?1 AND season = ?2 AND guild = ?3 AND player = ?4", id, seasonId,
                guildId, player.Id);
            if (!game.Config.GuildLeaderboards.TryGetValue(id, out var leaderboard)) continue;
            var isWar = game.Standings.RulesOf(leaderboard).Source == ScoreSource.GuildWars;
            if (isWar) GuildWarStandings.Settle(GuildWarCalendar.IdOf(id, seasonId), game);
            if (game.Standings.FindDivision(leaderboard, Season.Endless with { Id = seasonId }, leagueId, number) is not { } division) continue;
            var standing = game.Standings.FindStanding(division, leaderboard, guildId)!.Value;
            var (position, entrants) = (game.Standings.PositionOf(standing, division, leaderboard), game.Standings.CountEntrants(division, leaderboard));
            var league = (GuildLeaderboardLeague)game.FindNearestLeague(leaderboard, leagueId, standing.Score);
            var next = Competition.Next(leaderboard, league, position, entrants, out var ending);
            var guild = game.FindShared<Guild>(guildId);
            // The first member who is paid moves the guild.
            if (guild is not null && game.Database.Run("UPDATE standings SET paid = 1 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3 AND paid = 0",
                id, seasonId, guildId) > 0)
            {
                guild.ProvisionalLeagues[id] = next;
                if (isWar && league.RibbonForPosition(position)?.RewardFrameAssetId is { Length: > 0 } frame) guild.Info.FrameAssetId = frame;
            }
            var isLeader = guild?.Members.GetValueOrDefault(player.Id)?.MemberType == game.Config.GuildSettings.GuildLeaderType;
            var ribbon = league.RibbonForPosition(position);
            player.SendSeasonLetter(leaderboard, league, position, [.. ribbon?.MemberRewards ?? [], .. isLeader ? ribbon?.LeaderRewards ?? [] : []],
                position + 1, entrants, standing.Score, leaderboard.Display, ending);
        }
    }

    /// <summary>Updates the guild's places, which all members see.</summary>
    public static void ShowStandings(this Guild guild, Player member)
    {
        var (game, info) = (member.Game, guild.Info);
        OrderedMap<string, Profile.GuildLeaderboard> places = [];
        OrderedMap<GuildLeaderboardDivision, List<GuildLeaderboardPositionInfo>> top = [];
        foreach (var leaderboard in game.Config.GuildLeaderboards.Values)
        {
            var id = leaderboard.LeaderboardId;
            if (!game.Rules.Leaderboards.ContainsKey(id)) continue;
            var division = game.FindVisibleSeason(leaderboard) is { } season ? game.Standings.FindDivisionOf(info.GuildId, leaderboard, season) : null;
            if (division is not null) places[id] = game.Describe(info.GuildId, leaderboard, division);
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
            if (game.Rules.Leaderboards.ContainsKey(leaderboard.LeaderboardId) && game.FindVisibleSeason(leaderboard) is { } season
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

    public static GuildLeaderboardPositionInfo ShowGuild(this Player reader, Standings.Entry entry)
    {
        var row = new GuildLeaderboardPositionInfo(entry.Standing.Score);
        if (reader.Game.Troupes.FindInfo(entry.Standing.Entrant, reader) is { } info) row.GuildInfo = info;
        return row;
    }

    extension(Guild guild)
    {
        private OrderedMap<string, string> ProvisionalLeagues => guild.Info.ProvisionalGuildLeaderboardPlacements ??= [];
    }
}
