using QV.Config;

namespace QV.Server;

internal static class Attendance
{
    /// <summary>The absence after which a player counts as returning.</summary>
    private const int DaysAway = 7;

    public static bool IsCountedToday(Player player) => player.Notes.LastDay == DateOnly.FromDateTime(player.Game.Now).DayNumber;

    /// <summary>Counts consecutive days with a sign-in, by the server's calendar.</summary>
    public static void CountToday(Player player)
    {
        var (today, last) = (DateOnly.FromDateTime(player.Game.Now).DayNumber, player.Notes.LastDay);
        if (today == last) return;
        // Count before storing the day: quests that begin after that already include today.
        player.Count(QuestType.DayPlayed);
        if (player.Notes.IsSetLastDay && today - last >= DaysAway) player.Greet();
        player.Notes.LastDay = today;
        player.Stats.ConsecutiveDaysOnline = today == last + 1 ? player.Stats.ConsecutiveDaysOnline + 1 : 1;
    }
}
