using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Animates the rows of a table when its screen appears: they rise and fade in, one after another.</summary>
public static class RowEntrance
{
    private const float Rise = 12, Seconds = 0.2f, Delay = 0.04f;

    public static void PlayRowEntrance(this TableRect table)
    {
        var items = table.VisibleIndexPaths(includeOffscreen: false, fullyContained: false).Select(table.ItemAt).OfType<SceneObject>();
        foreach (var (index, row) in items.GroupBy(static item => item.Rect.AnchoredPosition.Y).Index())
            foreach (var item in row) Enter(item, index * Delay);
    }

    private static void Enter(SceneObject item, float delay)
    {
        var group = item.GetOrAdd<Group>();
        group.Opacity = 0;
        group.FadeTo(1, Seconds, delay: delay);
        var (rect, place) = (item.Rect, item.Rect.AnchoredPosition);
        var shown = rect.AnchoredPosition = place - new Vector2(0, Rise);
        item.Count(0, 1, Seconds, progress =>
        {
            // The table may have placed it anew.
            if (rect.AnchoredPosition == shown) shown = rect.AnchoredPosition = place - new Vector2(0, Rise * (1 - progress));
        }, Ease.Out, delay);
    }
}
