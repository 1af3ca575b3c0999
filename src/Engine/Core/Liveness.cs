using System.Diagnostics.CodeAnalysis;

namespace Vantorial.Engine;

/// <summary>The one test for "is it still there". A plain null test can't see that an object was destroyed.</summary>
public static class Liveness
{
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? it) => it is { Gone: false };

    /// <summary>The object itself, or null when there is none or it was destroyed: <c>badge.Live()?.Show()</c>.</summary>
    public static T? Live<T>(this T? it) where T : EngineObject => it is { Gone: false } ? it : null;
}
