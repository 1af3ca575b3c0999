using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Extensions for geometry, colours and times.</summary>
public static partial class MethodExtensions
{
    public static Vector2 XY(this Vector3 v) => new(v.X, v.Y);
    public static Vector3 XYZ(this Vector4 v) => new(v.X, v.Y, v.Z);
    public static Vector3 ToVector3(this Vector2 p, float z = 0) => new(p, z);
    public static Vector4 ToVector4(this Vector3 p, float w = 0) => new(p, w);
    public static Vector3 Abs(this Vector3 v) => Vector3.Abs(v);
    public static Vector3 ComponentWiseMultiply(this Vector3 a, Vector3 b) => a * b;
    public static Vector3 ComponentWiseMultiply(this Vector3 a, Vector3 b, Vector3 c) => a * b * c;
    public static Vector3 Reciprocal(this Vector3 a) => Vector3.One / a;

    /// <summary>
    /// Maps a square onto the circle inside it: the length of the result is that of the longer component.
    /// </summary>
    public static Vector2 Demanhattan(this Vector2 xy)
    {
        if (xy == Vector2.Zero) return xy;
        var q = MathF.Abs(xy.X) > MathF.Abs(xy.Y) ? xy.Y / xy.X : xy.X / xy.Y;
        return xy * (1 / MathF.Sqrt(q * q + 1));
    }

    /// <summary>Maps a square in the XZ plane onto the circle inside it, and keeps Y.</summary>
    public static Vector3 Demanhattan(this Vector3 xz)
    {
        var flat = new Vector2(xz.X, xz.Z).Demanhattan();
        return new(flat.X, xz.Y, flat.Y);
    }

    public static Vector3[] GetCorners(this Box3 b)
    {
        var corners = new Vector3[8];
        for (var i = 0; i < 8; i++)
            corners[i] = b.Center + b.Extents * new Vector3((i & 2) == 0 ? 1 : -1, (i & 4) == 0 ? 1 : -1, (i & 1) == 0 ? 1 : -1);
        return corners;
    }

    public static Vector3 GetRandomPoint(this Box3 b, Vector3 inset = default)
    {
        static float Part() => World.Current.Random.NextSingle() * 2 - 1;
        var (x, y, z) = (Part(), Part(), Part());
        return b.Center + (b.Extents - inset) * new Vector3(x, y, z);
    }

    public static Box3 Inset(this Box3 b, Vector3 amount) => b with { Extents = Vector3.Max(b.Extents - amount, Vector3.Zero) };

    public static Vector3 Clamp(this Box3 b, Vector3 point) => VectorExtensions.Clamp(point, b.Min, b.Max);

    public static Box ToRect(this Box3 b) => new(b.Min.X, b.Min.Y, b.Size.X, b.Size.Y);

    /// <summary>Returns height divided by width.</summary>
    public static float GetAspectRatio(this Box r) => r.Height / r.Width;

    /// <summary>
    /// Returns the width and height of the camera's view at a distance, each multiplied by its factor.
    /// </summary>
    public static Vector2 WorldDimensionsAtDepth(this Camera camera, float depth, float horizontal = 1, float vertical = 1) =>
        camera.ViewHeightAt(depth) * new Vector2(camera.Aspect * horizontal, vertical);

    public static Color Alpha(this Color col, float a) => col.WithAlpha(a);

    /// <summary>Hue (0 to 1), saturation, lightness, alpha.</summary>
    public static Vector4 GetHSL(this Color col)
    {
        var (r, g, b, a) = col;
        var mn = MathF.Min(r, MathF.Min(g, b));
        var mx = MathF.Max(r, MathF.Max(g, b));
        var span = mx - mn;
        var lightness = (mx + mn) / 2;
        if (span == 0) return new(0, 0, lightness, a);

        var saturation = span / (lightness < 0.5f ? mx + mn : 2 - mx - mn);
        float Part(float channel) => ((mx - channel) / 6 + span / 2) / span;
        var hue = r == mx ? Part(b) - Part(g) : g == mx ? 1 / 3f + Part(r) - Part(b) : 2 / 3f + Part(g) - Part(r);
        if (hue < 0) hue++;
        if (hue > 1) hue--;
        return new(hue, saturation, lightness, a);
    }

    public static Color HueShift(this Color col, Color targetHue) => Util.ColorFromHSL(col.GetHSL() with { X = targetHue.GetHSL().X });

    /// <summary><paramref name="amount"/> 0 returns the grey value, 1 the original colour.</summary>
    public static Color Desaturated(this Color col, float amount)
    {
        var grey = col.B * 0.0722f + (col.R * 0.2126f + col.G * 0.7152f);
        return Util.Lerp(new Color(grey, grey, grey, col.A), col, amount);
    }

    /// <summary>Doesn't convert time zones: pass a UTC time.</summary>
    public static double SecondsSinceEpoch(this DateTime now) => (now.Ticks - Util.EPOCH_START.Ticks) * 1e-7;

    /// <summary>Rounds to the nearest millisecond. The server compares the battle's times with it.</summary>
    public static long MillisecondsSinceEpoch(this DateTime now)
    {
        const long most = long.MaxValue / 10_000;
        var milliseconds = (now.Ticks - Util.EPOCH_START.Ticks) * 0.0001;
        return (long)Math.Round(Math.Clamp(milliseconds, -most, most), MidpointRounding.ToEven);
    }
}
