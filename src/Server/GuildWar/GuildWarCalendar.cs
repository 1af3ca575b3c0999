using QV.Config;

namespace QV.Server;

/// <summary>The season of a guild war that runs now, is announced, or has just ended. It has a match each day, with a break between two.</summary>
/// <param name="Season">The id of the season's record.</param>
/// <param name="Start">The start of the first match.</param>
/// <param name="Days">The number of matches.</param>
internal sealed record GuildWarCalendar(string Season, DateTime Start, int Days, DateTime Now)
{
    private const int MatchHours = 22;

    /// <summary>The day of the latest match. Negative before the first one.</summary>
    public int Day => Math.Min((int)Math.Floor((Now - Start).TotalDays), Days - 1);

    public DateTime End => EndOf(Days - 1);

    public bool IsMatchTime => Day >= 0 && Now < EndOf(Day);

    public bool HasEnded => Now >= End;

    /// <summary>The number of matches that are over.</summary>
    public int DaysPlayed => Day < 0 ? 0 : IsMatchTime ? Day : Day + 1;

    /// <summary>When the match after that of today begins. During the last one and after it, the end of the season.</summary>
    public DateTime NextStart => Day + 1 < Days ? StartOf(Math.Max(0, Day + 1)) : End;

    public static GuildWarCalendar? At(GuildWarActivity activity, GameState game) =>
        game.Config.GetEventInfo(activity.EventIds, EventPhases.PreviewMainRecap, unionPhases: true) is { Phase: not EventPhase.NonEvent } info
            ? new(IdOf(activity.GuildLeaderboardId, info.MainStartTime.UnixSeconds), info.MainStartTime,
                (int)(info.MainEndTime - info.MainStartTime).TotalDays, game.Now)
            : null;

    /// <summary>Returns the calendar of a season that the leaderboard has entries of.</summary>
    public static GuildWarCalendar Of(Division division, DateTime now) =>
        new(IdOf(division.Leaderboard, division.Season), DateTime.UnixEpoch.AddSeconds(division.Season),
            (int)TimeSpan.FromSeconds(division.Ends - division.Season).TotalDays, now);

    public DateTime StartOf(int day) => Start.AddDays(day);

    public DateTime EndOf(int day) => StartOf(day).AddHours(MatchHours);

    /// <param name="start">Unix seconds, as in the ids of the leaderboard's seasons.</param>
    public static string IdOf(string leaderboard, long start) => $"{leaderboard}/{start}";
}
