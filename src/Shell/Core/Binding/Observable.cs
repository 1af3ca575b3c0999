namespace QV;

/// <summary>
/// A value that notifies observers when it is set, and passes them the new value. It holds observers by weak
/// references.
/// </summary>
public sealed class Observable<T>(T value)
{
    private readonly List<(WeakReference<IObserver<T>> Observer, string? Context)> _observers = [];
    private T _value = value;

    public T Value
    {
        get => _value;
        set
        {
            _value = value;
            foreach (var registration in _observers.ToArray())
            {
                if (registration.Observer.TryGetTarget(out var observer) && IsThere(observer)) observer.ObserveValue(this, registration.Context);
                else _observers.Remove(registration);
            }
        }
    }

    /// <summary>
    /// Also notifies the observer immediately. The same observer may be added with several contexts.
    /// </summary>
    public void AddObserver(IObserver<T> observer, string? context = null)
    {
        if (Find(observer, context) >= 0) return;
        _observers.Add((new(observer), context));
        observer.ObserveValue(this, context);
    }

    public void RemoveObserver(IObserver<T> observer, string? context = null)
    {
        if (Find(observer, context) is >= 0 and var at) _observers.RemoveAt(at);
    }

    private int Find(IObserver<T> observer, string? context) =>
        _observers.FindIndex(known => known.Context == context && known.Observer.TryGetTarget(out var target) && ReferenceEquals(target, observer));

    private static bool IsThere(IObserver<T> observer) =>
        observer is not Vantorial.Engine.EngineObject component || Vantorial.Engine.Liveness.IsAlive(component);
}
