using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The picture of a gem, a child of its <see cref="GemRenderer"/>. It shows the weight of the gem: it stretches in a fall,
/// flattens on landing, grows while it is held, and glides where the view jumps. Nothing of it is seen above or below the board.
/// </summary>
public sealed class GemPicture : Image, ILateUpdate
{
    /// <summary>Of the size of a held gem; its lift towards the camera adds to that.</summary>
    private const float HeldSize = 1.14f;

    private const float PoppedSize = 1.45f, PoppedTime = 0.6f;

    /// <summary>The spring of the held size: it arrives after 80 ms, a little beyond its goal.</summary>
    private const float Stiffness = 2400, Damping = 58;

    /// <summary>How much a gem stretches at its fastest and flattens at its hardest landing.</summary>
    private const float MostStretch = 0.14f, MostSquash = 0.2f;

    /// <summary>Tiles in a second: of a fall over the whole board, and of the bounce after it.</summary>
    private const float FastFall = 35, HardBounce = 8;

    /// <summary>How fast a jump of the view is made up for: a part of e is left after so many seconds.</summary>
    private const float GlideTime = 0.035f;

    private GemRenderer? _view;
    private float _size = 1, _sizeSpeed, _stretch;
    private Vector3 _viewAt, _lag;
    private bool _isFresh;
    private float _unit;
    private double _litUntil;

    /// <summary>Multiplies the size; for effects that let a gem swell or vanish.</summary>
    [Set] public float Swell { get; set; } = 1;

    /// <summary>Keeps its colours on a dimmed board.</summary>
    [Set] public bool Lit { get; set; }

    /// <summary>Jumps out for a moment: a gem has become another one.</summary>
    public void Pop() => (_size, _litUntil) = (PoppedSize, Clock.Time + PoppedTime);

    /// <summary>What it has grown to, but for its flattening in a fall.</summary>
    public float Size => _size * Swell;

    /// <summary>How much larger it is seen than on its tile, because it has risen towards the camera.</summary>
    public float Nearness => _view.Live() is { RenderCamera: { } camera } view && view.Object.Parent is { } tile
        ? camera.Transform.ToLocal(tile.Transform.Position).Z / camera.Transform.ToLocal(view.Transform.Position).Z
        : 1;

    public void LateUpdate()
    {
        if (_view.Live() is not { } view || !view.BoardRenderer.IsAlive()) return;
        var (delta, state) = (Clock.Delta, view.GemAnimation);
        Glide(view, delta);
        var goal = state is GemAnimation.SwapPrimary or GemAnimation.SweepPrimary ? HeldSize : 1;
        if (_size != goal || _sizeSpeed != 0) Spring(goal, MathF.Min(delta, 1 / 60f));

        var stretch = state switch
        {
            GemAnimation.FallOn or GemAnimation.FallOff => MostStretch * MathF.Min(-view.Velocity.Y / FastFall, 1),
            GemAnimation.Bounce => -MostSquash * Math.Clamp(view.Velocity.Y / HardBounce, 0, 1),
            _ => 0,
        };
        _stretch = MathF.Abs(stretch - _stretch) < 0.001f ? stretch : _stretch + (stretch - _stretch) * (1 - MathF.Exp(-delta / 0.025f));

        var size = _unit * _size * Swell;
        Transform.LocalScale = new(size * (1 - 0.7f * _stretch), size * (1 + _stretch), _unit);
        // It flattens onto the floor of its tile.
        Transform.LocalPosition = _lag + new Vector3(0, MathF.Min(_stretch, 0) * 0.4f, 0);
    }

    protected override void OnCreated()
    {
        _view = Object.Parent?.Get<GemRenderer>();
        _unit = Transform.LocalScale.X;
    }

    protected override void OnEnabled()
    {
        (_size, _sizeSpeed, _stretch, _lag, _isFresh, _litUntil) = (1, 0, 0, Vector3.Zero, true, 0);
        (Swell, Lit) = (1, false);
        Transform.LocalScale = new(_unit);
        Transform.LocalPosition = Vector3.Zero;
    }

    protected override void Draw(Painter painter)
    {
        var color = Color;
        if (Lit || Clock.Time < _litUntil) Color = Color.White.WithAlpha(color.A);
        DrawOnBoard(painter);
        Color = color;
    }

    private void DrawOnBoard(Painter painter)
    {
        if (_view is not { BoardRenderer: { } board, Gem: { } gem, IsFloating: false } || !board.TryGetOpening(gem.Coord.Y, out var bottom, out var top))
        {
            base.Draw(painter);
            return;
        }
        // From the tile's space to that of the picture.
        var offset = _view.Transform.LocalPosition.Y + Transform.LocalPosition.Y;
        (bottom, top) = ((bottom - offset) / Transform.LocalScale.Y, (top - offset) / Transform.LocalScale.Y);
        var bounds = Bounds;
        if (bounds.Bottom >= top || bounds.Top <= bottom) return;
        if (bounds.Bottom >= bottom && bounds.Top <= top)
        {
            base.Draw(painter);
            return;
        }
        painter.Skia.Save();
        painter.Skia.ClipRect(new(bounds.Left, MathF.Max(bottom, bounds.Bottom), bounds.Right, MathF.Min(top, bounds.Top)));
        base.Draw(painter);
        painter.Skia.Restore();
    }

    /// <summary>A swap ends with a jump, and so does the way of a gem that is locked for its match. The picture follows smoothly.</summary>
    private void Glide(GemRenderer view, float delta)
    {
        var place = view.Transform.Position;
        if (view.GemAnimation is not (GemAnimation.None or GemAnimation.Orphaned) || (view.Gem is null && view.GemAnimation == GemAnimation.None)) _lag = Vector3.Zero;
        else
        {
            if (_lag != Vector3.Zero) _lag = _lag.LengthSquared() < 1e-5f ? Vector3.Zero : _lag * MathF.Exp(-delta / GlideTime);
            if (place != _viewAt && !_isFresh) _lag += view.Transform.ToLocal(_viewAt) - view.Transform.ToLocal(place);
        }
        (_viewAt, _isFresh) = (place, false);
    }

    private void Spring(float goal, float delta)
    {
        _sizeSpeed += ((goal - _size) * Stiffness - _sizeSpeed * Damping) * delta;
        _size += _sizeSpeed * delta;
        if (MathF.Abs(_size - goal) < 0.002f && MathF.Abs(_sizeSpeed) < 0.05f) (_size, _sizeSpeed) = (goal, 0);
    }
}
