using Vantorial.Engine;

namespace QV;

/// <summary>The shadow of an enemy on the ground: first that of its card, then that of its figure.</summary>
public sealed class BattleEnemyShadow : Drawable
{
    private const float Flatness = 0.17f;

    private float _figureSize, _blend, _opacity;

    /// <summary>The width of a card's shadow in units.</summary>
    [Set] public float CardSize { get; init; } = 80;

    /// <summary>The part of a figure's width that touches the ground.</summary>
    [Set] public float FigurePart { get; init; } = 0.8f;

    public override Box Bounds => new(-Size / 2, -Size * Flatness / 2, Size, Size * Flatness);

    private float Size => ComputeProjectorSize(_blend);

    public void ConstructShadow(Figure figure)
    {
        (_figureSize, _opacity) = (figure.Bounds.Width * figure.Transform.LocalScale.X * FigurePart, Color.A);
        SetShadowIntensity(1);
    }

    /// <param name="blend">0 is the card, 1 the figure.</param>
    public void SetCardToMainBlend(float blend) => _blend = blend;

    /// <param name="intensity">1 is as dark as in the template.</param>
    public void SetShadowIntensity(float intensity) => Color = Color.WithAlpha(_opacity * intensity);

    public float ComputeProjectorSize(float blend) => _figureSize == 0 ? CardSize : float.Lerp(CardSize, _figureSize, Math.Clamp(blend, 0, 1));

    protected override void Draw(Painter painter) =>
        painter.Skia.DrawOval(0, 0, Size / 2, Size * Flatness / 2, painter.Brush(Color));
}
