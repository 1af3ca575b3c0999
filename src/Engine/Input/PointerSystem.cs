using System.Numerics;

namespace Vantorial.Engine;

/// <summary>What the window tells: the pointer (the mouse is finger 0), keys and text.</summary>
public abstract record InputEvent
{
    /// <summary>Pixels, Y up from the lower edge of the window.</summary>
    public sealed record PointerDown(Vector2 At) : InputEvent;
    public sealed record PointerMoved(Vector2 At) : InputEvent;
    public sealed record PointerUp(Vector2 At) : InputEvent;
    public sealed record Wheel(Vector2 At, Vector2 By) : InputEvent;
    public sealed record KeyPressed(Key Key, bool Shift, bool Control) : InputEvent;
    public sealed record TextEntered(string Text) : InputEvent;

    /// <summary>What an input method shows but has not entered yet.</summary>
    public sealed record TextComposed(string Text, int Cursor) : InputEvent;
}

public enum Key { Other, Enter, Escape, Backspace, Delete, Left, Right, Up, Down, Home, End, Tab, A, C, V, X, Z }

/// <summary>Brings the window's events to the components that they are meant for.</summary>
public sealed class PointerSystem(World world)
{
    private readonly Queue<InputEvent> _waiting = new();

    internal World World { get; } = world;

    public void Push(InputEvent happened) => _waiting.Enqueue(happened);

    internal void Deliver() => _waiting.Clear();
}
