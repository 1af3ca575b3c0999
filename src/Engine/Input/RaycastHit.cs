namespace Vantorial.Engine;

/// <param name="Module">The raycaster that found the object.</param>
/// <param name="Distance">The distance from the viewer; 0 on a page without perspective.</param>
/// <param name="Index">The number of hits found before this one.</param>
/// <param name="Depth">The hit with the largest depth is in front.</param>
public readonly record struct RaycastHit(
    SceneObject Object, IRaycaster Module, float Distance, int Index, int Depth, int SortingLayer = 0, int SortingOrder = 0);
