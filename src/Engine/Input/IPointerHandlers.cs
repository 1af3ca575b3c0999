namespace Vantorial.Engine;

// A press sends enter, down, up, click, exit. Down, up and click go to the nearest object at or above the hit one that
// has a handler for them; enter and exit tell every object from the hit one upwards. All running components of the
// object that gets an event hear it.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Whoever got the press gets this too, wherever the finger is by then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent pointer);
}

// The nearest object with an IDrag handler gets the whole drag.

/// <summary>The finger is down; it may become a drag, or not.</summary>
public interface IPotentialDrag
{
    void OnInitializePotentialDrag(PointerEvent pointer);
}

/// <summary>The finger moved further than <see cref="PointerSystem.DragThreshold"/>; its whole way so far is the delta.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}

public interface IDrag
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}

/// <summary>
/// A drag handler that does not want every drag: a vertical list leaves sideways ones to the pager above it. It is asked
/// until somebody takes the drag; the delta is the whole way so far.
/// </summary>
public interface IDragChooser
{
    bool TakesDrag(PointerEvent pointer);
}

/// <summary>The wheel turned above this object or one below it.</summary>
public interface IScroll
{
    /// <summary>Off: only if nobody above it wants to.</summary>
    bool TakesScroll(PointerEvent pointer) => true;

    void OnScroll(PointerEvent pointer);
}
