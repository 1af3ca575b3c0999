/*
 * Measures layout rectangles in world space, adds and removes components, places objects beside a
 * sibling and searches the scene tree. The searches go up through parents or down through children
 * and test transforms with the caller's filter. A second, optional filter can close off branches
 * on the way down.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Extensions for trees of scene objects.</summary>
public static partial class MethodExtensions
{
    /// <summary>
    /// Corners 0 and 2 are taken as opposite, so their mean is the centre even if the rectangle is
    /// rotated.
    /// </summary>
    public static Vector3 GetCentroid(this LayoutRect rt)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rt.GetWorldCorners(corners);
        return (corners[0] + corners[2]) / 2;
    }

    /// <summary>
    /// Measures the diagonal along the world's X and Y axes, so scale and rotation affect the
    /// result.
    /// </summary>
    public static Vector2 GetBoxSize(this LayoutRect rt)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rt.GetWorldCorners(corners);
        return Vector3.Abs(corners[2] - corners[0]).XY();
    }

    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() => component.Object.GetOrAdd<T>();

    public static T GetOrAddComponent<T>(this SceneObject subject) where T : Component, new() => subject.GetOrAdd<T>();

    public static void TryRemoveComponent<T>(this SceneObject subject) where T : Component => subject.Get<T>()?.Destroy();

    /// <summary>Moves an object next to another one in the same parent.</summary>
    public static void SetSibling(this Transform t, Transform? sibling, bool worldPositionStays, bool after)
    {
        // A null or destroyed sibling leaves the object where it is.
        if (!sibling.IsAlive()) return;
        var index = sibling.Object.SiblingIndex;
        t.Object.SetParent(sibling.Object.Parent, worldPositionStays);
        t.Object.SiblingIndex = after ? index + 1 : index;
    }

    /// <summary>
    /// Starts at the parent, so the root itself isn't tested, and the nearest match wins.
    /// </summary>
    public static Transform? FindParent(this Transform root, Util.TransformFilter filter)
    {
        for (var current = root.Object.Parent; current is not null; current = current.Parent)
            if (filter(current.Transform)) return current.Transform;
        return null;
    }

    /// <summary>Returns all matching transforms below the root, parents first.</summary>
    /// <param name="dnr">"Do not recurse": descendants of matching transforms are skipped.</param>
    public static Queue<Transform> DFS(this Transform root, Util.TransformFilter filter, Util.TransformFilter? dnr = null)
    {
        var found = new Queue<Transform>();
        Visit(root.Object);
        return found;

        void Visit(SceneObject sceneObject)
        {
            // The filter runs before the stop condition, so an object that ends its branch can
            // still be found itself. The root is tested too.
            if (filter(sceneObject.Transform)) found.Enqueue(sceneObject.Transform);
            if (dnr?.Invoke(sceneObject.Transform) == true) return;
            foreach (var child in sceneObject.Children) Visit(child);
        }
    }

    /// <summary>
    /// Visits in the same order as DFS, but ends the whole search at the first match.
    /// </summary>
    public static Transform? DFSSingle(this Transform root, Util.TransformFilter filter, Util.TransformFilter? dnr = null)
    {
        if (filter(root)) return root;
        if (dnr?.Invoke(root) == true) return null;
        foreach (var child in root.Object.Children)
            if (child.Transform.DFSSingle(filter, dnr) is { } found) return found;
        return null;
    }
}
