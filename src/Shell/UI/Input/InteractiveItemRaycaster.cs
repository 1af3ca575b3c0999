using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Restricts the touch targets of a canvas to its interactive items.</summary>
public sealed class InteractiveItemRaycaster : Component, IRaycaster
{
    private readonly List<InteractiveItem> _items = [];
    private Canvas? _canvas;

    public Canvas? Canvas => _canvas.Live() ?? (_canvas = Get<Canvas>());

    /// <summary>Null for a page that is drawn directly to the window.</summary>
    public Camera? EventCamera => Canvas.Live()?.Camera;

    public void Raycast(PointerEvent pointer, List<RaycastHit> hits)
    {
        if (Canvas.Live() is not { } canvas || !IsOnScreen(pointer.Position)) return;
        _items.Clear();
        Collect(canvas.Object);
        for (var depth = _items.Count - 1; depth >= 0; depth--)
        {
            var item = _items[depth];
            if (!item.IsRaycastLocationValid(pointer.Position) || !Group.TakesTouches(item.Object)) continue;
            var distance = DistanceTo(item);
            if (distance >= 0) hits.Add(new(item.Object, this, distance, hits.Count, depth, canvas.SortingLayer, canvas.Order));
        }
    }

    /// <summary>In drawing order, from back to front. Nested pages are tested separately.</summary>
    private void Collect(SceneObject sceneObject)
    {
        if (!sceneObject.ActiveInTree) return;
        if (sceneObject.Get<InteractiveItem>() is { } item) _items.Add(item);
        var children = sceneObject.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Get<Canvas>() is null or { StandsAlone: false, IsRunning: true }) Collect(children[i]);
    }

    private bool IsOnScreen(Vector2 point)
    {
        var area = EventCamera.Live()?.Pixels ?? new Box(0, 0, World.Screen.Width, World.Screen.Height);
        return point.X >= area.Left && point.X <= area.Right && point.Y >= area.Bottom && point.Y <= area.Top;
    }

    private float DistanceTo(InteractiveItem item) => EventCamera.Live()?.WorldToScreen(item.Transform.Position).Z ?? 0;
}
