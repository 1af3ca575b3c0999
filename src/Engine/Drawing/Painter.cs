using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// What drawables paint with, in their object's own space: units, Y up. Opacity and blend mode of the drawable and of
/// the groups above it are taken care of. Nothing in here allocates.
/// </summary>
public sealed class Painter : IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private SKPoint[] _texture = [];
    private SKRotationScaleMatrix[] _turns = [];
    private SKRect[] _regions = [];
    private uint[] _colors = [];
    private bool _tinted;

    /// <summary>The bare canvas, for what the painter has no word for. Leave its matrix and clip as they were.</summary>
    public required SKCanvas Skia { get; set; }

    /// <summary>Of the groups above the drawable.</summary>
    public float Opacity { get; internal set; } = 1;

    public BlendMode Blend { get; set; }

    /// <summary>Pixels of the target for a unit of the object's space, about its origin.</summary>
    public float PixelsPerUnit
    {
        get
        {
            var matrix = Skia.TotalMatrix;
            var depth = matrix.Persp2 == 0 ? 1 : 1 / matrix.Persp2;
            var area = MathF.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY) * depth * depth;
            return MathF.Sqrt(area);
        }
    }

    /// <summary>
    /// A brush for texts, paths and whatever else is painted through <see cref="Skia"/>: of that colour, with the
    /// opacity and the blend mode that hold here. Good until the next call.
    /// </summary>
    public SKPaint Brush(Color color)
    {
        ClearTint();
        _paint.ColorF = color.WithAlpha(color.A * Opacity).ToSkia();
        _paint.BlendMode = Blend.ToSkia();
        return _paint;
    }

    public void Fill(Box box, Color color) => Skia.DrawRect(box.Left, box.Bottom, box.Width, box.Height, Brush(color));

    /// <summary>The whole picture, stretched into that box. Its ink and shadow may reach beyond.</summary>
    public void Draw(Picture picture, Box into, Color tint)
    {
        if (!TryTint(tint)) return;
        var stretch = into.Size / picture.Size;
        var bitmap = picture.At(PixelsPerUnit * MathF.Max(stretch.X, stretch.Y));
        var bleed = stretch * picture.Bleed;
        Draw(bitmap.Image, SKRect.Create(bitmap.Image.Width, bitmap.Image.Height),
            new Box(into.X - bleed.X, into.Y - bleed.Y, into.Width + 2 * bleed.X, into.Height + 2 * bleed.Y));
    }

    /// <param name="region">A part of the picture, from 0 to 1 with Y up. Beyond that, the picture repeats.</param>
    public void DrawRegion(Picture picture, Box region, Box into, Color tint)
    {
        if (region.Width == 0 || region.Height == 0) return;
        var bitmap = picture.At(PixelsPerUnit * into.Width / (MathF.Abs(region.Width) * picture.Size.X));
        var size = new Vector2(bitmap.Image.Width, bitmap.Image.Height);
        if (region is { Left: >= 0, Bottom: >= 0, Width: > 0, Height: > 0, Right: <= 1, Top: <= 1 })
        {
            if (!TryTint(tint)) return;
            Draw(bitmap.Image, new SKRect(region.Left * size.X, (1 - region.Top) * size.Y, region.Right * size.X, (1 - region.Bottom) * size.Y), into);
            return;
        }
        ReadOnlySpan<Vector2> corners = [into.Min, new(into.Left, into.Top), into.Max, new(into.Right, into.Bottom)];
        ReadOnlySpan<Vector2> texture = [region.Min, new(region.Left, region.Top), region.Max, new(region.Right, region.Bottom)];
        DrawTriangles(picture, corners, texture, [], [0, 1, 2, 0, 2, 3], tint);
    }

    /// <summary>The picture with its margins as they are and its middle stretched. A box too small for the margins shrinks them.</summary>
    public void DrawSliced(Picture picture, Box into, Color tint, bool middle = true)
    {
        if (!TryTint(tint)) return;
        var (image, scale) = picture.At(PixelsPerUnit);
        var (border, bleed) = (picture.Border, picture.Bleed);
        var center = new SKRectI(
            Math.Clamp((int)MathF.Round((border.Left + bleed) * scale), 0, image.Width - 1),
            Math.Clamp((int)MathF.Round((border.Top + bleed) * scale), 0, image.Height - 1),
            Math.Clamp((int)MathF.Round(image.Width - (border.Right + bleed) * scale), 1, image.Width),
            Math.Clamp((int)MathF.Round(image.Height - (border.Bottom + bleed) * scale), 1, image.Height));
        if (center.Right <= center.Left) center.Right = center.Left + 1;
        if (center.Bottom <= center.Top) center.Bottom = center.Top + 1;

        var outer = into.Grow(bleed);
        Skia.Save();
        Skia.Translate(outer.Left, outer.Top);
        Skia.Scale(1 / scale, -1 / scale);
        var (width, height) = (outer.Width * scale, outer.Height * scale);
        if (!middle)
            Skia.ClipRect(new SKRect(center.Left, center.Top, width - image.Width + center.Right, height - image.Height + center.Bottom), SKClipOperation.Difference);
        Skia.DrawImageNinePatch(image, center, new SKRect(0, 0, width, height), SKFilterMode.Linear, _paint);
        Skia.Restore();
    }

    /// <summary>The picture again and again, in its own size, from the lower left corner.</summary>
    public void DrawTiled(Picture picture, Box into, Color tint) =>
        DrawRegion(picture, new Box(0, 0, into.Width / picture.Size.X, into.Height / picture.Size.Y), into, tint);

    /// <summary>Triangles with a picture, with colours at their corners, or with both.</summary>
    /// <param name="texture">Where each corner lies on the picture, from 0 to 1 with Y up; beyond that, the picture repeats.</param>
    /// <param name="colors">One a corner, or none.</param>
    /// <param name="triangles">Three corners each; none if the corners are in order.</param>
    public unsafe void DrawTriangles(Picture? picture, ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> texture,
        ReadOnlySpan<Color> colors, ReadOnlySpan<ushort> triangles, Color tint)
    {
        if (corners.Length < 3 || tint.A * Opacity <= 0) return;
        Grow(ref _colors, corners.Length);
        if (colors.IsEmpty) Array.Fill(_colors, Pack(tint), 0, corners.Length);
        else for (var i = 0; i < corners.Length; i++) _colors[i] = Pack(colors[i] * tint);

        var paint = Brush(new(1, 1, 1, 1));
        nint textured = 0;
        if (picture is not null)
        {
            var image = picture.At(PixelsPerUnit).Image;
            Grow(ref _texture, corners.Length);
            for (var i = 0; i < corners.Length; i++) _texture[i] = new(texture[i].X * image.Width, (1 - texture[i].Y) * image.Height);
            var sampling = Smooth;
            textured = SkiaNative.sk_image_make_shader(image.Handle, SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, &sampling, null);
            SkiaNative.sk_paint_set_shader(paint.Handle, textured);
        }
        fixed (Vector2* places = corners)
        fixed (SKPoint* on = _texture)
        fixed (uint* tints = _colors)
        fixed (ushort* indices = triangles)
        {
            var vertices = SkiaNative.sk_vertices_make_copy(SKVertexMode.Triangles, corners.Length, (SKPoint*)places,
                picture is null ? null : on, tints, triangles.Length, indices);
            SkiaNative.sk_canvas_draw_vertices(Skia.Handle, vertices, SKBlendMode.Modulate, paint.Handle);
            SkiaNative.sk_vertices_unref(vertices);
        }
        if (textured == 0) return;
        SkiaNative.sk_paint_set_shader(paint.Handle, 0);
        SkiaNative.sk_shader_unref(textured);
    }

    /// <summary>Many small pictures at once, all from the same one.</summary>
    public unsafe void DrawSprites(Picture picture, ReadOnlySpan<Sprite> sprites, Color tint)
    {
        if (sprites.IsEmpty || tint.A * Opacity <= 0) return;
        var largest = 0f;
        foreach (ref readonly var sprite in sprites) largest = MathF.Max(largest, sprite.Width / RegionOf(sprite).Width);
        var image = picture.At(PixelsPerUnit * largest / picture.Size.X).Image;

        Grow(ref _turns, sprites.Length);
        Grow(ref _regions, sprites.Length);
        Grow(ref _colors, sprites.Length);
        for (var i = 0; i < sprites.Length; i++)
        {
            ref readonly var sprite = ref sprites[i];
            var region = RegionOf(sprite);
            var (width, height) = (region.Width * image.Width, region.Height * image.Height);
            // The bitmap's Y points down, so the painter turns the canvas over and the sprites the other way round.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(-sprite.Turn));
            var scale = sprite.Width / width;
            (sin, cos) = (sin * scale, cos * scale);
            _turns[i] = new(cos, sin,
                sprite.Place.X - (cos * width - sin * height) / 2,
                -sprite.Place.Y - (sin * width + cos * height) / 2);
            _regions[i] = SKRect.Create(region.Left * image.Width, (1 - region.Top) * image.Height, width, height);
            _colors[i] = Pack(sprite.Color * tint);
        }
        var paint = Brush(Color.White);
        var sampling = Shrunk;
        Skia.Save();
        Skia.Scale(1, -1);
        fixed (SKRotationScaleMatrix* turns = _turns)
        fixed (SKRect* regions = _regions)
        fixed (uint* colors = _colors)
            SkiaNative.sk_canvas_draw_atlas(Skia.Handle, image.Handle, turns, regions, colors, sprites.Length, SKBlendMode.Modulate, &sampling, null, paint.Handle);
        Skia.Restore();

        static Box RegionOf(in Sprite sprite) => sprite.Region.Width == 0 ? new(0, 0, 1, 1) : sprite.Region;
    }

    public void Dispose() => _paint.Dispose();

    private void Draw(SKImage image, SKRect from, Box into)
    {
        Skia.Save();
        Skia.Scale(1, -1);
        var shrinks = from.Width > into.Width * PixelsPerUnit * 1.5f;
        Skia.DrawImage(image, from, new SKRect(into.Left, -into.Top, into.Right, -into.Bottom), shrinks ? Shrunk : Smooth, _paint);
        Skia.Restore();
    }

    /// <summary>Readies the brush for a picture.</summary>
    /// <returns>Whether anything would be seen.</returns>
    private bool TryTint(Color tint)
    {
        if (tint.A * Opacity <= 0) return false;
        Brush(new(1, 1, 1, tint.A));
        if (tint is { R: 1, G: 1, B: 1 }) return true;
        var filter = SkiaNative.sk_colorfilter_new_mode(Pack(tint with { A = 1 }, 1), SKBlendMode.Modulate);
        SkiaNative.sk_paint_set_colorfilter(_paint.Handle, filter);
        SkiaNative.sk_colorfilter_unref(filter);
        _tinted = true;
        return true;
    }

    private void ClearTint()
    {
        if (_tinted) SkiaNative.sk_paint_set_colorfilter(_paint.Handle, 0);
        _tinted = false;
    }

    private uint Pack(Color color) => Pack(color, Opacity);

    private static uint Pack(Color color, float opacity) =>
        Byte(color.A * opacity) << 24 | Byte(color.R) << 16 | Byte(color.G) << 8 | Byte(color.B);

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);

    private static void Grow<T>(ref T[] buffer, int length)
    {
        if (buffer.Length < length) buffer = new T[(int)BitOperations.RoundUpToPowerOf2((uint)length)];
    }
}
