using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Finds what lies under a finger: what is drawn last is found first.</summary>
internal sealed class HitSearch(World world)
{
    private readonly List<RaycastHit> _found = [];
    private readonly PointerEvent _probe = new();

    public SceneObject? Find(Vector2 point)
    {
        var pages = world.Layout.Pages;
        for (var i = pages.Count - 1; i >= 0; i--)
        {
            if (pages[i].Gone || !pages[i].Object.ActiveInTree) continue;
            var hit = pages[i].Get<IRaycaster>() is { } raycaster
                ? Ask(raycaster, point)
                : Find(pages[i].Object, point, RayThrough(pages[i], point));
            if (hit is not null) return hit;
        }
        return null;
    }

    private SceneObject? Ask(IRaycaster raycaster, Vector2 point)
    {
        _found.Clear();
        _probe.Position = point;
        try { raycaster.Raycast(_probe, _found); }
        catch (Exception error) { world.Report(error, raycaster as Component); }
        RaycastHit? first = null;
        foreach (var hit in _found)
            if (first is not { } best || hit.Depth > best.Depth) first = hit;
        return first?.Object;
    }

    public Vector2 PlaceOf(SceneObject target)
    {
        var page = target.GetAbove<Canvas>()?.Rect ?? throw new InvalidOperationException($"\"{target.Path}\" lies on no page");
        var middle = target.Transform is LayoutRect rect ? new Vector3(rect.Box.Center, 0) : Vector3.Zero;
        var on = target.Transform.ToSpaceOf(page, middle);
        return (new Vector2(on.X, on.Y) - page.Box.Min) * world.Screen.Scale;
    }

    public Vector2? ToLocal(Transform plane, Vector2 point) =>
        plane.Object.GetAbove<Canvas>() is { } page && RayThrough(page.Rect, point).Meets(plane, out var local) ? local : null;

    private static SceneObject? Find(SceneObject at, Vector2 point, in Ray ray)
    {
        var children = at.Children;
        for (var i = children.Count - 1; i >= 0; i--)
            if (!children[i].Gone && children[i].Active && Find(children[i], point, ray) is { } hit) return hit;
        return CanBeHit(at, out var area) && ray.Meets(at.Transform, out var local) && area.Contains(local) && IsFree(at, point) ? at : null;
    }

    private static bool CanBeHit(SceneObject at, out Box area)
    {
        var components = at.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning || components[i] is not (Drawable { Touchable: true } or ITouchTarget { Touchable: true })) continue;
            area = at.Transform is LayoutRect rect ? rect.Box : ((Drawable)components[i]).Bounds;
            return true;
        }
        area = default;
        return false;
    }

    private static bool IsFree(SceneObject hit, Vector2 point)
    {
        for (var at = hit; at is not null; at = at.Parent)
        {
            var components = at.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is IRaycastFilter filter && components[i].IsRunning && !filter.IsRaycastLocationValid(point)) return false;
        }
        return true;
    }

    private Ray RayThrough(LayoutRect page, Vector2 point)
    {
        var on = page.Box.Min + point / world.Screen.Scale;
        var from = page.ToWorld(new(on, -1));
        return new Ray(from, page.ToWorld(new(on, 0)) - from);
    }

    private readonly record struct Ray(Vector3 From, Vector3 Direction)
    {
        /// <summary>Where it goes through the plane of that object, in the object's own space.</summary>
        public bool Meets(Transform plane, out Vector2 local)
        {
            local = default;
            if (!Matrix4x4.Invert(plane.Matrix, out var inverse)) return false;
            var from = Vector3.Transform(From, inverse);
            var direction = Vector3.TransformNormal(Direction, inverse);
            if (direction.Z == 0) return false;
            var point = from - direction * (from.Z / direction.Z);
            local = new(point.X, point.Y);
            return true;
        }
    }
}
