using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>
/// The stored standings of players and guilds, merged with those of the rivals. Lists are read in pages that begin
/// after a known entry, so that long lists cost no more than short ones.
/// </summary>
internal sealed class Standings(GameState game)
{
    private const string Columns = "-s.lead, s.reached, s.entrant, p.card, p.active", Table = "FROM standings s LEFT JOIN players p ON p.id = s.entrant",
        InDivision = "WHERE s.leaderboard = ?1 AND s.season = ?2 AND s.league = ?3 AND s.division = ?4",
        InTable = "WHERE leaderboard = ?1 AND season = ?2 AND league = ?3 AND division = ?4";

    /// <summary>Each absent player has to be loaded, which takes some milliseconds.</summary>
    private const int PaidAtOnce = 10;

    private readonly Dictionary<(string Leaderboard, long Season, string League, int Number, int Entrants), List<Standing>> _found = [];

    public Rivals Rivals { get; } = new(game);

    /// <summary>An entry with the card that is stored with the player; null for rivals and guilds.</summary>
    internal readonly record struct Entry(Standing Standing, SocialBasicInfo? Card);

    /// <summary>Returns a division. The first one of each league exists even before players are in it.</summary>
    public Division? FindDivision(ILeaderboard leaderboard, Season season, string league, int number)
    {
        var rows = game.Database.All("""
            SELECT ends, closes, usual, company, entrants, settled, has_few_rivals FROM divisions
            WHERE leaderboard = ?1 AND season = ?2 AND league = ?3 AND number = ?4
            """, row => new Division(IdOf(leaderboard), season.Id, league, number, row.GetInt64(0), row.GetInt64(1), row.GetInt64(2),
                row.GetString(3).Split(',', StringSplitOptions.RemoveEmptyEntries), row.GetInt32(4), row.GetBoolean(5), row.GetBoolean(6)),
            IdOf(leaderboard), season.Id, league, number);
        if (rows is [var stored]) return stored;
        return number == 0 && leaderboard.FindLeague(league) is not null
            ? Create(leaderboard, season, league, 0, RulesOf(leaderboard).UsualScores[league], []) : null;
    }

    /// <summary>There can be fewer rivals than free seats.</summary>
    public int CountEntrants(Division division, ILeaderboard leaderboard) => division.Entrants + RivalsOf(division, leaderboard).Count;

    /// <summary>Returns the place of a player, guild or rival in a division, counted from 0; -1 without one.</summary>
    public int FindPosition(Division division, ILeaderboard leaderboard, string entrant) =>
        FindStanding(division, leaderboard, entrant) is { } standing ? PositionOf(standing, division, leaderboard) : -1;

    public Standing? FindStanding(Division division, ILeaderboard leaderboard, string entrant)
    {
        var rows = game.Database.All($"SELECT {Columns} {Table} {InDivision} AND s.entrant = ?5", Read, division.Leaderboard, division.Season,
            division.League, division.Number, entrant);
        if (rows is [var row]) return row.Standing;
        return RivalsOf(division, leaderboard).Find(rival => rival.Entrant == entrant) is { Entrant: not null } rival ? rival : null;
    }

    public int PositionOf(Standing standing, Division division, ILeaderboard leaderboard)
    {
        var ahead = game.Database.Get<long>("""
            SELECT count(*) FROM standings WHERE leaderboard = ?1 AND season = ?2 AND league = ?3 AND division = ?4 AND (lead, reached, entrant) < (?5, ?6, ?7)
            """, division.Leaderboard, division.Season, division.League, division.Number, -standing.Score, standing.Reached, standing.Entrant);
        return (int)ahead + CountBefore(RivalsOf(division, leaderboard), standing);
    }

    /// <summary>Returns the entries that follow an entry, or the first ones of the division.</summary>
    public List<Entry> ReadAfter(Standing? after, int count, Division division, ILeaderboard leaderboard)
    {
        var rivals = RivalsOf(division, leaderboard);
        var (score, reached, entrant) = after is { } from ? (-from.Score, from.Reached, from.Entrant) : (long.MinValue, 0, "");
        var stored = game.Database.All($"""
            SELECT {Columns} {Table} {InDivision} AND (s.lead, s.reached, s.entrant) > (?5, ?6, ?7)
            ORDER BY s.lead, s.reached, s.entrant LIMIT ?8
            """, Read, division.Leaderboard, division.Season, division.League, division.Number, score, reached, entrant, count);
        var first = after is { } last ? CountBefore(rivals, last) : 0;
        if (after is { } self && first < rivals.Count && rivals[first] == self) first++;
        return [.. stored.Concat(rivals.Skip(first).Take(count).Select(static rival => new Entry(rival, null))).OrderBy(static entry => entry.Standing)
            .Take(count)];
    }

    /// <summary>Returns the entries that precede an entry, the best first.</summary>
    public List<Entry> ReadBefore(Standing before, int count, Division division, ILeaderboard leaderboard)
    {
        var rivals = RivalsOf(division, leaderboard);
        var stored = game.Database.All($"""
            SELECT {Columns} {Table} {InDivision} AND (s.lead, s.reached, s.entrant) < (?5, ?6, ?7)
            ORDER BY s.lead DESC, s.reached DESC, s.entrant DESC LIMIT ?8
            """, Read, division.Leaderboard, division.Season, division.League, division.Number, -before.Score, before.Reached, before.Entrant, count);
        var end = CountBefore(rivals, before);
        return [.. stored.Concat(rivals.Take(end).TakeLast(count).Select(static rival => new Entry(rival, null))).OrderBy(static entry => entry.Standing)
            .TakeLast(count)];
    }

    /// <summary>Returns the league and division of an entrant in a season, or null without a place.</summary>
    public Division? FindDivisionOf(string entrant, ILeaderboard leaderboard, Season season)
    {
        var rows = game.Database.All("SELECT league, division FROM standings WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3",
            static row => (League: row.GetString(0), Number: row.GetInt32(1)), IdOf(leaderboard), season.Id, entrant);
        return rows is [var seat] ? FindDivision(leaderboard, season, seat.League, seat.Number) : null;
    }

    /// <summary>Returns the division of an entrant in the last season with a place before that time, or null without one.</summary>
    /// <param name="before">Unix seconds.</param>
    public Division? FindLastDivisionOf(string entrant, ILeaderboard leaderboard, long before) =>
        game.Database.All("SELECT season FROM standings WHERE leaderboard = ?1 AND entrant = ?2 AND season < ?3 ORDER BY season DESC LIMIT 1",
            static row => row.GetInt64(0), IdOf(leaderboard), entrant, before) is [var season]
            ? FindDivisionOf(entrant, leaderboard, Season.Endless with { Id = season }) : null;

    /// <summary>Returns the guilds in a division, each with what is stored about its payment.</summary>
    public List<(string Id, int Paid)> ReadGuilds(Division division) =>
        game.Database.All($"SELECT entrant, paid FROM standings {InTable}", static row => (row.GetString(0), row.GetInt32(1)),
            division.Leaderboard, division.Season, division.League, division.Number);

    /// <summary>Stores the rivals of a division whose season is over. Before that, they are computed.</summary>
    public void Settle(Division division, ILeaderboard leaderboard)
    {
        var rivals = RivalsOf(division, leaderboard);
        game.Database.Run($"DELETE FROM rivals {InTable}", division.Leaderboard, division.Season, division.League, division.Number);
        foreach (var rival in rivals) AddRival(division, rival);
        game.Database.Run("UPDATE divisions SET settled = 1 WHERE leaderboard = ?1 AND season = ?2 AND league = ?3 AND number = ?4", division.Leaderboard,
            division.Season, division.League, division.Number);
    }

    /// <summary>Adds points, or stores the best score. The first score takes a seat in a division of the league.</summary>
    public void Score(string entrant, long points, ILeaderboard leaderboard, Season season, Func<string> chooseLeague, Func<long> usualScoreOf)
    {
        if (points <= 0) return;
        var addsUp = RulesOf(leaderboard).Source == ScoreSource.Battles;
        var changed = game.Database.Run($"""
            UPDATE standings SET lead = {(addsUp ? "lead - ?4" : "-?4")}, reached = ?5 WHERE leaderboard = ?1 AND season = ?2
                AND entrant = ?3 {(addsUp ? "" : "AND lead > -?4")}
            """, leaderboard.LeaderboardId, season.Id, entrant, points, game.UnixSeconds);
        if (changed > 0 || FindDivisionOf(entrant, leaderboard, season) is not null) return;
        Seat(entrant, points, leaderboard, season, chooseLeague, usualScoreOf);
    }

    /// <summary>Stores a score that can also fall.</summary>
    public void SetScore(string entrant, long score, ILeaderboard leaderboard, Season season) =>
        game.Database.Run("UPDATE standings SET lead = -?4, reached = ?5 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3",
            leaderboard.LeaderboardId, season.Id, entrant, score, game.UnixSeconds);

    /// <summary>Adds points to those of an entrant who has a place.</summary>
    public void Add(string entrant, long points, ILeaderboard leaderboard, long season) =>
        game.Database.Run("UPDATE standings SET lead = lead - ?4, reached = ?5 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3",
            leaderboard.LeaderboardId, season, entrant, points, game.UnixSeconds);

    /// <summary>Adds an entrant with its first score to a division of the league.</summary>
    public void Seat(string entrant, long points, ILeaderboard leaderboard, Season season, Func<string> chooseLeague, Func<long> usualScoreOf)
    {
        var division = FindSeat(entrant, chooseLeague(), leaderboard, season, usualScoreOf);
        game.Database.Run("INSERT INTO standings (leaderboard, season, entrant, league, division, lead, reached) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            leaderboard.LeaderboardId, season.Id, entrant, division.League, division.Number, -points, game.UnixSeconds);
        game.Database.Run("UPDATE divisions SET entrants = entrants + 1 WHERE leaderboard = ?1 AND season = ?2 AND league = ?3 AND number = ?4",
            leaderboard.LeaderboardId, season.Id, division.League, division.Number);
    }

    /// <summary>
    /// Removes a player from all leaderboards. Rivals take the seats, in settled seasons with the player's score, so that all others keep their places.
    /// </summary>
    public void RemovePlayer(string id)
    {
        foreach (var leaderboard in game.Config.Leaderboards.Values.Where(game.Ranks))
            foreach (var season in game.Database.All("SELECT season FROM standings WHERE entrant = ?1 AND leaderboard = ?2", static row => row.GetInt64(0), id,
                leaderboard.LeaderboardId))
                if (FindDivisionOf(id, leaderboard, Season.Endless with { Id = season }) is { IsSettled: true } division)
                {
                    var rivals = RivalsOf(division, leaderboard);
                    AddRival(division, FindStanding(division, leaderboard, id)!.Value with
                    {
                        Entrant = game.WalkOns.Find(0, 1, season).First(other => !rivals.Exists(rival => rival.Entrant == other)),
                    });
                }
        game.Database.Run("DELETE FROM contributions WHERE player = ?1", id);
        game.Database.Run("UPDATE standings SET leader = NULL WHERE leader = ?1", id);
        RemoveSeats("entrant = ?1", id);
    }

    /// <summary>
    /// Removes a guild. It keeps its place in settled seasons, and in those for which somebody still gets a prize. Elsewhere rivals take the seats.
    /// </summary>
    public void RemoveGuild(string id)
    {
        RemoveSeats("""
            entrant = ?1 AND (leaderboard, season) NOT IN (SELECT leaderboard, season FROM contributions WHERE guild = ?1 AND paid = 0 AND season > 0)
            AND (leaderboard, season, league, division) NOT IN (SELECT leaderboard, season, league, number FROM divisions WHERE settled = 1)
            """, id);
        game.Database.Run("DELETE FROM contributions WHERE guild = ?1 AND (paid = 1 OR season = 0)", id);
    }

    public LeaderboardRules RulesOf(ILeaderboard leaderboard) => game.Rules.Leaderboards[leaderboard.LeaderboardId];

    /// <summary>Returns the id under which the entries of a leaderboard are stored.</summary>
    public string IdOf(ILeaderboard leaderboard) => RulesOf(leaderboard).LastSeasonOf ?? leaderboard.LeaderboardId;

    /// <summary>Returns the last division of the league if it has a free seat, or a new one.</summary>
    private Division FindSeat(string founder, string league, ILeaderboard leaderboard, Season season, Func<long> usualScoreOf)
    {
        var last = game.Database.Get<long?>("SELECT max(number) FROM divisions WHERE leaderboard = ?1 AND season = ?2 AND league = ?3",
            leaderboard.LeaderboardId, season.Id, league);
        if (last is { } number && FindDivision(leaderboard, season, league, (int)number) is { } division
            && (season.IsEndless || division.Entrants < RulesOf(leaderboard).Seats)) return division;
        Forget(leaderboard, season);
        var founded = Create(leaderboard, season, league, (int)(last + 1 ?? 0), BlendUsualScore(RulesOf(leaderboard).UsualScores[league], usualScoreOf()),
            FindCompany(founder, leaderboard, season));
        game.Database.Run("""
            INSERT INTO divisions (leaderboard, season, league, number, ends, closes, usual, company, entrants) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, 0)
            """, founded.Leaderboard, founded.Season, founded.League, founded.Number, founded.Ends, founded.Closes, founded.Usual,
            string.Join(',', founded.Company));
        return founded;
    }

    /// <summary>Moves the usual score of a league towards that of the founder, who shall have a fair but not an easy season.</summary>
    private static long BlendUsualScore(long league, long founder) =>
        founder == 0 ? league : (long)Math.Sqrt((double)league * Math.Clamp(founder, league / 2, league * 2));

    /// <summary>Returns the rivals who ended next to the founder in the last season. They fill half of the new division.</summary>
    private string[] FindCompany(string founder, ILeaderboard leaderboard, Season season)
    {
        if (season.IsEndless || leaderboard is Config.GuildLeaderboard) return [];
        if (FindLastDivisionOf(founder, leaderboard, season.Id) is not { } division) return [];
        var place = FindPosition(division, leaderboard, founder);
        return [.. RivalsOf(division, leaderboard).Index().OrderBy(rival => Math.Abs(rival.Index - place)).Take(RulesOf(leaderboard).Seats / 2)
            .Select(static rival => rival.Item.Entrant)];
    }

    /// <summary>
    /// Deletes earlier seasons, except the last one, which may still be on screens. Players who stay away get their prizes first, a few at a time;
    /// until then, their seasons are kept.
    /// </summary>
    private void Forget(ILeaderboard leaderboard, Season season)
    {
        var last = game.Database.Get<long?>("SELECT max(season) FROM divisions WHERE leaderboard = ?1 AND season < ?2", leaderboard.LeaderboardId, season.Id);
        if (last is null) return;
        // Guilds are not paid themselves, only their members.
        var (table, player) = leaderboard is Config.GuildLeaderboard ? ("contributions", "player") : ("standings", "entrant");
        var unpaid = $"FROM {table} WHERE leaderboard = ?1 AND season < ?2 AND paid = 0";
        foreach (var id in game.Database.All($"SELECT DISTINCT {player} {unpaid} LIMIT ?3", static row => row.GetString(0), leaderboard.LeaderboardId,
            last.Value, PaidAtOnce))
            game.Find(id)?.UpdateStandings();
        // Guilds bring their trophies from the last season in which they had a place.
        var latest = RulesOf(leaderboard).Source == ScoreSource.GuildWars
            ? "UNION SELECT max(season) FROM standings WHERE leaderboard = ?1 GROUP BY entrant" : "";
        foreach (var stored in (string[])["divisions", "standings", "contributions", "rivals"])
            game.Database.Run($"DELETE FROM {stored} WHERE leaderboard = ?1 AND season < ?2 AND season NOT IN (SELECT season {unpaid} {latest})",
                leaderboard.LeaderboardId, last.Value);
    }

    private List<Standing> RivalsOf(Division division, ILeaderboard leaderboard)
    {
        var key = (division.Leaderboard, division.Season, division.League, division.Number, division.Entrants);
        if (!_found.TryGetValue(key, out var rivals)) _found[key] = rivals = division.IsSettled ? ReadRivals(division)
            : Rivals.Find(division, leaderboard, RulesOf(leaderboard), game.Now);
        return rivals;
    }

    private List<Standing> ReadRivals(Division division) =>
        game.Database.All($"SELECT -lead, reached, entrant FROM rivals {InTable} ORDER BY lead, reached, entrant",
            static row => new Standing(row.GetInt64(0), row.GetInt64(1), row.GetString(2)), division.Leaderboard, division.Season, division.League,
            division.Number);

    private void AddRival(Division division, Standing rival) =>
        game.Database.Run("INSERT INTO rivals (leaderboard, season, league, division, lead, reached, entrant) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            division.Leaderboard, division.Season, division.League, division.Number, -rival.Score, rival.Reached, rival.Entrant);

    private void RemoveSeats(string condition, string entrant)
    {
        game.Database.Run($"""
            UPDATE divisions SET entrants = entrants - 1 WHERE (leaderboard, season, league, number) IN
                (SELECT leaderboard, season, league, division FROM standings WHERE {condition})
            """, entrant);
        game.Database.Run($"DELETE FROM standings WHERE {condition}", entrant);
    }

    private static int CountBefore(List<Standing> rivals, Standing standing)
    {
        var index = rivals.BinarySearch(standing);
        return index < 0 ? ~index : index;
    }

    private Division Create(ILeaderboard leaderboard, Season season, string league, int number, long usual, string[] company) =>
        new(IdOf(leaderboard), season.Id, league, number, Seconds(season.Ends), Seconds(season.Closes), usual, company, 0);

    private static long Seconds(DateTime time) => time == DateTime.MaxValue ? long.MaxValue : time.UnixSeconds;

    private Entry Read(Microsoft.Data.Sqlite.SqliteDataReader row)
    {
        var standing = new Standing(row.GetInt64(0), row.GetInt64(1), row.GetString(2));
        return new(standing, row.IsDBNull(3) ? null : game.ReadCard(standing.Entrant, row[3], row.GetInt64(4)));
    }
}
