using System.Numerics;
using Vantorial.Engine;

namespace QV;

public sealed partial class Util
{
    public const float M_SQRT_2 = 1.4142135f;
    public const float M_SQRT_1_2 = 0.70710677f;

    /// <summary>The tolerance unit for comparing values close to zero.</summary>
    private const float TinyFloat = 1e-30f;

    private const double TinyDouble = 1e-300;

    public static readonly bool False = false;
    public static readonly bool True = true;

    /// <summary>Saturates at the range of long.</summary>
    public static long Floor(double x) => ToLong(Math.Floor(x));

    public static long Ceil(double x) => ToLong(Math.Ceiling(x));

    /// <summary>Rounds half to even.</summary>
    public static long Round(double x) => ToLong(Math.Round(x, MidpointRounding.ToEven));

    public static double Clamp01(double x) => x > 1 ? 1 : x <= 0 ? 0 : x;

    /// <summary>If the limits are crossed, the upper one wins.</summary>
    public static T Clamp<T>(T x, T low, T high) where T : INumber<T> => x > high ? high : x < low ? low : x;

    public static float Remap(float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>Extrapolates outside of 0 to 1.</summary>
    public static float Lerp(float start, float end, float t) => (end - start) * t + start;

    public static float Unlerp(float start, float end, float current, bool clamp)
    {
        if (start == end) return 0;
        var part = (current - start) / (end - start);
        return clamp ? (float)Clamp01(part) : part;
    }

    public static Vector3 Lerp(Vector3 a, Vector3 b, float c) => Vector3.DistanceSquared(a, b) < 1e-10f ? a : a + (b - a) * c;

    /// <summary>Interpolates each axis by its own factor.</summary>
    public static Vector2 Lerp(Vector2 a, Vector2 b, Vector2 c) => a + (b - a) * c;

    public static Color Lerp(Color a, Color b, float c) => c <= 0 ? a : c >= 1 ? b : a + (b + a * -1) * c;

    /// <summary>The corner of the result is where its centre would be expected. Callers rely on it.</summary>
    public static Box Lerp(Box a, Box b, float c)
    {
        var corner = Lerp(new Vector3(a.Center, 0), new Vector3(b.Center, 0), c);
        return new(corner.X, corner.Y, Lerp(a.Width, b.Width, c), Lerp(a.Height, b.Height, c));
    }

    public static bool NearlyEqual(float a, float b, float epsilon)
    {
        if (a == b) return true;
        var difference = MathF.Abs(a - b);
        return a == 0 || b == 0 || difference < TinyFloat
            ? difference < epsilon * TinyFloat
            : difference / (MathF.Abs(a) + MathF.Abs(b)) < epsilon;
    }

    public static bool NearlyEquald(double a, double b, double epsilon)
    {
        if (a == b) return true;
        var difference = Math.Abs(a - b);
        return a == 0 || b == 0 || difference < TinyDouble
            ? difference < epsilon * TinyDouble
            : difference / (Math.Abs(a) + Math.Abs(b)) < epsilon;
    }

    public static bool CloserThan(float a, float b, float epsilon) => MathF.Abs(a - b) < epsilon;

    public static uint NextPowerOf2(uint x) => x == 0 ? 1 : BitOperations.RoundUpToPowerOf2(x);

    public static Vector2 Project(Vector2 lhs, Vector2 rhs)
    {
        if (rhs == Vector2.Zero) return Vector2.Zero;
        var direction = Vector2.Normalize(rhs);
        return direction * Vector2.Dot(lhs, direction);
    }

    public static Vector3 Average(params ReadOnlySpan<Vector3> points)
    {
        var sum = Vector3.Zero;
        foreach (var point in points) sum += point;
        return sum * (1f / points.Length);
    }

    public static T Max<T>(T a, T b) where T : IComparable<T> => a.CompareTo(b) < 0 ? b : a;

    public static T Min<T>(T a, T b) where T : IComparable<T> => a.CompareTo(b) < 0 ? a : b;

    public static T Max<T>(T a, T b, T c) where T : IComparable<T> => Max(Max(a, b), c);

    public static T Min<T>(T a, T b, T c) where T : IComparable<T> => Min(Min(a, b), c);

    /// <summary>Returns the first of the largest elements.</summary>
    public static T Max<T>(T[] terms) where T : IComparable<T>
    {
        var best = terms[0];
        foreach (var term in terms)
            if (term.CompareTo(best) > 0) best = term;
        return best;
    }

    public static T Min<T>(T[] terms) where T : IComparable<T>
    {
        var best = terms[0];
        foreach (var term in terms)
            if (term.CompareTo(best) < 0) best = term;
        return best;
    }

    private static long ToLong(double whole)
    {
        if (double.IsNaN(whole)) throw new ArithmeticException("a value that is not a number can't be rounded");
        return whole >= long.MaxValue ? long.MaxValue : whole <= long.MinValue ? long.MinValue : (long)whole;
    }
}
