using QV.Protocol.Leaderboard;

namespace QV;

/// <summary>Chooses the page that the player is about to scroll to.</summary>
public static class PageChoice
{
    /// <summary>How near the middle row may come to the end of the known rows.</summary>
    private const int Threshold = 10;

    /// <param name="pages">The pages that have arrived, from the one used last.</param>
    /// <param name="middle">The position in the middle of the view.</param>
    /// <returns>The id of the page, and its known neighbour, which is needed until then. Null if there are enough rows.</returns>
    public static (string Id, ILeaderboardPage<TRow> Neighbour)? Find<TRow>(IReadOnlyList<ILeaderboardPage<TRow>> pages, int middle)
    {
        var around = pages.Where(page => page.PositionMin <= middle && middle <= page.PositionMax).ToList();
        if (around.Count == 0) return FindNearest(pages, middle);

        // The rows that are known without a gap. Neighbouring pages overlap.
        var (first, last) = (around.MinBy(static page => page.PositionMin)!, around.MaxBy(static page => page.PositionMax)!);
        while (pages.FirstOrDefault(page => page.PositionMin < first.PositionMin && first.PositionMin <= page.PositionMax) is { } earlier) first = earlier;
        while (pages.FirstOrDefault(page => page.PositionMin <= last.PositionMax && last.PositionMax < page.PositionMax) is { } later) last = later;
        var (above, below) = (middle - first.PositionMin, last.PositionMax - middle);
        if (above < below && above < Threshold && first.PrevPageId is { } previous) return (previous, first);
        return below < above && below < Threshold && last.NextPageId is { } next ? (next, last) : null;
    }

    /// <summary>After a long scroll no page has the middle row. The nearest one leads there.</summary>
    private static (string, ILeaderboardPage<TRow>)? FindNearest<TRow>(IReadOnlyList<ILeaderboardPage<TRow>> pages, int middle)
    {
        var nearest = pages.Where(static page => page.PositionMin >= 0)
            .MinBy(page => page.PositionMin > middle ? page.PositionMin - middle : middle - page.PositionMax);
        var id = nearest?.PositionMin > middle ? nearest.PrevPageId : nearest?.NextPageId;
        return string.IsNullOrEmpty(id) ? null : (id, nearest!);
    }
}
