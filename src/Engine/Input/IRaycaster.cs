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

/// <param name="Module">Who found it.</param>
/// <param name="Distance">From the viewer, 0 on a page that lies flat on the screen.</param>
/// <param name="Index">How many were found before it.</param>
/// <param name="Depth">Larger is further in front.</param>
public readonly record struct RaycastHit(
    SceneObject Object, IRaycaster Module, float Distance, int Index, int Depth, int SortingLayer = 0, int SortingOrder = 0);
