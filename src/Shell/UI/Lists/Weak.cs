using Vantorial.Engine;

namespace QV;

/// <summary>A weak reference, for lists that must not keep their screen alive.</summary>
public readonly struct Weak<T>(T? target) where T : class
{
    private readonly WeakReference<T>? _target = target is null ? null : new(target);

    /// <summary>Null if it was collected or destroyed.</summary>
    public T? Target => _target is not null && _target.TryGetTarget(out var target) && (target is not EngineObject living || living.IsAlive()) ? target : null;
}
