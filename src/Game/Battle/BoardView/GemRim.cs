using Vantorial.Engine;

namespace QV;

/// <summary>The white rim around a gem that matches or would match. It stays white on a dimmed board, and grows with a held gem.</summary>
public sealed class GemRim : Drawable, ILateUpdate
{
    private GemPicture? _gem;
    private float _scale;
    private int _rank = -1;

    [Set] public required Picture Plain { get; init; }

    /// <summary>Power gems have a rosette, whatever their affinity.</summary>
    [Set] public required Picture Rank2 { get; init; }
    [Set] public required Picture Rank3 { get; init; }

    private Picture Shown => _rank switch { <= 0 => Plain, 1 => Rank2, _ => Rank3 };

    public override Box Bounds => new(-Shown.Size.X / 2, -Shown.Size.Y / 2, Shown.Size.X, Shown.Size.Y);

    public void LateUpdate()
    {
        if (_rank < 0) FindGem();
        if (_gem.Live() is not { } gem || !gem.IsRunning) return;
        // The gem may be closer to the camera than its rim.
        Transform.LocalScale = new(_scale * gem.Size * gem.Nearness);
    }

    protected override void OnCreated() => _scale = Transform.LocalScale.X;

    protected override void OnDisabled() => (_gem, _rank) = (null, -1);

    protected override void Draw(Painter painter)
    {
        if (_rank >= 0) painter.Draw(Shown, Bounds, Color);
    }

    private void FindGem()
    {
        var board = Object.GetAbove<BoardRenderController>()?.RenderBoard;
        var gem = board?.GetGemAtWorldLocation(Transform.Position);
        (_rank, _gem) = (gem?.GemType.Rank ?? 0, board?.GetGemRenderer(gem)?.Picture);
    }
}
