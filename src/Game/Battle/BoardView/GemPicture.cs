using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The picture of a gem, a child of its <see cref="GemRenderer"/>. It is animated like a soft body: it stretches while falling,
/// flattens on landing, grows while it is held, and smooths jumps of the view. It is clipped at the top and bottom of the board.
/// </summary>
public sealed class GemPicture : Image, ILateUpdate
{
    /// <summary>The scale of a held gem, in addition to the effect of its lift towards the camera.</summary>
    private const float HeldSize = 1.14f;

    private const float PoppedSize = 1.45f, PoppedTime = 0.6f;

    /// <summary>The scale of a petrified gem, which is hidden behind a stone.</summary>
    private const float PetrifiedSize = 0.75f;

    /// <summary>The spring of the held size: it reaches its target after 80 ms, with a small overshoot.</summary>
    private const float Stiffness = 2400, Damping = 58;

    /// <summary>The maximum stretch while falling, and the maximum flattening on landing.</summary>
    private const float MostStretch = 0.14f, MostSquash = 0.2f;

    /// <summary>The speed in tiles/s after a fall over the whole board, and that of the bounce after it.</summary>
    private const float FastFall = 35, HardBounce = 8;

    /// <summary>The time constants in seconds with which jumps of the view, the stretch and the size of petrified gems are smoothed.</summary>
    private const float GlideTime = 0.035f, StretchTime = 0.025f, PetrifyTime = 0.05f;

    private GemRenderer? _view;
    private float _size = 1, _sizeSpeed, _stretch, _statusSize = 1;
    private Vector3 _viewAt, _lag;
    private bool _isFresh;
    private float _unit;
    private double _litUntil;

    /// <summary>A factor for the size, for effects that grow or shrink a gem.</summary>
    [Set] public float Swell { get; set; } = 1;

    /// <summary>Keeps its colours on a dimmed board.</summary>
    [Set] public bool Lit { get; set; }

    /// <summary>Enlarges the picture briefly, after the gem has changed its type.</summary>
    public void Pop() => (_size, _litUntil) = (PoppedSize, Clock.Time + PoppedTime);

    /// <summary>The current scale, without stretching and flattening.</summary>
    public float Size => _size * Swell;

    /// <summary>The magnification by the lift towards the camera.</summary>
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
        _stretch = Approach(_stretch, stretch, StretchTime);
        _statusSize = Approach(_statusSize, view.Gem?.Status is { Status: GemStatus.Petrify } ? PetrifiedSize : 1, PetrifyTime);
        var size = _unit * _size * _statusSize * Swell;
        Transform.LocalScale = new(size * (1 - 0.7f * _stretch), size * (1 + _stretch), _unit);
        // The gem flattens towards the bottom of its tile.
        Transform.LocalPosition = _lag + new Vector3(0, MathF.Min(_stretch, 0) * 0.4f, 0);
    }

    protected override void OnCreated()
    {
        _view = Object.Parent?.Get<GemRenderer>();
        _unit = Transform.LocalScale.X;
    }

    protected override void OnEnabled()
    {
        _size = 1;
        _sizeSpeed = 0;
        _statusSize = 1;
        _stretch = 0;
        (_lag, _isFresh) = (Vector3.Zero, true);
        (Swell, Lit, _litUntil) = (1, false, 0);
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
        // Convert from the tile's space to that of the picture.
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

    /// <summary>Swaps and the paths of matched gems end with a jump. The picture follows smoothly.</summary>
    private void Glide(GemRenderer view, float delta)
    {
        var place = view.Transform.Position;
        if (view.GemAnimation is not (GemAnimation.None or GemAnimation.Orphaned) || (view.Gem is null && view.GemAnimation == GemAnimation.None))
            _lag = Vector3.Zero;
        else
        {
            if (_lag != Vector3.Zero) _lag = _lag.LengthSquared() < 1e-5f ? Vector3.Zero : _lag * MathF.Exp(-delta / GlideTime);
            if (place != _viewAt && !_isFresh) _lag += view.Transform.ToLocal(_viewAt) - view.Transform.ToLocal(place);
        }
        (_viewAt, _isFresh) = (place, false);
    }

    /// <summary>Returns the value after this frame.</summary>
    private float Approach(float value, float target, float timeConstant) =>
        MathF.Abs(target - value) < 0.001f ? target : value + (target - value) * (1 - MathF.Exp(-Clock.Delta / timeConstant));

    private void Spring(float goal, float delta)
    {
        _sizeSpeed += ((goal - _size) * Stiffness - _sizeSpeed * Damping) * delta;
        _size += _sizeSpeed * delta;
        if (MathF.Abs(_size - goal) < 0.002f && MathF.Abs(_sizeSpeed) < 0.05f) (_size, _sizeSpeed) = (goal, 0);
    }
}
