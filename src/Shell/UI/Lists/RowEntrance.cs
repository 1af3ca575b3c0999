using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Animates the rows of a table.</summary>
public static class RowEntrance
{
    private const float RiseWay = 12, Seconds = 0.2f, Delay = 0.04f;

    /// <summary>Lets the rows rise and fade in, one after another. Call it when the table's screen appears.</summary>
    /// <param name="firstSection">Earlier sections stay as they are.</param>
    /// <param name="from">Where the rows come from, relative to their places; by default from below.</param>
    public static void PlayRowEntrance(this TableRect table, int firstSection = 0, Vector2? from = null)
    {
        foreach (var (index, row) in table.VisibleRows(firstSection).Index())
            foreach (var item in row)
            {
                item.FadeIn(index * Delay);
                item.SlideFrom(from ?? new(0, -RiseWay), index * Delay);
            }
    }

    /// <summary>Returns the items in view, row by row.</summary>
    public static IEnumerable<IEnumerable<SceneObject>> VisibleRows(this TableRect table, int firstSection = 0) =>
        table.VisibleIndexPaths(includeOffscreen: false, fullyContained: false).Where(path => path.Section >= firstSection).Select(table.ItemAt)
            .OfType<SceneObject>().GroupBy(static item => item.Rect.AnchoredPosition.Y);

    /// <summary>Lets an item rise to its place and fade in.</summary>
    /// <param name="index">The number of items that begin earlier.</param>
    public static void Rise(this SceneObject item, int index)
    {
        item.FadeIn(index * Delay);
        item.SlideFrom(new(0, -RiseWay), index * Delay);
    }

    public static void FadeIn(this SceneObject item, float delay = 0)
    {
        var group = item.GetOrAdd<Group>();
        group.Opacity = 0;
        group.FadeTo(1, Seconds, delay: delay);
    }

    /// <summary>Lets an item grow to its size.</summary>
    /// <param name="from">Its first size, in relation to the last.</param>
    public static void PopUp(this SceneObject item, float delay = 0, float from = 0)
    {
        var size = item.Transform.LocalScale;
        item.Transform.LocalScale = size * from;
        item.Transform.ScaleTo(size, Seconds, Ease.BackOut, delay);
    }

    /// <summary>Lets an item slide to its place.</summary>
    /// <param name="offset">From its place to where it starts.</param>
    public static void SlideFrom(this SceneObject item, Vector2 offset, float delay = 0)
    {
        var (rect, place) = (item.Rect, item.Rect.AnchoredPosition);
        var shown = rect.AnchoredPosition = place + offset;
        item.Count(1, 0, Seconds, rest =>
        {
            // The table may have placed it anew.
            if (rect.AnchoredPosition == shown) shown = rect.AnchoredPosition = place + offset * rest;
        }, Ease.Out, delay);
    }
}
