using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Animates a card that has changed its place.</summary>
internal static class CardArc
{
    private const float Seconds = 0.25f, Height = 26, PulseScale = 1.06f, PulseSeconds = 0.05f;

    /// <summary>Lets a card fly to its place in a low arc, and pulse there.</summary>
    /// <param name="arrived">Called after the pulse.</param>
    public static void FlyFrom(this LayoutRect card, CardPlace from, Action? arrived = null)
    {
        if (!card.World.Renderer.TryToLocal(card.Object.Parent!.Transform, from.Middle, out var start)) start = default;
        var (end, size) = (card.LocalPosition, from.Size.X / card.Width);
        card.CancelTweens();
        Place(0);
        card.Count(0, 1, Seconds, Place, Ease.InOut, then: () => card.Pulse(PulseScale, PulseSeconds, arrived));

        void Place(float part)
        {
            card.LocalPosition = Vector3.Lerp(new(start, 0), end, part) + new Vector3(0, 4 * Height * part * (1 - part), 0);
            card.LocalScale = new(float.Lerp(size, 1, part));
        }
    }
}
