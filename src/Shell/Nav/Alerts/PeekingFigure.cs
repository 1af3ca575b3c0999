using Vantorial.Engine;

namespace QV;

/// <summary>A decorative figure that looks over the edge of a panel, and hides before the panel closes.</summary>
public sealed class PeekingFigure : Component
{
    private const float HandSeconds = 0.1f, Delay = 0.1f, AppearSeconds = 0.25f, DisappearSeconds = 0.12f;

    /// <summary>The distance below the edge at which the figure is hidden, in units.</summary>
    private const float Depth = 120;

    [Set] public required LayoutRect Head { get; init; }
    [Set] public required LayoutRect[] Hands { get; init; }

    /// <summary>The light behind the figure.</summary>
    [Set] public required Image Light { get; init; }

    /// <summary>The usual figure, and the cheering one that <see cref="Greet"/> shows instead.</summary>
    [Set] public required SceneObject Usual { get; init; }
    [Set] public required SceneObject Host { get; init; }

    public void Greet()
    {
        (Usual.Active, Host.Active) = (false, true);
        Hands[0].Object.Parent!.Active = false;
    }

    /// <summary>Hides the figure.</summary>
    public void Hide() => Object.Active = Hands[0].Object.Parent!.Active = false;

    public void Appear()
    {
        foreach (var hand in Hands) hand.ScaleTo(1, HandSeconds, Ease.BackOut, Delay, unscaled: true);
        Head.MoveTo(new(0, 0), AppearSeconds, Ease.BackOut, Delay + HandSeconds, unscaled: true);
        Light.FadeTo(1, AppearSeconds, Ease.Out, Delay, unscaled: true);
    }

    public void HideBehindEdge()
    {
        foreach (var hand in Hands) hand.ScaleTo(0, DisappearSeconds, Ease.In, DisappearSeconds / 2, unscaled: true);
        Head.MoveTo(new(0, -Depth), DisappearSeconds, Ease.In, unscaled: true);
        Light.FadeTo(0, DisappearSeconds, Ease.In, unscaled: true);
    }

    protected override void OnCreated()
    {
        Head.AnchoredPosition = new(0, -Depth);
        Light.Color = Light.Color.WithAlpha(0);
        foreach (var hand in Hands) hand.LocalScale = new(0);
    }
}
