using System.Text;
using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Sorts the guild wars of the configuration by their time, for developers.</summary>
public static class DebugGuildWarData
{
    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    /// <summary>Returns the player's wars that run, begin later or are over, in the order of display.</summary>
    public static List<GuildWarInfo> GetGuildWarInfos(DebugGuildWarTime time) =>
        [.. GetSortedGuildWarActivityList().Select(FindInfo).OfType<GuildWarInfo>().Where(info => TimeOf(info) == time)];

    /// <summary>Describes all guild wars, for the log.</summary>
    public static string DescribeStates()
    {
        var text = new StringBuilder($"{Now}\n");
        foreach (var time in Enum.GetValues<DebugGuildWarTime>())
        {
            text.Append($"{time}:\n");
            foreach (var info in GetGuildWarInfos(time)) text.Append($"\t{DebugStringFromGuildWarInfo(info)}\n");
        }
        text.Append("No GuildWarInfos:\n");
        foreach (var activity in GetSortedGuildWarActivityList())
            if (FindInfo(activity) is not { } info || TimeOf(info) is null) text.Append($"\t{activity.GuildWarActivityId}\n");
        return text.ToString();
    }

    /// <summary>Each activity is followed by those that continue it.</summary>
    private static IEnumerable<GuildWarActivity> GetSortedGuildWarActivityList()
    {
        var next = ConfigManager.Data.GuildWarActivities.Values.OrderBy(static activity => activity.DisplayOrder)
            .ToLookup(static activity => activity.PreviousGuildWarActivityId);
        foreach (var head in next[""])
            for (var activity = head; activity is not null; activity = next[activity.GuildWarActivityId].FirstOrDefault()) yield return activity;
    }

    private static GuildWarInfo? FindInfo(GuildWarActivity activity) => ProfileManager.Player.GuildWars?.GetValueOrDefault(activity.GuildWarActivityId);

    private static DebugGuildWarTime? TimeOf(GuildWarInfo info)
    {
        var (data, activity) = (ConfigManager.Data, ConfigManager.Data.GuildWarActivities[info.ActivityId]);
        if (data.GetEventInfo(activity.EventIds, activity.EventPhases, unionPhases: false) is null)
            return data.FindForwardEvent(activity.EventIds, activity.EventPhases, unionPhases: true) >= Now ? DebugGuildWarTime.Upcoming : null;
        return info.State != GuildWarInfoState.SeasonEnded || GuildWarUtils.GetUnviewedResult(info) is not null ? DebugGuildWarTime.Current
            : DebugGuildWarTime.Past;
    }

    private static string DebugStringFromGuildWarInfo(GuildWarInfo info)
    {
        var (activity, match) = (ConfigManager.Data.GuildWarActivities[info.ActivityId], "No-Match");
        if (info.CurrentMatch is { } current)
        {
            var (start, end) = (current.StartTime.ToDateTime(), current.EndTime.ToDateTime());
            match = $"{current.MatchId} {(Now < start ? "Future" : Now > end ? "Past" : "Present")} ({start} - {end})";
        }
        var phase = ConfigManager.Data.GetEventInfo(activity.EventIds, activity.EventPhases, unionPhases: false)?.Phase;
        return $"{activity.GuildWarActivityId}, prevMatchViewed {info.PreviousMatchResultsViewed}, prevMatchId {info.PreviousMatchId}, "
            + $"seasonViewed {info.SeasonResultsViewed}, state {info.State}, match: {match}, eventInfo: {phase?.ToString() ?? "null"}";
    }
}
