using QV.Config;

namespace QV.Server;

internal static class Attendance
{
    /// <summary>The absence after which a player counts as returning.</summary>
    private const int DaysAway = 7;

    /// <summary>
    /// Visits that are closer together are on consecutive days, even if the server's calendar has a day between them. It has one if somebody plays
    /// each evening around midnight UTC, and summer time ends.
    /// </summary>
    private static readonly TimeSpan LongestPause = TimeSpan.FromHours(36);

    /// <summary>Whether today is counted. It was counted yesterday if the machine's clock was a day ahead then.</summary>
    public static bool IsCountedToday(Player player) => player.Notes.LastDay - Today(player) is 0 or 1;

    /// <summary>Counts consecutive days with a visit, by the server's calendar. Call this before <see cref="Player.Touch()"/>.</summary>
    public static void CountToday(Player player)
    {
        if (IsCountedToday(player)) return;
        var (today, last, isFirst) = (Today(player), player.Notes.LastDay, !player.Notes.IsSetLastDay);
        // Count before storing the day: quests that begin after that already include today.
        player.Count(QuestType.DayPlayed);
        if (!isFirst && today - last >= DaysAway) player.Greet();
        player.Notes.LastDay = today;
        var isInARow = !isFirst && (today == last + 1 || player.Game.Now - player.LastActivity < LongestPause);
        player.Stats.ConsecutiveDaysOnline = isInARow ? player.Stats.ConsecutiveDaysOnline + 1 : 1;
    }

    private static int Today(Player player) => DateOnly.FromDateTime(player.Game.Now).DayNumber;
}
