using Vantorial.Engine;

namespace QV;

/// <summary>A decorative figure that looks over the edge of a panel, and hides before the panel closes.</summary>
public sealed class Onlooker : Component
{
    private const float PawSeconds = 0.1f, Delay = 0.1f, AppearSeconds = 0.25f, DisappearSeconds = 0.12f;

    /// <summary>The distance below the edge at which the figure is hidden, in units.</summary>
    private const float Depth = 120;

    [Set] public required LayoutRect Head { get; init; }
    [Set] public required LayoutRect[] Paws { get; init; }

    /// <summary>The light behind the figure.</summary>
    [Set] public required Image Light { get; init; }

    /// <summary>Hides the figure.</summary>
    public void Hide() => Object.Active = Paws[0].Object.Parent!.Active = false;

    public void Appear()
    {
        foreach (var paw in Paws) paw.ScaleTo(1, PawSeconds, Ease.BackOut, Delay, unscaled: true);
        Head.MoveTo(new(0, 0), AppearSeconds, Ease.BackOut, Delay + PawSeconds, unscaled: true);
        Light.FadeTo(1, AppearSeconds, Ease.Out, Delay, unscaled: true);
    }

    public void HideBehindEdge()
    {
        foreach (var paw in Paws) paw.ScaleTo(0, DisappearSeconds, Ease.In, DisappearSeconds / 2, unscaled: true);
        Head.MoveTo(new(0, -Depth), DisappearSeconds, Ease.In, unscaled: true);
        Light.FadeTo(0, DisappearSeconds, Ease.In, unscaled: true);
    }

    protected override void OnCreated()
    {
        Head.AnchoredPosition = new(0, -Depth);
        Light.Color = Light.Color.WithAlpha(0);
        foreach (var paw in Paws) paw.LocalScale = new(0);
    }
}
