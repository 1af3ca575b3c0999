using Vantorial.Engine;

namespace QV;

/// <summary>Scales an object of a fixed size to fit the rectangle beside it. That lets a card have any size.</summary>
public sealed class ScaledContent : Component, IRectChanged
{
    /// <summary>Lies in the middle of the rectangle.</summary>
    [Set] public required SceneObject Content { get; init; }

    public void RectChanged()
    {
        // The rectangle can change while the object is still being put together.
        if (!Content.IsAlive()) return;
        var size = Content.Rect.Size;
        Content.Transform.LocalScale = new(MathF.Min(Rect.Width / size.X, Rect.Height / size.Y));
    }

    protected override void OnEnabled() => RectChanged();
}
