using System.Diagnostics.CodeAnalysis;

namespace Vantorial.Engine;

/// <summary>
/// What lives in a <see cref="World"/> and can be destroyed: scene objects and components.
/// Others may still hold it then; <see cref="Liveness"/> tells them that it is gone.
/// </summary>
public abstract class EngineObject
{
    private World? _world;

    public World World => _world ?? throw new InvalidOperationException($"{GetType().Name} belongs to no world yet");

    /// <summary>Stable for as long as the world runs, never used twice.</summary>
    public int Id { get; private set; }

    internal bool Gone { get; set; }

    internal void Join(World world)
    {
        _world = world;
        Id = world.NextId();
    }
}

/// <summary>The one test for "is it still there". A plain null test can't see that an object was destroyed.</summary>
public static class Liveness
{
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? it) => it is { Gone: false };

    /// <summary>The object itself, or null when there is none or it was destroyed: <c>badge.Live()?.Show()</c>.</summary>
    public static T? Live<T>(this T? it) where T : EngineObject => it is { Gone: false } ? it : null;
}
