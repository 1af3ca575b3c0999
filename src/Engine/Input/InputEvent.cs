using System.Numerics;

namespace Vantorial.Engine;

/// <summary>What the window tells: the pointer (the mouse is finger 0), keys and text.</summary>
public abstract record InputEvent
{
    /// <summary>Pixels, Y up from the lower edge of the window.</summary>
    public sealed record PointerDown(Vector2 At) : InputEvent;
    public sealed record PointerMoved(Vector2 At) : InputEvent;
    public sealed record PointerUp(Vector2 At) : InputEvent;

    /// <summary>In notches; positive towards the top and the right of what is scrolled.</summary>
    public sealed record Wheel(Vector2 At, Vector2 By) : InputEvent;

    /// <summary>Comes again and again while the key is held.</summary>
    public sealed record KeyPressed(Key Key, bool Shift, bool Control) : InputEvent;
    public sealed record KeyReleased(Key Key) : InputEvent;
    public sealed record TextEntered(string Text) : InputEvent;

    /// <summary>What an input method shows but has not entered yet.</summary>
    public sealed record TextComposed(string Text, int Cursor) : InputEvent;

    /// <summary>The window came to the front, or another program did.</summary>
    public sealed record WindowFocus(bool Gained) : InputEvent;
}
