namespace Vantorial.Engine;

/// <summary>
/// A component beside a <see cref="Canvas"/> that says itself what a finger meets on this page, in place of the usual
/// search among everything that is drawn. Where it finds nothing, the pages behind have their turn.
/// </summary>
public interface IRaycaster
{
    /// <summary>Adds everything below <see cref="PointerEvent.Position"/>; the largest depth gets the touch.</summary>
    void Raycast(PointerEvent pointer, List<RaycastHit> hits);
}
