using QV.Config;

namespace QV.Server;

/// <summary>
/// The made-up entrants of divisions. Nothing about them is stored: their scores follow from season and time, and never
/// depend on what players score.
/// </summary>
internal sealed class Rivals(GameState game)
{
    /// <summary>The strongest rival ends with this many times the usual score, the weakest with that share of the strongest.</summary>
    private const double Strongest = 2.5, Weakest = 0.08;

    /// <summary>What a bot scores for its guild in a season, as a share of the usual score of guilds.</summary>
    private const double LeastShare = 0.02, MostShare = 0.09;

    private static readonly TimeSpan Step = TimeSpan.FromMinutes(10), ShortStep = TimeSpan.FromMinutes(1), ShortSeason = TimeSpan.FromHours(1);

    /// <summary>Returns the rivals of a division at that time, the best first.</summary>
    public List<Standing> Find(Division division, ILeaderboard leaderboard, LeaderboardRules rules, DateTime now)
    {
        var free = division.IsEndless ? rules.Seats : Math.Max(0, rules.Seats - division.Entrants);
        var ids = Choose(division, leaderboard, rules);
        var final = ids.Index().Select(rival => (Id: rival.Item, Score: division.Usual * Strongest * Math.Pow(Weakest, (rival.Index + 0.5) / ids.Count)));
        // Guilds on a later list shall not have it harder than on those before it, which are full and have no rivals. So the strongest leave first.
        var seated = division is { Number: > 0, HasFewRivals: false } && leaderboard is GuildLeaderboard ? final.TakeLast(free) : final.Take(free);
        var standings = seated.Select(rival => rules.Source == ScoreSource.GuildWars
            ? new(GuildWarStandings.Compute(rival.Id, GuildWarCalendar.Of(division, now), game), division.Season, rival.Id)
            : leaderboard is GuildLeaderboard && game.FindShared<Guild>(rival.Id) is { } guild
                ? new(ScoreOf(guild, division, leaderboard), division.Season, rival.Id)
            : At(now, rival.Id, rival.Score, division, rules)).ToList();
        standings.Sort();
        return standings;
    }

    /// <summary>Returns what a bot scores for its guild from a time until now.</summary>
    public long ScoreForGuild(string bot, DateTime since, Division division, ILeaderboard leaderboard)
    {
        if (division.IsEndless || !game.IsActiveBot(bot)) return 0;
        var final = division.Usual * (LeastShare + (MostShare - LeastShare) * StableHash.Fraction(bot, -division.Season));
        var rules = game.Standings.RulesOf(leaderboard);
        return At(game.Now, bot, final, division, rules).Score - At(since, bot, final, division, rules).Score;
    }

    /// <summary>Returns the score of a guild of bots that no player has scored for.</summary>
    private long ScoreOf(Guild guild, Division division, ILeaderboard leaderboard) =>
        guild.Members.Sum(member => ScoreForGuild(member.Key, member.Value.JoinTime.ToDateTime(), division, leaderboard));

    /// <summary>Returns the rivals of a division in the order of their final scores.</summary>
    private List<string> Choose(Division division, ILeaderboard leaderboard, LeaderboardRules rules)
    {
        var tiers = leaderboard.LeagueIds.Length;
        var tier = tiers - 1 - Math.Max(0, Array.IndexOf(leaderboard.LeagueIds, division.League));
        var pool = (leaderboard is GuildLeaderboard ? game.Troupes.Find(tier, tiers, division.Season).Where(id => !HasSeat(id))
            : game.WalkOns.Find(tier, tiers, division.Season)).ToList();
        // Each division has others as far as possible. When all are taken, they come again, so that nobody is alone for having come last.
        var first = division.Number * rules.Seats;
        var others = division.HasFewRivals ? pool.Skip(first) : pool.Skip(first % Math.Max(1, pool.Count)).Concat(pool);
        var chosen = division.Company.Concat(others.Except(division.Company)).Take(rules.Seats);
        return [.. chosen.OrderBy(id => StableHash.Fraction(id, division.Season))];

        // A player may have been in a guild of bots earlier in the season.
        bool HasSeat(string id) => game.FindShared<Guild>(id) is not null
            && game.Standings.FindDivisionOf(id, leaderboard, Season.Endless with { Id = division.Season }) is not null;
    }

    private Standing At(DateTime now, string rival, double final, Division division, LeaderboardRules rules)
    {
        if (division.IsEndless) return new((long)final, 0, rival);
        var starts = DateTime.UnixEpoch.AddSeconds(division.Season);
        var length = DateTime.UnixEpoch.AddSeconds(division.Ends) - starts;
        var step = length <= ShortSeason ? ShortStep : Step;
        var prize = rules.Source == ScoreSource.Battles ? game.WalkOns.PointsPerBattle(rival) : 1;
        var battles = Math.Max(1, (long)(final / prize));
        var steps = (int)((now < starts + length ? now - starts : length) / step);
        var won = WonAfter(steps);

        // The first step after which the rival had won as many battles.
        var (below, reached) = (0, steps);
        while (below < reached)
        {
            var middle = (below + reached) / 2;
            if (WonAfter(middle) < won) below = middle + 1;
            else reached = middle;
        }
        return new(won * prize, division.Season + (long)(reached * step).TotalSeconds, rival);

        long WonAfter(int count) => (long)(battles * Progress(rival, count * step, length, division.Season) + 1e-9);
    }

    /// <summary>Returns how much of the season's battles a rival has won, from 0 to 1. Each plays at the same hours every day.</summary>
    private static double Progress(string rival, TimeSpan since, TimeSpan length, long season)
    {
        // A cancelled event has a season without length.
        if (since <= TimeSpan.Zero) return 0;
        if (since >= length) return 1;
        var days = (int)Math.Ceiling(length.TotalDays);
        var day = length / days;
        // Short seasons are played in one go, with a late start and an early end.
        var (from, lasts) = length <= ShortSeason ? (0.4 * StableHash.Fraction(rival, season), 0.5) : (0.85 * StableHash.Fraction(rival), 0.1);
        var (all, done) = (0.0, 0.0);
        for (var i = 0; i < days; i++)
        {
            var share = 0.3 + StableHash.Fraction(rival, season + i + 1);
            all += share;
            done += share * Math.Clamp((since / day - i - from) / lasts, 0, 1);
        }
        return done / all;
    }
}
