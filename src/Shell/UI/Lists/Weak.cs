using Vantorial.Engine;

namespace QV;

/// <summary>Knows somebody without keeping it alive: a list must not hold the screen that it shows the data of.</summary>
public readonly struct Weak<T>(T? target) where T : class
{
    private readonly WeakReference<T>? _target = target is null ? null : new(target);

    /// <summary>Null once it is gone, or destroyed.</summary>
    public T? Target => _target is not null && _target.TryGetTarget(out var it) && (it is not EngineObject living || living.IsAlive()) ? it : null;
}
