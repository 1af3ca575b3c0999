using System.Numerics;

namespace Vantorial.Engine;

/// <summary>The data of a pointer event. One instance is reused for all events, so copy what you need to keep.</summary>
public sealed class PointerEvent
{
    /// <summary>The finger's id; the mouse is 0.</summary>
    public int PointerId => 0;

    /// <summary>Whether a finger or a pen touches the screen itself. It can't aim at what moves, as a mouse can.</summary>
    public bool IsFinger { get; internal set; }

    /// <summary>In pixels, Y up from the bottom of the window.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The distance since the last event of this kind, in pixels.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>In notches of the wheel.</summary>
    public Vector2 ScrollDelta { get; internal set; }

    /// <summary>The object under the finger.</summary>
    public SceneObject? Hit { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Whether a release on the same object would now be a click.</summary>
    public bool EligibleForClick { get; internal set; }

    /// <summary>
    /// Whether the press was cancelled, because the window lost the focus or input was disabled. Handlers should abort
    /// their gesture.
    /// </summary>
    public bool IsCutShort { get; internal set; }

    /// <summary>Prevents the click, for handlers that treat the press as another gesture, such as a long press or a swipe.</summary>
    public void CancelClick() => EligibleForClick = false;
}
