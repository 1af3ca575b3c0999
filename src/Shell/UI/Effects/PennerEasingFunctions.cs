using static System.MathF;

namespace QV;

/// <summary>
/// The game's easing curves. The parameters are the elapsed time, the start value, the total change and the duration;
/// most callers pass (progress, 0, 1, 1). Values are not clamped.
/// </summary>
public static class PennerEasingFunctions
{
    public delegate float PennerEasingFunction(float t, float b, float c, float d);

    private const float HalfPi = 1.5707964f;
    private const float TwoPi = 6.2831855f;
    private const float Overshoot = 1.70158f;
    private const float OvershootBoth = 2.5949094f;

    private static readonly PennerEasingFunction[] Functions =
    [
        Linear,
        ExpoEaseIn, ExpoEaseOut, ExpoEaseInOut, ExpoEaseOutIn,
        CircEaseIn, CircEaseOut, CircEaseInOut, CircEaseOutIn,
        QuadEaseIn, QuadEaseOut, QuadEaseInOut, QuadEaseOutIn,
        SineEaseIn, SineEaseOut, SineEaseInOut, SineEaseOutIn,
        CubicEaseIn, CubicEaseOut, CubicEaseInOut, CubicEaseOutIn,
        QuartEaseIn, QuartEaseOut, QuartEaseInOut, QuartEaseOutIn,
        QuintEaseIn, QuintEaseOut, QuintEaseInOut, QuintEaseOutIn,
        ElasticEaseIn, ElasticEaseOut, ElasticEaseInOut, ElasticEaseOutIn,
        BounceEaseIn, BounceEaseOut, BounceEaseInOut, BounceEaseOutIn,
        BackEaseIn, BackEaseOut, BackEaseInOut, BackEaseOutIn,
    ];

    /// <summary>Returns the linear curve for unknown types.</summary>
    public static PennerEasingFunction GetFunction(PennerEasingFunctionType type) =>
        (uint)type < (uint)Functions.Length ? Functions[(int)type] : Linear;

    /// <summary>
    /// Returns the progress at which a rising curve reaches a value, by bisection. This allows changing the curve
    /// during an animation without a jump.
    /// </summary>
    public static float ApproximateFunction(PennerEasingFunctionType type, float f, int depth, float epsilon)
    {
        if (type == PennerEasingFunctionType.Linear || f is >= 1 or <= 0) return Math.Clamp(f, 0, 1);
        var curve = GetFunction(type);
        var (x, lo, hi) = (f, 0f, 1f);
        do
        {
            var missing = f - curve(x, 0, 1, 1);
            if (Abs(missing) < epsilon) return x;
            if (missing < 0) hi = x;
            else if (missing > 0) lo = x;
            x = (lo + hi) / 2;
        }
        while (hi - lo >= epsilon && --depth > 0);
        return x;
    }

    public static float Linear(float t, float b, float c, float d) => c * t / d + b;

    public static float QuadEaseIn(float t, float b, float c, float d) => PowerIn(2, t, b, c, d);
    public static float QuadEaseOut(float t, float b, float c, float d) => PowerOut(2, t, b, c, d);
    public static float QuadEaseInOut(float t, float b, float c, float d) => PowerInOut(2, t, b, c, d);
    public static float QuadEaseOutIn(float t, float b, float c, float d) => OutIn(QuadEaseOut, QuadEaseIn, t, b, c, d);

    public static float CubicEaseIn(float t, float b, float c, float d) => PowerIn(3, t, b, c, d);
    public static float CubicEaseOut(float t, float b, float c, float d) => PowerOut(3, t, b, c, d);
    public static float CubicEaseInOut(float t, float b, float c, float d) => PowerInOut(3, t, b, c, d);
    public static float CubicEaseOutIn(float t, float b, float c, float d) => OutIn(CubicEaseOut, CubicEaseIn, t, b, c, d);

    public static float QuartEaseIn(float t, float b, float c, float d) => PowerIn(4, t, b, c, d);
    public static float QuartEaseOut(float t, float b, float c, float d) => PowerOut(4, t, b, c, d);
    public static float QuartEaseInOut(float t, float b, float c, float d) => PowerInOut(4, t, b, c, d);
    public static float QuartEaseOutIn(float t, float b, float c, float d) => OutIn(QuartEaseOut, QuartEaseIn, t, b, c, d);

    public static float QuintEaseIn(float t, float b, float c, float d) => PowerIn(5, t, b, c, d);
    public static float QuintEaseOut(float t, float b, float c, float d) => PowerOut(5, t, b, c, d);
    public static float QuintEaseInOut(float t, float b, float c, float d) => PowerInOut(5, t, b, c, d);
    public static float QuintEaseOutIn(float t, float b, float c, float d) => OutIn(QuintEaseOut, QuintEaseIn, t, b, c, d);

    public static float SineEaseIn(float t, float b, float c, float d) => -c * Cos(t / d * HalfPi) + c + b;
    public static float SineEaseOut(float t, float b, float c, float d) => c * Sin(t / d * HalfPi) + b;
    public static float SineEaseOutIn(float t, float b, float c, float d) => OutIn(SineEaseOut, SineEaseIn, t, b, c, d);

    public static float SineEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        return v < 1 ? c / 2 * Sin(PI * v / 2) + b : -c / 2 * (Cos(PI * (v - 1) / 2) - 2) + b;
    }

    public static float ExpoEaseIn(float t, float b, float c, float d) => t == 0 ? b : c * Pow(2, 10 * (t / d - 1)) + b;
    public static float ExpoEaseOut(float t, float b, float c, float d) => t == d ? b + c : c * (1 - Pow(2, -10 * t / d)) + b;
    public static float ExpoEaseOutIn(float t, float b, float c, float d) => OutIn(ExpoEaseOut, ExpoEaseIn, t, b, c, d);

    public static float ExpoEaseInOut(float t, float b, float c, float d)
    {
        if (t == 0) return b;
        if (t == d) return b + c;
        var v = t / (d / 2);
        return v < 1 ? c / 2 * Pow(2, 10 * (v - 1)) + b : c / 2 * (2 - Pow(2, -10 * (v - 1))) + b;
    }

    public static float CircEaseIn(float t, float b, float c, float d)
    {
        var u = t / d;
        return -c * (Sqrt(1 - u * u) - 1) + b;
    }

    public static float CircEaseOut(float t, float b, float c, float d)
    {
        var u = t / d - 1;
        return c * Sqrt(1 - u * u) + b;
    }

    public static float CircEaseOutIn(float t, float b, float c, float d) => OutIn(CircEaseOut, CircEaseIn, t, b, c, d);

    public static float CircEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        return v < 1 ? -c / 2 * (Sqrt(1 - v * v) - 1) + b : c / 2 * (Sqrt(1 - (v - 2) * (v - 2)) + 1) + b;
    }

    public static float ElasticEaseIn(float t, float b, float c, float d)
    {
        var u = t / d;
        if (u == 1) return b + c;
        var p = 0.3f * d;
        return -c * Pow(2, 10 * (u - 1)) * Sin(((u - 1) * d - p / 4) * TwoPi / p) + b;
    }

    public static float ElasticEaseOut(float t, float b, float c, float d)
    {
        var u = t / d;
        if (u == 1) return b + c;
        var p = 0.3f * d;
        return c * Pow(2, -10 * u) * Sin((u * d - p / 4) * TwoPi / p) + c + b;
    }

    public static float ElasticEaseOutIn(float t, float b, float c, float d) => OutIn(ElasticEaseOut, ElasticEaseIn, t, b, c, d);

    public static float ElasticEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        if (v == 2) return b + c;
        var p = 0.3f * 1.5f * d;
        var (w, z) = (v - 1, ((v - 1) * d - p / 4) * TwoPi / p);
        return v < 1 ? -0.5f * c * Pow(2, 10 * w) * Sin(z) + b : 0.5f * c * Pow(2, -10 * w) * Sin(z) + c + b;
    }

    public static float BounceEaseIn(float t, float b, float c, float d) => c - BounceEaseOut(d - t, 0, c, d) + b;

    public static float BounceEaseOut(float t, float b, float c, float d)
    {
        var u = t / d;
        var (middle, floor) = u switch
        {
            < 1 / 2.75f => (0f, 0f),
            < 2 / 2.75f => (1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => (2.25f / 2.75f, 0.9375f),
            _ => (2.625f / 2.75f, 0.984375f),
        };
        return c * (7.5625f * (u - middle) * (u - middle) + floor) + b;
    }

    public static float BounceEaseOutIn(float t, float b, float c, float d) => OutIn(BounceEaseOut, BounceEaseIn, t, b, c, d);

    public static float BounceEaseInOut(float t, float b, float c, float d) => t < d / 2
        ? BounceEaseIn(2 * t, 0, c, d) * 0.5f + b
        : BounceEaseOut(2 * t - d, 0, c, d) * 0.5f + c / 2 + b;

    public static float BackEaseIn(float t, float b, float c, float d)
    {
        var u = t / d;
        return c * u * u * ((Overshoot + 1) * u - Overshoot) + b;
    }

    public static float BackEaseOut(float t, float b, float c, float d)
    {
        var w = t / d - 1;
        return c * (w * w * ((Overshoot + 1) * w + Overshoot) + 1) + b;
    }

    public static float BackEaseOutIn(float t, float b, float c, float d) => OutIn(BackEaseOut, BackEaseIn, t, b, c, d);

    public static float BackEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        if (v < 1) return c / 2 * v * v * ((OvershootBoth + 1) * v - OvershootBoth) + b;
        v -= 2;
        return c / 2 * (v * v * ((OvershootBoth + 1) * v + OvershootBoth) + 2) + b;
    }

    private static float PowerIn(int power, float t, float b, float c, float d) => c * Raise(t / d, power) + b;

    /// <summary>Even powers lose the sign of the remainder, so it is restored.</summary>
    private static float PowerOut(int power, float t, float b, float c, float d)
    {
        var rest = Raise(t / d - 1, power);
        return c * (1 + (power % 2 == 0 ? -rest : rest)) + b;
    }

    private static float PowerInOut(int power, float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        if (v < 1) return c / 2 * Raise(v, power) + b;
        var rest = Raise(v - 2, power);
        return c / 2 * (2 + (power % 2 == 0 ? -rest : rest)) + b;
    }

    private static float Raise(float value, int power)
    {
        var result = value;
        while (--power > 0) result *= value;
        return result;
    }

    private static float OutIn(PennerEasingFunction easeOut, PennerEasingFunction easeIn, float t, float b, float c, float d) =>
        t < d / 2 ? easeOut(2 * t, b, c / 2, d) : easeIn(2 * t - d, b + c / 2, c / 2, d);
}
