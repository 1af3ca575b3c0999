using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Beside a canvas: a finger meets its interactive items only, and nothing else that is drawn there.</summary>
public sealed class InteractiveItemRaycaster : Component, IRaycaster
{
    private Canvas? _canvas;

    public Canvas? Canvas => _canvas.Live() ?? (_canvas = Get<Canvas>());

    /// <summary>None for a page that lies flat over the window.</summary>
    public Camera? EventCamera => Canvas.Live()?.Camera;

    public void Raycast(PointerEvent pointer, List<RaycastHit> hits)
    {
        if (Canvas.Live() is not { } canvas || !IsOnScreen(pointer.Position)) return;
        var items = InteractiveItemRegistry.Instance.GetDraggableItemsForCanvas(canvas);
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item.Depth < 0) break;
            if (!item.IsRaycastLocationValid(pointer.Position) || !Group.TakesTouches(item.Object)) continue;
            var distance = DistanceTo(item);
            if (distance >= 0) hits.Add(new(item.Object, this, distance, hits.Count, item.Depth, canvas.SortingLayer, canvas.Order));
        }
    }

    private bool IsOnScreen(Vector2 point)
    {
        var area = EventCamera.Live()?.Pixels ?? new Box(0, 0, World.Screen.Width, World.Screen.Height);
        return point.X >= area.Left && point.X <= area.Right && point.Y >= area.Bottom && point.Y <= area.Top;
    }

    private float DistanceTo(InteractiveItem item) => EventCamera.Live()?.WorldToScreen(item.Transform.Position).Z ?? 0;
}
