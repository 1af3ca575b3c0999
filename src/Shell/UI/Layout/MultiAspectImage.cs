using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture whose aspect ratio is closest to that of the rectangle.</summary>
public sealed class MultiAspectImage : Component, ILayoutController, IRectChanged
{
    [Set] public List<Picture> Sprites { get; set; } = [];

    void ILayoutController.Arrange(Axis axis) => OverrideBestSprite();
    void IRectChanged.RectChanged() => OverrideBestSprite();

    protected override void OnEnabled() => OverrideBestSprite();

    private void OverrideBestSprite()
    {
        var shape = Rect.Height / Rect.Width;
        if (Sprites.MinBy(sprite => MathF.Abs(sprite.Size.Y / sprite.Size.X - shape)) is { } best) Object.Need<Image>().OverridePicture = best;
    }
}
