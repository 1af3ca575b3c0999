namespace Vantorial.Engine;

/// <summary>An event with listeners from code and calls from a scene file: <c>onClick="menu.Open; sounds.Play click"</c>.</summary>
[Owned]
public class EventList
{
    private Delegate[] _listeners = [];

    [Set] internal List<BoundCall> Calls { get; set; } = [];

    /// <summary>The first method that a scene file calls, or null.</summary>
    public string? Method => Calls is [var first, ..] ? first.Message : null;

    public bool HasListeners => Calls.Count > 0 || _listeners.Length > 0;

    public void Add(Action listener) => Join(listener);

    public void Remove(Action listener) => Leave(listener);

    public void Invoke() => Notify<object?>(null);

    private protected void Join(Delegate listener) => _listeners = [.. _listeners, listener];

    private protected void Leave(Delegate listener)
    {
        var index = Array.LastIndexOf(_listeners, listener);
        if (index >= 0) _listeners = [.. _listeners[..index], .. _listeners[(index + 1)..]];
    }

    /// <summary>Listeners that are added or removed during the call take effect with the next one.</summary>
    private protected void Notify<T>(T value)
    {
        foreach (var call in Calls) call.Run(value);
        foreach (var listener in _listeners)
        {
            if (listener is Action plain) plain();
            else ((Action<T>)listener)(value);
        }
    }
}

/// <summary>An event that carries a value. Calls from scene files get it too, unless the file gives a fixed argument.</summary>
[Owned]
public sealed class EventList<T> : EventList
{
    public void Add(Action<T> listener) => Join(listener);

    public void Remove(Action<T> listener) => Leave(listener);

    public void Invoke(T value) => Notify(value);
}
