namespace Vantorial.Engine;

/// <summary>
/// A component on the object of a <see cref="Canvas"/> that replaces the standard hit test of the page. If it finds
/// nothing, the pages behind are tested.
/// </summary>
public interface IRaycaster
{
    /// <summary>Adds all objects at <see cref="PointerEvent.Position"/>. The hit with the largest depth gets the touch.</summary>
    void Raycast(PointerEvent pointer, List<RaycastHit> hits);
}
