namespace Vantorial.Engine;

/// <summary>
/// A drag handler that does not want every drag: a vertical list leaves sideways ones to the pager above it. It is asked
/// until somebody takes the drag; the delta is the whole way so far.
/// </summary>
public interface IDragChooser
{
    bool TakesDrag(PointerEvent pointer);
}
