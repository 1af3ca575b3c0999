using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Input from the window: pointer (the mouse is finger 0), keys and text.</summary>
public abstract record InputEvent
{
    /// <summary>In pixels, Y up from the bottom of the window.</summary>
    public sealed record PointerDown(Vector2 At, bool IsFinger = false) : InputEvent;
    public sealed record PointerMoved(Vector2 At) : InputEvent;
    public sealed record PointerUp(Vector2 At) : InputEvent;

    /// <summary>In notches; positive values scroll towards the top and the right.</summary>
    public sealed record Wheel(Vector2 At, Vector2 By) : InputEvent;

    /// <summary>Repeats while the key is held.</summary>
    public sealed record KeyPressed(Key Key, bool Shift, bool Control) : InputEvent;
    public sealed record KeyReleased(Key Key) : InputEvent;
    public sealed record TextEntered(string Text) : InputEvent;

    /// <summary>Text that an input method is still composing.</summary>
    public sealed record TextComposed(string Text, int Cursor) : InputEvent;

    /// <summary>The window gained or lost the focus.</summary>
    public sealed record WindowFocus(bool Gained) : InputEvent;
}
