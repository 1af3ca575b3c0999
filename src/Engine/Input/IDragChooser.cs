namespace Vantorial.Engine;

/// <summary>
/// A drag handler that accepts only some drags. A vertical list, for example, leaves horizontal drags to the pager that
/// contains it. The delta is the distance since the press.
/// </summary>
public interface IDragChooser
{
    bool TakesDrag(PointerEvent pointer);
}
