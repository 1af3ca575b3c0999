using Vantorial.Engine;

namespace QV;

/// <summary>The white rim around a gem that would match, or does. It stays white on a dimmed board.</summary>
public sealed class GemRim : Drawable, ILateUpdate
{
    private int _rank = -1;

    [Set] public required Picture Plain { get; init; }

    /// <summary>Power gems have a rosette, whatever their affinity.</summary>
    [Set] public required Picture Rank2 { get; init; }
    [Set] public required Picture Rank3 { get; init; }

    private Picture Shown => _rank switch { <= 0 => Plain, 1 => Rank2, _ => Rank3 };

    public override Box Bounds => new(-Shown.Size.X / 2, -Shown.Size.Y / 2, Shown.Size.X, Shown.Size.Y);

    /// <summary>Finds out which gem it is on.</summary>
    public void LateUpdate()
    {
        if (_rank >= 0) return;
        var board = Object.GetAbove<BoardRenderController>()?.RenderBoard;
        _rank = board?.GetGemAtWorldLocation(Transform.Position)?.GemType.Rank ?? 0;
    }

    protected override void OnDisabled() => _rank = -1;

    protected override void Draw(Painter painter)
    {
        if (_rank >= 0) painter.Draw(Shown, Bounds, Color);
    }
}
