using System.Diagnostics.CodeAnalysis;

namespace Vantorial.Engine;

/// <summary>Tests whether an object still exists. A null test is not enough, since references to destroyed objects are not null.</summary>
public static class Liveness
{
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? engineObject) => engineObject is { IsDestroyed: false };

    /// <summary>Returns the object, or null if it was destroyed: <c>badge.Live()?.Show()</c>.</summary>
    public static T? Live<T>(this T? value) where T : EngineObject => value is { IsDestroyed: false } ? value : null;
}
