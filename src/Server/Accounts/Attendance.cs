using QV.Config;

namespace QV.Server;

internal static class Attendance
{
    /// <summary>Counts consecutive days with a sign-in, by the server's calendar.</summary>
    public static void CountToday(Player player)
    {
        var (today, last) = (DateOnly.FromDateTime(player.Realm.Now).DayNumber, player.Notes.LastDay);
        if (today == last) return;
        player.Notes.LastDay = today;
        player.Count(QuestType.DayPlayed);
        player.Stats.ConsecutiveDaysOnline = today == last + 1 ? player.Stats.ConsecutiveDaysOnline + 1 : 1;
    }
}
