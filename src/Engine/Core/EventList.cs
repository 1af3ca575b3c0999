namespace Vantorial.Engine;

/// <summary>
/// Who wants to know when something happens: code, and operations that a scene file names:
/// <c>onClick="menu.Open; sounds.Play click"</c>.
/// </summary>
[Owned]
public class EventList
{
    private Action<object?>? _listeners;

    [Set] internal List<BoundCall> Calls { get; set; } = [];

    public bool HasListeners => Calls.Count > 0 || _listeners is not null;

    public void Add(Action listener) => _listeners += new Plain(listener).Call;

    public void Remove(Action listener) => _listeners -= new Plain(listener).Call;

    public void Invoke() => Tell(null);

    private protected void Listen(Action<object?> listener) => _listeners += listener;

    private protected void Unlisten(Action<object?> listener) => _listeners -= listener;

    private protected void Tell(object? value)
    {
        foreach (var call in Calls) call.Run(value);
        _listeners?.Invoke(value);
    }

    /// <summary>Equal for the same listener, so that it can be removed again.</summary>
    private sealed record Plain(Action Listener)
    {
        public void Call(object? _) => Listener();
    }
}

/// <summary>An event that carries a value. A listener of the scene file gets it, unless the file names another one.</summary>
[Owned]
public sealed class EventList<T> : EventList
{
    public void Add(Action<T> listener) => Listen(new Typed(listener).Call);

    public void Remove(Action<T> listener) => Unlisten(new Typed(listener).Call);

    public void Invoke(T value)
    {
        // Nobody listens to most lists, and a number that is told to nobody needs no box.
        if (HasListeners) Tell(value);
    }

    private sealed record Typed(Action<T> Listener)
    {
        public void Call(object? value) => Listener((T)value!);
    }
}

/// <summary>A message that a scene file binds to an event.</summary>
[Owned]
public sealed class BoundCall
{
    [Set] public SceneObject? Target { get; set; }
    [Set] public string Message { get; set; } = "";

    /// <summary>Said in the file; it goes before the event's own value.</summary>
    [Set] public string? Argument { get; set; }

    internal void Run(object? value) => Target.Live()?.Send(Message, Argument ?? value, required: true);
}
