namespace Vantorial.Engine;

/// <param name="Module">Who found it.</param>
/// <param name="Distance">From the viewer, 0 on a page that lies flat on the screen.</param>
/// <param name="Index">How many were found before it.</param>
/// <param name="Depth">Larger is further in front.</param>
public readonly record struct RaycastHit(
    SceneObject Object, IRaycaster Module, float Distance, int Index, int Depth, int SortingLayer = 0, int SortingOrder = 0);
