using Vantorial.Engine;

namespace QV;

public static class TransformExtensions
{
    public static void DestroyChildren(this Transform t)
    {
        foreach (var child in t.Object.Children) child.Destroy();
    }

    /// <summary>Scales an object up, and back to its normal size.</summary>
    /// <param name="seconds">The duration of each half.</param>
    public static void Pulse(this Transform t, float scale, float seconds, Action? then = null) =>
        t.ScaleTo(scale, seconds, then: () => t.ScaleTo(1, seconds, then: then));

    public static string FullName(this Transform t) => t.Object.Path;
}
