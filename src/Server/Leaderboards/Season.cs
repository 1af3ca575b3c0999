using QV.Config;

namespace QV.Server;

/// <summary>A season of a leaderboard. It follows from the schedule of the leaderboard's events.</summary>
/// <param name="Id">The start of the main phase in Unix seconds, which stays the same when the schedule changes. 0 for leaderboards that never end.</param>
/// <param name="Closes">Until then, battles that began in time still count.</param>
/// <param name="Leaves">When the next season is announced, and the final places disappear.</param>
internal sealed record Season(long Id, DateTime Starts, DateTime Ends, DateTime Closes, DateTime Leaves)
{
    public static readonly Season Endless = new(0, DateTime.MinValue, DateTime.MaxValue, DateTime.MaxValue, DateTime.MaxValue);

    public bool IsEndless => Id == 0;

    /// <summary>Returns the season that has started last, or null if the first one is still to come.</summary>
    public static Season? Find(ILeaderboard leaderboard, Data config, DateTime time)
    {
        if (leaderboard.EventIds.Count == 0) return Endless;
        Season? latest = null;
        foreach (var id in leaderboard.EventIds)
            if (config.Events.TryGetValue(id, out var schedule) && Find(schedule, config, time) is { } season
                && !(season.Starts <= latest?.Starts)) latest = season;
        return latest;
    }

    private static Season? Find(Event schedule, Data config, DateTime time)
    {
        var first = schedule.MainStartTime.ToDateTime();
        if (time < first) return null;
        var starts = schedule.RepeatSeconds > 0 ? first.AddSeconds(Math.Floor((time - first).TotalSeconds / schedule.RepeatSeconds) * schedule.RepeatSeconds)
            : first;
        var ends = starts + (schedule.MainEndTime.ToDateTime() - first);
        var recap = schedule.RecapEndTime.ToDateTime() - schedule.MainEndTime.ToDateTime();
        // Players shall see their final place and the letter about it before the next season is announced.
        var grace = Math.Min(config.Settings.LeaderboardGracePeriodSeconds, recap.TotalSeconds / 2);
        return new(starts.UnixSeconds, starts, ends, ends.AddSeconds(grace), ends + recap);
    }
}
