using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Hit testing: finds the topmost object at a position.</summary>
internal sealed class HitSearch(World world)
{
    private readonly List<RaycastHit> _found = [];
    private readonly PointerEvent _probe = new();

    public SceneObject? Find(Vector2 point)
    {
        // Pages without a camera are drawn above everything else.
        var pages = world.Renderer.Pages;
        for (var i = pages.Count - 1; i >= 0; i--)
            if (pages[i].StandsAlone && !pages[i].Viewer.IsAlive() && FindOn(pages[i], point) is { } hit) return hit;

        var cameras = world.Renderer.Cameras;
        for (var i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i].Target is null && cameras[i].Pixels.Contains(point) && FindThrough(cameras[i], point) is { } hit) return hit;
        return null;
    }

    // --- On a page, in the order of its tree

    private SceneObject? FindOn(Canvas page, Vector2 point) =>
        page.Get<IRaycaster>() is { } raycaster ? Raycast(raycaster, point) : FindIn(page.Object, point, world.Renderer.ViewOf(page), isTop: true);

    private SceneObject? FindIn(SceneObject sceneObject, Vector2 point, in View view, bool isTop = false)
    {
        if (!sceneObject.ActiveInTree || (!isTop && sceneObject.Get<Canvas>() is { } page && (page.StandsAlone || !page.IsRunning))) return null;
        var children = sceneObject.Children;
        for (var i = children.Count - 1; i >= 0; i--)
            if (FindIn(children[i], point, view) is { } hit) return hit;
        return IsHit(sceneObject, point, view) ? sceneObject : null;
    }

    private SceneObject? Raycast(IRaycaster raycaster, Vector2 point)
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

    // --- Through a camera, by layer, order and distance

    private SceneObject? FindThrough(Camera camera, Vector2 point)
    {
        var nearest = default(Candidate);
        var view = camera.View;
        var scenes = world.Scenes;
        for (var i = 0; i < scenes.Count; i++)
            if (camera.SeesAllScenes || scenes[i] == camera.Object.Scene) Gather(scenes[i].Root, camera, point, view, ref nearest);
        var pages = world.Renderer.Pages;
        for (var i = 0; i < pages.Count; i++)
            if (pages[i].StandsAlone && pages[i].Viewer == camera) Consider(pages[i], point, view, ref nearest);
        return nearest.Hit;
    }

    private void Gather(SceneObject sceneObject, Camera camera, Vector2 point, in View view, ref Candidate nearest)
    {
        if (!sceneObject.ActiveInTree) return;
        if (sceneObject.Get<Canvas>() is { } page)
        {
            if (page is { InWorld: true, IsRunning: true }) Consider(page, point, view, ref nearest);
            return;
        }
        if ((camera.Layers >> sceneObject.Layer & 1) != 0 && IsHit(sceneObject, point, view))
        {
            var drawable = sceneObject.Get<Drawable>();
            Cover(ref nearest, new(sceneObject, drawable?.SortingLayer ?? 0, drawable?.Order ?? 0, view.DepthOf(sceneObject)));
        }
        var children = sceneObject.Children;
        for (var i = 0; i < children.Count; i++) Gather(children[i], camera, point, view, ref nearest);
    }

    private void Consider(Canvas page, Vector2 point, in View view, ref Candidate nearest)
    {
        if (FindOn(page, point) is { } hit) Cover(ref nearest, new(hit, page.SortingLayer, page.Order, view.DepthOf(page.Object)));
    }

    /// <summary>At equal depth, later objects in the tree are drawn on top.</summary>
    private static void Cover(ref Candidate nearest, in Candidate other)
    {
        var covers = !nearest.Hit.IsAlive()
            || (other.SortingLayer, other.Order, -other.Depth).CompareTo((nearest.SortingLayer, nearest.Order, -nearest.Depth)) >= 0;
        if (covers) nearest = other;
    }

    // --- One object

    private bool IsHit(SceneObject sceneObject, Vector2 point, in View view) =>
        HasArea(sceneObject, out var area) && world.Renderer.TryToLocal(sceneObject.Transform, view, point, out var local) && area.Contains(local)
        && Group.TakesTouches(sceneObject) && IsFree(sceneObject, point);

    private static bool HasArea(SceneObject sceneObject, out Box area)
    {
        var components = sceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning || components[i] is not (Drawable { Touchable: true, Visible: true } or ITouchTarget { Touchable: true })) continue;
            area = sceneObject.Transform is LayoutRect rect ? rect.Box : components[i] is Drawable drawable ? drawable.Bounds : default;
            return true;
        }
        area = default;
        return false;
    }

    private static bool IsFree(SceneObject hit, Vector2 point)
    {
        for (var current = hit; current is not null; current = current.Parent)
        {
            var components = current.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is IRaycastFilter filter && components[i].IsRunning && !filter.IsRaycastLocationValid(point)) return false;
        }
        return true;
    }

    private readonly record struct Candidate(SceneObject? Hit, int SortingLayer, int Order, float Depth);
}
