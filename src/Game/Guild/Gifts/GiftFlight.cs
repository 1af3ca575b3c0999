using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets small pictures of a gift fly between its card and a guild mate.</summary>
internal static class GiftFlight
{
    private const float Seconds = 0.2f, Delay = 0.03f, Size = 30;

    /// <param name="layer">The parent of the pictures, in front of both places.</param>
    public static void Play(SceneObject layer, Picture? gift, LayoutRect from, LayoutRect to, int count)
    {
        var (start, end) = (PlaceOf(from), PlaceOf(to));
        for (var i = 0; i < count; i++)
        {
            var copy = new SceneObject(nameof(GiftFlight), layer, layout: true);
            copy.Add(new Image { Picture = gift, KeepAspect = true });
            (copy.Rect.AnchorMin, copy.Rect.AnchorMax, copy.Rect.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
            copy.Rect.SizeDelta = new(Size);
            copy.Transform.LocalPosition = start;
            copy.Transform.MoveTo(end, Seconds, Ease.InOut, i * Delay, then: copy.Destroy);
        }

        Vector3 PlaceOf(LayoutRect rect) => layer.Transform.ToLocal(rect.ToWorld(new(rect.Box.Center, 0)));
    }
}
