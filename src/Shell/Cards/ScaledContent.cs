using Vantorial.Engine;

namespace QV;

/// <summary>
/// Scales an object of a fixed size to fit the rectangle beside it, so that a card can have any size.
/// </summary>
public sealed class ScaledContent : Component, IRectChanged
{
    /// <summary>The object to scale. It is centred in the rectangle.</summary>
    [Set] public required SceneObject Content { get; init; }

    public void RectChanged()
    {
        // The rectangle can change before the object is fully built.
        if (!Content.IsAlive()) return;
        var size = Content.Rect.Size;
        Content.Transform.LocalScale = new(MathF.Min(Rect.Width / size.X, Rect.Height / size.Y));
    }

    protected override void OnEnabled() => RectChanged();
}
