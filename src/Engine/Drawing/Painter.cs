using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// The drawing functions for drawables, in local space: units, Y up. Group opacity, blend mode and material are applied
/// automatically. Drawing doesn't allocate memory.
/// </summary>
public sealed class Painter : IDisposable
{
    /// <summary>Pictures are enlarged by up to this factor before a larger bitmap is rendered, so that short animations don't need one.</summary>
    private const float Stretch = 1.3f;

    /// <summary>Pictures that are shrunk by more than this factor are drawn with mipmaps, or they would flicker.</summary>
    private const float Shrink = 2;

    /// <summary>In pixels.</summary>
    private const int LargeBitmap = 1 << 19;

    internal static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    internal static readonly SKSamplingOptions Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>The indexes of a rectangle's two triangles.</summary>
    private static ReadOnlySpan<ushort> Quad => [0, 1, 2, 0, 2, 3];

    /// <summary>The indexes of the triangles of a polygon with up to eight corners.</summary>
    private static ReadOnlySpan<ushort> Fan => [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6, 0, 6, 7];

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private SKRotationScaleMatrix[] _turns = [];
    private SKRect[] _regions = [];
    private uint[] _colors = [];
    private Vector2[] _seen = [];
    private Vector2[] _corners = [], _texture = [];
    private Color[] _tints = [];
    private ushort[] _whole = [];
    private bool _filtered;
    private float _stretch = 1;
    private float _pixelsPerUnit;

    /// <summary>The underlying canvas, for everything that the painter doesn't support. Restore its matrix and clip afterwards.</summary>
    public required SKCanvas Skia { get; set; }

    /// <summary>The opacity of the groups that contain the drawable.</summary>
    public float Opacity { get; internal set; } = 1;

    /// <summary>The light that tints figures.</summary>
    internal Color Light { get; set; } = Color.White;

    public BlendMode Blend { get; set; }
    public Material? Material { get; set; }

    /// <summary>The blur radius of pictures in pixels.</summary>
    internal float Softness { get; set; }

    /// <summary>Whether the drawable extends behind the camera. Only triangles are drawn correctly then.</summary>
    internal bool IsCut { get; set; }

    /// <summary>Transforms from local space, including depth, to pixels of the target.</summary>
    internal Matrix4x4 Matrix { get; set; } = Matrix4x4.Identity;

    /// <summary>The minimum resolution at which pictures are cached.</summary>
    internal float UsualPixelsPerUnit { get; set; }

    /// <summary>See <see cref="Renderer.NeverWaits"/>.</summary>
    internal bool NeverWaits { get; set; }

    /// <summary>Set if a picture was drawn in a low resolution while a worker is still rendering the right one.</summary>
    internal bool IsCoarse { get; set; }

    /// <summary>The number of pixels per unit at the object's origin.</summary>
    public float PixelsPerUnit
    {
        get => _pixelsPerUnit > 0 ? _pixelsPerUnit : Measure(Skia.TotalMatrix, default);
        internal set => _pixelsPerUnit = value;
    }

    /// <summary>The resolution for unscaled pictures. Rounded to fixed steps, so that small scale animations don't render new bitmaps.</summary>
    private float Detail
    {
        get
        {
            var (now, usual) = (PixelsPerUnit, UsualPixelsPerUnit);
            return usual <= 0 ? now : Round(now, usual);
        }
    }

    /// <summary>Returns the resolution at which pictures are cached that appear with that number of pixels per unit.</summary>
    internal static float Round(float pixelsPerUnit, float usual) => pixelsPerUnit <= usual * Stretch
        ? usual
        : usual * MathF.Pow(2, MathF.Ceiling(2 * MathF.Log2(pixelsPerUnit / usual / Stretch)) / 2);

    /// <summary>
    /// Returns a paint with the colour and the drawable's settings, for drawing texts, paths and other shapes with
    /// <see cref="Skia"/>. Valid until the next call.
    /// </summary>
    public SKPaint Brush(Color color)
    {
        _paint.ColorF = color.WithAlpha(color.A * Opacity).ToSkia();
        _paint.BlendMode = Blend.ToSkia();
        SetFilter(Color.White);
        return _paint;
    }

    /// <summary>Like <see cref="Brush"/>, for images. The colour is multiplied with the image.</summary>
    public SKPaint Tint(Color tint)
    {
        _paint.ColorF = new SKColorF(1, 1, 1, Math.Clamp(tint.A * Opacity, 0, 1));
        _paint.BlendMode = Blend.ToSkia();
        SetFilter(tint);
        return _paint;
    }

    public void Fill(Box box, Color color)
    {
        if (color.A * Opacity > 0) Skia.DrawRect(box.Left, box.Bottom, box.Width, box.Height, Brush(color));
    }

    /// <summary>Draws the whole picture, stretched to the box. Outlines and shadows extend beyond it.</summary>
    public void Draw(Picture picture, Box into, Color tint)
    {
        if (!IsSeen(tint, into)) return;
        var stretch = into.Size / picture.Size;
        var bleed = stretch * picture.Bleed;
        into = new(into.X - bleed.X, into.Y - bleed.Y, into.Width + 2 * bleed.X, into.Height + 2 * bleed.Y);
        if (NeedsTriangles)
        {
            DrawQuad(picture, new(0, 0, 1, 1), into, tint);
            return;
        }
        var larger = MathF.Max(stretch.X, stretch.Y);
        if (Softness > 0.5f)
        {
            if (!IsReady(picture, larger)) return;
            var (soft, room) = picture.Soft(Softness / PixelsPerUnit / larger, Detail * larger);
            into = new(into.X - room * stretch.X, into.Y - room * stretch.Y, into.Width + 2 * room * stretch.X, into.Height + 2 * room * stretch.Y);
            DrawImage(new(soft, 1, HasClearEdges: true), SKRect.Create(soft.Width, soft.Height), into, tint);
            return;
        }
        if (TryDrawVisible(picture, new(0, 0, 1, 1), into, tint)) return;
        var bitmap = BitmapOf(picture, Detail * picture.LimitStretch(larger));
        if (bitmap.Image is null) return;
        DrawImage(bitmap, SKRect.Create(bitmap.Image.Width, bitmap.Image.Height), into, tint);
    }

    /// <param name="region">The part of the picture, from 0 to 1, Y up. The picture repeats outside of this range.</param>
    public void DrawRegion(Picture picture, Box region, Box into, Color tint)
    {
        if (region.Width == 0 || region.Height == 0 || !IsSeen(tint, into)) return;
        if (NeedsTriangles || region is not { Left: >= 0, Bottom: >= 0, Width: > 0, Height: > 0, Right: <= 1, Top: <= 1 })
        {
            DrawQuad(picture, region, into, tint);
            return;
        }
        if (TryDrawVisible(picture, region, into, tint)) return;
        var bitmap = BitmapOf(picture, Detail * into.Width / (region.Width * picture.Size.X));
        if (bitmap.Image is null) return;
        var (width, height) = (bitmap.Image.Width, bitmap.Image.Height);
        DrawImage(bitmap, new SKRect(region.Left * width, (1 - region.Top) * height, region.Right * width, (1 - region.Bottom) * height), into, tint);
    }

    /// <summary>Repeats the picture in its own size, starting at the lower left corner.</summary>
    public void DrawTiled(Picture picture, Box into, Color tint) =>
        DrawRegion(picture, new Box(0, 0, into.Width / picture.Size.X, into.Height / picture.Size.Y), into, tint);

    /// <summary>Draws the picture with fixed borders and a stretched centre. The borders shrink if the box is too small.</summary>
    public void DrawSliced(Picture picture, Box into, Color tint, bool middle = true)
    {
        if (!IsSeen(tint, into)) return;
        var border = picture.Border;
        var room = new Insets(border.Left + picture.Bleed, border.Top + picture.Bleed, border.Bottom + picture.Bleed, border.Right + picture.Bleed);
        into = into.Grow(picture.Bleed);
        if (NeedsTriangles)
        {
            DrawSlicedQuads(picture, room, into, tint, middle);
            return;
        }
        var (image, scale, _) = BitmapOf(picture, Detail);
        if (image is null) return;
        var left = Math.Clamp((int)MathF.Round(room.Left * scale), 0, image.Width - 1);
        var top = Math.Clamp((int)MathF.Round(room.Top * scale), 0, image.Height - 1);
        var center = new SKRectI(left, top,
            Math.Clamp((int)MathF.Round(image.Width - room.Right * scale), left + 1, image.Width),
            Math.Clamp((int)MathF.Round(image.Height - room.Bottom * scale), top + 1, image.Height));

        Skia.Save();
        Skia.Translate(into.Left, into.Top);
        Skia.Scale(1 / scale, -1 / scale);
        var (width, height) = (into.Width * scale, into.Height * scale);
        if (!middle)
            Skia.ClipRect(new SKRect(center.Left, center.Top, width - image.Width + center.Right, height - image.Height + center.Bottom),
                SKClipOperation.Difference);
        Skia.DrawImageNinePatch(image, center, new SKRect(0, 0, width, height), SKFilterMode.Linear, Tint(tint));
        Skia.Restore();
    }

    /// <summary>Draws triangles with a texture, with vertex colours, or both.</summary>
    /// <param name="texture">The texture coordinates from 0 to 1, Y up. The texture repeats outside of this range.</param>
    /// <param name="colors">The colour of each vertex, or empty.</param>
    /// <param name="triangles">Three vertex indexes per triangle. Empty if the vertices are already in order.</param>
    /// <param name="depths">The distance of each vertex behind the drawable's plane, or empty.</param>
    public unsafe void DrawTriangles(Picture? picture, ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> texture,
        ReadOnlySpan<Color> colors, ReadOnlySpan<ushort> triangles, Color tint, ReadOnlySpan<float> depths = default)
    {
        if (corners.Length < 3 || tint.A * Opacity <= 0 || (picture is not null && !IsReady(picture, _stretch))) return;
        if (!depths.IsEmpty)
        {
            DrawSolid(picture, corners, texture, colors, triangles, tint, depths);
            return;
        }
        if (!texture.IsEmpty && texture.Length != corners.Length)
            throw new ArgumentException($"{corners.Length} corners have {texture.Length} places on the picture");
        if (!colors.IsEmpty && colors.Length != corners.Length) throw new ArgumentException($"{corners.Length} corners have {colors.Length} colours");
        Grow(ref _colors, corners.Length);
        if (colors.IsEmpty) Array.Fill(_colors, Pack(tint), 0, corners.Length);
        else for (var i = 0; i < corners.Length; i++) _colors[i] = Pack(colors[i] * tint);

        var paint = Plain();
        var shader = texture.IsEmpty ? 0 : MakeShader(picture, Repeats(texture));
        SkiaNative.sk_paint_set_shader(paint.Handle, shader);
        fixed (Vector2* places = corners, on = texture)
        fixed (uint* tints = _colors)
        fixed (ushort* indices = triangles)
        {
            var vertices = SkiaNative.sk_vertices_make_copy(SKVertexMode.Triangles, corners.Length,
                (SKPoint*)places, shader == 0 ? null : (SKPoint*)on, tints, triangles.Length, indices);
            SkiaNative.sk_canvas_draw_vertices(Skia.Handle, vertices, SKBlendMode.Modulate, paint.Handle);
            SkiaNative.sk_vertices_unref(vertices);
        }
        if (shader == 0) return;
        SkiaNative.sk_paint_set_shader(paint.Handle, 0);
        SkiaNative.sk_shader_unref(shader);
    }

    /// <summary>Projects the vertices to the target and draws there. Triangles that extend behind the camera are skipped.</summary>
    private void DrawSolid(Picture? picture, ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> texture,
        ReadOnlySpan<Color> colors, ReadOnlySpan<ushort> triangles, Color tint, ReadOnlySpan<float> depths)
    {
        if (depths.Length != corners.Length) throw new ArgumentException($"{corners.Length} corners have {depths.Length} depths");
        Grow(ref _seen, corners.Length);
        for (var i = 0; i < corners.Length; i++)
        {
            var point = Vector4.Transform(new Vector4(corners[i], depths[i], 1), Matrix);
            _seen[i] = point.W > 1e-3f ? new Vector2(point.X, point.Y) / point.W : new(float.NaN);
        }
        var count = triangles.IsEmpty ? corners.Length / 3 * 3 : triangles.Length;
        Grow(ref _whole, count);
        var kept = 0;
        for (var i = 0; i < count; i += 3)
        {
            var (a, b, c) = triangles.IsEmpty ? ((ushort)i, (ushort)(i + 1), (ushort)(i + 2)) : (triangles[i], triangles[i + 1], triangles[i + 2]);
            if (float.IsNaN(_seen[a].X + _seen[b].X + _seen[c].X)) continue;
            (_whole[kept], _whole[kept + 1], _whole[kept + 2]) = (a, b, c);
            kept += 3;
        }
        if (kept == 0) return;
        for (var i = 0; i < corners.Length; i++)
            if (float.IsNaN(_seen[i].X)) _seen[i] = default;
        Skia.Save();
        Skia.ResetMatrix();
        DrawTriangles(picture, _seen.AsSpan(0, corners.Length), texture, colors, _whole.AsSpan(0, kept), tint);
        Skia.Restore();
    }

    /// <summary>Draws many small instances of the same picture at once.</summary>
    public unsafe void DrawSprites(Picture picture, ReadOnlySpan<Sprite> sprites, Color tint)
    {
        if (sprites.IsEmpty || tint.A * Opacity <= 0) return;
        var largest = 0f;
        foreach (ref readonly var sprite in sprites) largest = MathF.Max(largest, sprite.Width / RegionOf(sprite).Width);
        if (Material is { Effect.IsFilter: false })
        {
            _stretch = largest / picture.Size.X;
            DrawSpriteQuads(picture, sprites, tint);
            _stretch = 1;
            return;
        }
        // The sizes change constantly, so only use bitmaps in powers of two.
        var image = BitmapOf(picture, MathF.Pow(2, MathF.Ceiling(MathF.Log2(Detail * largest / picture.Size.X)))).Image;
        if (image is null) return;

        Grow(ref _turns, sprites.Length);
        Grow(ref _regions, sprites.Length);
        Grow(ref _colors, sprites.Length);
        for (var i = 0; i < sprites.Length; i++)
        {
            ref readonly var sprite = ref sprites[i];
            var region = RegionOf(sprite);
            var (width, height) = (region.Width * image.Width, region.Height * image.Height);
            // Y points down in bitmaps. The canvas is flipped below, so the rotation is inverted here.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(-sprite.Turn));
            var scale = sprite.Width / width;
            (sin, cos) = (sin * scale, cos * scale);
            _turns[i] = new(cos, sin, sprite.Place.X - (cos * width - sin * height) / 2, -sprite.Place.Y - (sin * width + cos * height) / 2);
            _regions[i] = SKRect.Create(region.Left * image.Width, (1 - region.Top) * image.Height, width, height);
            _colors[i] = Pack(sprite.Color * tint);
        }
        var paint = Plain();
        var sampling = Shrunk;
        Skia.Save();
        Skia.Scale(1, -1);
        fixed (SKRotationScaleMatrix* turns = _turns)
        fixed (SKRect* regions = _regions)
        fixed (uint* colors = _colors)
            SkiaNative.sk_canvas_draw_atlas(Skia.Handle, image.Handle, turns, regions, colors, sprites.Length, SKBlendMode.Modulate,
                &sampling, null, paint.Handle);
        Skia.Restore();
    }

    /// <summary>Draws the sprites as triangles, for effects that draw the picture themselves.</summary>
    private void DrawSpriteQuads(Picture picture, ReadOnlySpan<Sprite> sprites, Color tint)
    {
        var count = 4 * sprites.Length;
        Grow(ref _corners, count);
        Grow(ref _texture, count);
        Grow(ref _tints, count);
        Grow(ref _whole, 6 * sprites.Length);
        for (var i = 0; i < sprites.Length; i++)
        {
            ref readonly var sprite = ref sprites[i];
            var region = RegionOf(sprite);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(sprite.Turn));
            var right = new Vector2(cos, sin) * sprite.Width / 2;
            var up = new Vector2(-sin, cos) * sprite.Width / 2 * (region.Height * picture.Size.Y) / (region.Width * picture.Size.X);
            var first = 4 * i;
            (_corners[first], _corners[first + 1]) = (sprite.Place - right - up, sprite.Place - right + up);
            (_corners[first + 2], _corners[first + 3]) = (sprite.Place + right + up, sprite.Place + right - up);
            (_texture[first], _texture[first + 1]) = (region.Min, new(region.Left, region.Top));
            (_texture[first + 2], _texture[first + 3]) = (region.Max, new(region.Right, region.Bottom));
            _tints.AsSpan(first, 4).Fill(sprite.Color);
            for (var j = 0; j < 6; j++) _whole[6 * i + j] = (ushort)(first + Quad[j]);
        }
        DrawTriangles(picture, _corners.AsSpan(0, count), _texture.AsSpan(0, count), _tints.AsSpan(0, count), _whole.AsSpan(0, 6 * sprites.Length), tint);
    }

    private static Box RegionOf(in Sprite sprite) => sprite.Region.Width == 0 ? new(0, 0, 1, 1) : sprite.Region;

    public void Dispose() => _paint.Dispose();

    /// <summary>Returns the number of pixels per unit at that position.</summary>
    internal static float Measure(in SKMatrix m, Vector2 point)
    {
        var w = m.Persp0 * point.X + m.Persp1 * point.Y + m.Persp2;
        if (w <= 0) return 1;
        var (x, y) = ((m.ScaleX * point.X + m.SkewX * point.Y + m.TransX) / w, (m.SkewY * point.X + m.ScaleY * point.Y + m.TransY) / w);
        var (xx, xy) = (m.ScaleX - x * m.Persp0, m.SkewY - y * m.Persp0);
        var (yx, yy) = (m.SkewX - x * m.Persp1, m.ScaleY - y * m.Persp1);
        // Use the longer axis, since a card seen from the side keeps its height.
        return MathF.Sqrt(MathF.Max(xx * xx + xy * xy, yx * yx + yy * yy)) / w;
    }

    /// <summary>Whether there is any bitmap of the picture. If not, a worker renders it.</summary>
    private bool IsReady(Picture picture, float stretch) => !NeverWaits || BitmapOf(picture, Detail * stretch).Image is not null;

    /// <returns>A bitmap without an image if the picture isn't rendered yet.</returns>
    private Bitmap BitmapOf(Picture picture, float pixelsPerUnit)
    {
        if (!NeverWaits) return picture.At(pixelsPerUnit);
        var bitmap = picture.GetWithoutWaiting(pixelsPerUnit);
        IsCoarse |= picture.Source.IsScalable && bitmap.Scale < pixelsPerUnit * 0.99f;
        return bitmap;
    }

    /// <summary>Effects that draw the picture themselves need texture coordinates.</summary>
    private bool NeedsTriangles => IsCut || Material is { Effect.IsFilter: false };

    /// <summary>
    /// Draws only the visible part of a large rotated picture, and returns false for others. Software drivers distort triangles
    /// that extend far beyond the target.
    /// </summary>
    private bool TryDrawVisible(Picture picture, Box region, Box into, Color tint)
    {
        if (Matrix.M12 == 0 || Matrix.M21 == 0) return false;
        var visible = Skia.DeviceClipBounds;
        if (2 * MathF.Max(into.Width, into.Height) * PixelsPerUnit < Math.Min(visible.Width, visible.Height)) return false;
        if (!Skia.TotalMatrix.TryInvert(out var toLocal)) return false;

        // Each side of the box can add a corner.
        Span<Vector2> corners = stackalloc Vector2[8], texture = stackalloc Vector2[8];
        (corners[0], corners[1]) = (ToLocal(visible.Left, visible.Top), ToLocal(visible.Right, visible.Top));
        (corners[2], corners[3]) = (ToLocal(visible.Right, visible.Bottom), ToLocal(visible.Left, visible.Bottom));
        var count = into.Clip(corners, 4);
        if (count < 3) return true;
        // Rounding must not exceed the region, or the picture would repeat and show its opposite edge.
        for (var i = 0; i < count; i++) texture[i] = Vector2.Clamp(region.Min + (corners[i] - into.Min) / into.Size * region.Size, region.Min, region.Max);
        _stretch = picture.LimitStretch(MathF.Max(into.Width / (region.Width * picture.Size.X), into.Height / (region.Height * picture.Size.Y)));
        DrawTriangles(picture, corners[..count], texture[..count], [], Fan[..(3 * (count - 2))], tint);
        _stretch = 1;
        return true;

        Vector2 ToLocal(float x, float y)
        {
            var place = toLocal.MapPoint(x, y);
            return new(place.X, place.Y);
        }
    }

    private bool IsSeen(Color tint, Box into) => tint.A * Opacity > 0 && into is { Width: > 0, Height: > 0 };

    private void DrawImage(in Bitmap bitmap, SKRect from, Box into, Color tint)
    {
        var paint = Tint(tint);
        paint.IsAntialias = !bitmap.HasClearEdges;
        Skia.Save();
        Skia.Scale(1, -1);
        Skia.DrawImage(bitmap.Image, from, new SKRect(into.Left, -into.Top, into.Right, -into.Bottom),
            SamplingFor(bitmap.Image, from.Width, into.Width * PixelsPerUnit), paint);
        Skia.Restore();
        paint.IsAntialias = true;
    }

    /// <summary>
    /// Returns mipmaps, which take longer to draw, only for pictures that appear clearly smaller than their bitmap. The drawing library
    /// computes those of large ones for up to 0.1 s, so windows do without.
    /// </summary>
    private SKSamplingOptions SamplingFor(SKImage image, float pixels, float drawnPixels) =>
        pixels > drawnPixels * Shrink && !(NeverWaits && IsLarge(image)) ? Shrunk : Smooth;

    private static bool IsLarge(SKImage image) => image.Width * image.Height > LargeBitmap;

    /// <summary>Whether windows draw the bitmap with mipmaps at that number of pixels per unit.</summary>
    internal static bool Shrinks(in Bitmap bitmap, float pixelsPerUnit) => bitmap.Scale > pixelsPerUnit * Shrink && !IsLarge(bitmap.Image);

    private void DrawQuad(Picture picture, Box region, Box into, Color tint)
    {
        _stretch = MathF.Max(into.Width / MathF.Abs(region.Width * picture.Size.X), into.Height / MathF.Abs(region.Height * picture.Size.Y));
        DrawTriangles(picture,
            [into.Min, new(into.Left, into.Top), into.Max, new(into.Right, into.Bottom)],
            [region.Min, new(region.Left, region.Top), region.Max, new(region.Right, region.Bottom)],
            [], Quad, tint);
        _stretch = 1;
    }

    private void DrawSlicedQuads(Picture picture, Insets room, Box into, Color tint, bool middle)
    {
        var whole = picture.Size + new Vector2(2 * picture.Bleed);
        var shrink = MathF.Min(1, MathF.Min(into.Width / (room.Left + room.Right), into.Height / (room.Top + room.Bottom)));
        ReadOnlySpan<float> x = [into.Left, into.Left + room.Left * shrink, into.Right - room.Right * shrink, into.Right];
        ReadOnlySpan<float> y = [into.Bottom, into.Bottom + room.Bottom * shrink, into.Top - room.Top * shrink, into.Top];
        ReadOnlySpan<float> u = [0, room.Left / whole.X, 1 - room.Right / whole.X, 1];
        ReadOnlySpan<float> v = [0, room.Bottom / whole.Y, 1 - room.Top / whole.Y, 1];
        Span<Vector2> corners = stackalloc Vector2[16], texture = stackalloc Vector2[16];
        for (var i = 0; i < 16; i++) (corners[i], texture[i]) = (new(x[i % 4], y[i / 4]), new(u[i % 4], v[i / 4]));
        Span<ushort> triangles = stackalloc ushort[54];
        var count = 0;
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                if (!middle && row == 1 && column == 1) continue;
                var corner = row * 4 + column;
                foreach (var step in (ReadOnlySpan<int>)[0, 4, 5, 0, 5, 1]) triangles[count++] = (ushort)(corner + step);
            }
        DrawTriangles(picture, corners, texture, [], triangles[..count], tint);
    }

    /// <summary>Returns a white paint, for primitives that have their own colours.</summary>
    private SKPaint Plain()
    {
        _paint.ColorF = new SKColorF(1, 1, 1);
        _paint.BlendMode = Blend.ToSkia();
        SetFilter(Color.White);
        return _paint;
    }

    private unsafe void SetFilter(Color tint)
    {
        var filter = tint is { R: 1, G: 1, B: 1 } ? 0 : SkiaNative.sk_colorfilter_new_mode(Pack(tint with { A = 1 }, 1), SKBlendMode.Modulate);
        if (Material is { Effect.IsFilter: true } material)
        {
            var values = MakeValues(material);
            var effect = SkiaNative.sk_runtimeeffect_make_color_filter(material.Effect.Program.Handle, values, null, 0);
            SkiaNative.sk_data_unref(values);
            if (filter == 0) filter = effect;
            else
            {
                var both = SkiaNative.sk_colorfilter_new_compose(effect, filter);
                SkiaNative.sk_colorfilter_unref(effect);
                SkiaNative.sk_colorfilter_unref(filter);
                filter = both;
            }
        }
        if (filter == 0 && !_filtered) return;
        SkiaNative.sk_paint_set_colorfilter(_paint.Handle, filter);
        if (filter != 0) SkiaNative.sk_colorfilter_unref(filter);
        _filtered = filter != 0;
    }

    private static bool Repeats(ReadOnlySpan<Vector2> texture)
    {
        foreach (var at in texture)
            if (at is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 }) return true;
        return false;
    }

    /// <summary>Creates a shader with texture coordinates from 0 to 1, using the material's effect if there is one.</summary>
    private unsafe nint MakeShader(Picture? picture, bool repeats)
    {
        if (Material is not { Effect.IsFilter: false } material)
            return picture is null ? 0 : MakeShader(picture, Vector2.Zero, Vector2.One, repeats ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp);
        var textures = material.Textures;
        var children = stackalloc nint[textures.Length];
        for (var i = 0; i < textures.Length; i++)
        {
            var shown = textures[i].Picture ?? (material.Effect.Textures[i] == "picture" ? picture : null);
            // Textures with an offset or scale repeat. All others are transparent outside of their edges.
            var isPlain = textures[i].Offset == Vector2.Zero && textures[i].Scale == Vector2.One && !repeats;
            children[i] = shown is null
                ? 0
                : MakeShader(shown, textures[i].Offset, textures[i].Scale, isPlain ? SKShaderTileMode.Decal : SKShaderTileMode.Repeat);
        }
        var values = MakeValues(material);
        var shader = SkiaNative.sk_runtimeeffect_make_shader(material.Effect.Program.Handle, values, children, textures.Length, null);
        SkiaNative.sk_data_unref(values);
        for (var i = 0; i < textures.Length; i++)
            if (children[i] != 0) SkiaNative.sk_shader_unref(children[i]);
        return shader;
    }

    private unsafe nint MakeShader(Picture picture, Vector2 offset, Vector2 scale, SKShaderTileMode beyond)
    {
        var bitmap = BitmapOf(picture, Detail * _stretch);
        var image = bitmap.Image;
        if (image is null) return 0;
        if (scale.X == 0) scale.X = 1e-6f;
        if (scale.Y == 0) scale.Y = 1e-6f;
        // Converts from pixels (Y down) to texture coordinates (Y up).
        var matrix = SKMatrix.CreateScale(1 / (image.Width * scale.X), -1 / (image.Height * scale.Y));
        matrix.TransX = -offset.X / scale.X;
        matrix.TransY = (1 - offset.Y) / scale.Y;
        var repeats = MathF.Max(1, MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Y)));
        var sampling = SamplingFor(image, bitmap.Scale * repeats, PixelsPerUnit * _stretch);
        return SkiaNative.sk_image_make_shader(image.Handle, beyond, beyond, &sampling, &matrix);
    }

    private static unsafe nint MakeValues(Material material)
    {
        fixed (float* values = material.Values)
            return SkiaNative.sk_data_new_with_copy(values, material.Values.Length * sizeof(float));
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
