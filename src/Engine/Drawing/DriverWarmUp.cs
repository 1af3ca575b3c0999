using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Draws each kind of shape once, one in each frame, where the rest of the frame covers it. Graphics drivers compile their
/// programs when these are first used. Without this, the first explosion of a battle would stop the game for up to 0.1 s.
/// </summary>
internal sealed class DriverWarmUp : IDisposable
{
    private static readonly BlendMode[] Blends = [BlendMode.Normal, BlendMode.Additive];
    private static readonly SKMatrix Upright = SKMatrix.CreateScale(1.1f, 1.1f), Rotated = SKMatrix.CreateRotationDegrees(5);
    private static readonly SKMatrix Tilted = new(1, 0, 0, 0, 1, 0, 0.01f, 0, 1);
    private static readonly Color Half = Color.White.WithAlpha(0.5f), Tint = new(1, 0.5f, 0.5f);

    /// <summary>The part of the window that is used.</summary>
    private static readonly Box Corner = new(0, 0, 2, 2);

    /// <summary>A part of a picture.</summary>
    private static readonly Box Middle = new(0.25f, 0.25f, 0.5f, 0.5f);

    /// <summary>The size of the area in which whole pictures fit, in pixels.</summary>
    private const int Room = 64;

    /// <summary>The programs also depend on whether the sizes of textures are powers of two.</summary>
    private readonly Picture[] _pictures = [MakePicture(24, 24), MakePicture(32, 32), MakePicture(24, 24, clearEdges: false)];

    private readonly Picture[] _mixed =
        [MakePicture(24, 32), MakePicture(32, 24), MakePicture(24, 32, clearEdges: false), MakePicture(32, 24, clearEdges: false)];

    private readonly Picture[] _uneven = [MakePicture(24, 9), MakePicture(9, 24)];

    private readonly Painter _painter = new() { Skia = null!, Matrix = Matrix4x4.Identity, PixelsPerUnit = 1 };
    private readonly Queue<Action> _shapes = new();
    private readonly ConcurrentQueue<Effect> _effects;

    public bool HasEnded => _shapes.Count == 0 && _effects.IsEmpty;

    /// <param name="effects">The loaded effects. Other threads can add more.</param>
    public DriverWarmUp(ConcurrentQueue<Effect> effects)
    {
        _effects = effects;
        foreach (var blend in Blends)
            foreach (var picture in _pictures) AddShapes(picture, blend);
        // The shadows of figures, some of which look out of a window.
        foreach (var clips in new[] { false, true })
            foreach (var place in new[] { Upright, Rotated, Tilted })
                foreach (var color in new[] { Half, Color.White }) _shapes.Enqueue(() => DrawShadow(place, color, clips));
        // Mipmaps of pictures that were drawn without them before. The programs depend on whether width and height are even.
        foreach (var picture in _uneven)
            foreach (var size in new[] { 24, 2 }) _shapes.Enqueue(() => _painter.Draw(picture, new(0, 0, size, size), Half));
        foreach (var picture in _mixed)
            foreach (var color in new[] { Color.White, Half, Tint })
                _shapes.Enqueue(() =>
                {
                    _painter.Blend = BlendMode.Normal;
                    _painter.Skia.Concat(Upright);
                    _painter.Draw(picture, new(0, 0, picture.Size.X, picture.Size.Y), color);
                });
        // Backgrounds are drawn pixel by pixel, without filtering and smooth edges.
        foreach (var tint in new[] { Color.White, Half }) _shapes.Enqueue(() => _painter.Draw(_pictures[^1], new(0, 0, 24, 24), tint));
        // Rays and figures that look out of a growing window.
        foreach (var blend in new[] { BlendMode.Normal, BlendMode.Additive })
            foreach (var picture in _pictures) AddClipped(picture, blend);
    }

    public void DrawNext(SKCanvas window)
    {
        _painter.Skia = window;
        if (_shapes.Count == 0 && _effects.TryDequeue(out var effect)) AddShapes(effect);
        if (!_shapes.TryDequeue(out var draw)) return;
        var saved = window.Save();
        window.ClipRect(new(0, 0, Room, Room));
        window.Save();
        draw();
        window.Restore();
        window.Clear(SKColors.Black);
        window.RestoreToCount(saved);
    }

    public void Dispose()
    {
        _painter.Dispose();
        foreach (var picture in _pictures.Concat(_uneven).Concat(_mixed)) picture.Dispose();
    }

    private void AddShapes(Picture picture, BlendMode blend)
    {
        var whole = new Box(0, 0, picture.Size.X, picture.Size.Y);
        Add(Upright, () => _painter.Draw(picture, whole, Color.White));
        Add(Tilted, () => _painter.Draw(picture, whole, Color.White));
        Add(Upright, () => _painter.Draw(picture, whole, Half));
        Add(Upright, () => _painter.Draw(picture, Corner, Half));
        Add(Upright, () => _painter.Draw(picture, Corner, Tint));
        foreach (var place in new[] { Upright, Rotated }) Add(place, () => _painter.Draw(picture, Corner, Tint.WithAlpha(0.5f)));
        Add(Rotated, () => _painter.Draw(picture, Corner, Half));
        // Parts of figures, and pictures that grow from a point.
        if (blend == BlendMode.Normal)
            foreach (var place in new[] { Upright, Rotated })
            {
                foreach (var color in new[] { Half, Color.White }) Add(place, () => _painter.DrawRegion(picture, Middle, whole, color));
                Add(place, () => _painter.Draw(picture, Corner, Color.White));
            }
        Add(Upright, () =>
        {
            _painter.Skia.ClipRect(new(0, 0, 1.5f, 1.5f), SKClipOperation.Intersect, true);
            _painter.DrawSliced(picture, whole, Color.White);
        });
        foreach (var place in new[] { Upright, Rotated })
            Add(place, () => _painter.DrawSprites(picture, [new Sprite(Vector2.One, 30, 2, Half), new Sprite(Vector2.One, 0, 2, Tint)], Color.White));
        foreach (var place in new[] { SKMatrix.Identity, Upright, Rotated })
        {
            Add(place, () => DrawTriangle(picture, 1));
            Add(place, () => DrawTriangle(picture, 1, repeats: true));
            Add(place, () => DrawTriangle(picture, 0.1f));
            Add(place, () => DrawTriangle(null, 1));
        }

        void Add(SKMatrix place, Action draw)
        {
            // The drawing library crops pictures that extend beyond a clip, and uses other programs for them.
            foreach (var isCropped in new[] { false, true }) _shapes.Enqueue(() =>
            {
                _painter.Blend = blend;
                if (isCropped) _painter.Skia.ClipRect(new(0, 0, Corner.Right, Corner.Top));
                _painter.Skia.Concat(place);
                draw();
            });
        }
    }

    private void AddClipped(Picture picture, BlendMode blend)
    {
        foreach (var place in new[] { Upright, Rotated })
        {
            foreach (var color in new[] { Half, Color.White })
            {
                Add(() => _painter.Draw(picture, Corner, color));
                Add(() => _painter.DrawRegion(picture, Middle, Corner, color));
            }
            Add(() => DrawTriangle(picture, 1));

            void Add(Action draw) => _shapes.Enqueue(() =>
            {
                _painter.Blend = blend;
                _painter.Skia.ClipRect(new(0.1f, 0.1f, 1.5f, 1.5f), SKClipOperation.Intersect, true);
                _painter.Skia.Concat(place);
                draw();
            });
        }
    }

    /// <param name="scale">Pictures that appear much smaller than their bitmap are drawn with mipmaps.</param>
    /// <param name="repeats">Whether the picture repeats outside of its area.</param>
    private void DrawTriangle(Picture? picture, float scale, bool repeats = false)
    {
        _painter.PixelsPerUnit = scale;
        ReadOnlySpan<Vector2> corners = [new(0, 0), new(0, 2), new(2, 2)], whole = [new(0, 0), new(0, 1), new(1, 1)];
        _painter.DrawTriangles(picture, corners, picture is null ? [] : repeats ? corners : whole, [Half, Half, Color.White], [], Color.White);
        _painter.PixelsPerUnit = 1;
    }

    private void DrawShadow(SKMatrix place, Color color, bool clips)
    {
        if (clips) _painter.Skia.ClipRect(new(0.1f, 0.1f, 1.5f, 1.5f), SKClipOperation.Intersect, true);
        _painter.Skia.Concat(place);
        _painter.Skia.DrawOval(1, 1, 8, 3, _painter.Brush(color));
    }

    private void AddShapes(Effect effect)
    {
        foreach (var place in new[] { Upright, Rotated })
            foreach (var picture in _pictures)
                foreach (var box in new[] { Corner, new Box(0, 0, picture.Size.X, picture.Size.Y) })
                    _shapes.Enqueue(() =>
                    {
                        (_painter.Blend, _painter.Material) = (BlendMode.Normal, new(effect));
                        _painter.Skia.Concat(place);
                        _painter.Draw(picture, box, Color.White);
                        _painter.Material = null;
                    });
    }

    private static Picture MakePicture(int width, int height, bool clearEdges = true)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(SKColors.Gray);
        return new(new ImageSource(new(surface.Snapshot(), 1, clearEdges)), border: new(4, 4, 4, 4));
    }
}
