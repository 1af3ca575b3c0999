using QV.Config;

namespace QV.Server;

internal static class Attendance
{
    public static bool IsCountedToday(Player player) => player.Notes.LastDay == DateOnly.FromDateTime(player.Game.Now).DayNumber;

    /// <summary>Counts consecutive days with a sign-in, by the server's calendar.</summary>
    public static void CountToday(Player player)
    {
        var (today, last) = (DateOnly.FromDateTime(player.Game.Now).DayNumber, player.Notes.LastDay);
        if (today == last) return;
        // Count before storing the day: quests that begin after that already include today.
        player.Count(QuestType.DayPlayed);
        player.Notes.LastDay = today;
        player.Stats.ConsecutiveDaysOnline = today == last + 1 ? player.Stats.ConsecutiveDaysOnline + 1 : 1;
    }
}
