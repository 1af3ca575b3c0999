using System.Numerics;

namespace Vantorial.Engine;

/// <summary>What handlers are told. It is one object for the whole life of the world: copy what you want to keep.</summary>
public sealed class PointerEvent
{
    /// <summary>The finger; the mouse is finger 0.</summary>
    public int PointerId => 0;

    /// <summary>Pixels, Y up from the lower edge of the window.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The way since the last event of this kind, in pixels.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Notches of the wheel.</summary>
    public Vector2 ScrollDelta { get; internal set; }

    /// <summary>What lies under the finger now.</summary>
    public SceneObject? Hit { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Whether letting go now, on the same object, would be a click.</summary>
    public bool EligibleForClick { get; internal set; }

    /// <summary>The player did not let go: the window lost the focus, or nothing can be touched any more. What was begun is given up.</summary>
    public bool IsCutShort { get; internal set; }

    /// <summary>For handlers that made something else of this press: a long press, a swipe.</summary>
    public void CancelClick() => EligibleForClick = false;
}
