using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Traverses scene objects, finds cameras and builds texture matrices.</summary>
public sealed partial class Util
{
    public delegate bool SceneObjectFilter(SceneObject candidate);

    public delegate void SceneObjectModifier(SceneObject subject);

    public delegate bool TransformFilter(Transform candidate);

    public static SceneObject? FindObjectChild(SceneObject root, SceneObjectFilter filter)
    {
        if (!root.IsAlive()) return null;
        if (filter(root)) return root;
        foreach (var child in root.Children)
            if (FindObjectChild(child, filter) is { } found) return found;
        return null;
    }

    public static List<SceneObject> FindObjectChildren(SceneObject root, SceneObjectFilter filter)
    {
        var found = new List<SceneObject>();
        FindObjectChildren(root, filter, found);
        return found;
    }

    public static void FindObjectChildren(SceneObject root, SceneObjectFilter filter, List<SceneObject> found)
    {
        if (!root.IsAlive()) return;
        if (filter(root)) found.Add(root);
        foreach (var child in root.Children) FindObjectChildren(child, filter, found);
    }

    /// <summary>Visits parents first. Children that the modifier adds are visited too.</summary>
    public static void ModifyRecursively(SceneObject root, SceneObjectModifier modifier)
    {
        modifier(root);
        for (var i = 0; i < root.Children.Count; i++) ModifyRecursively(root.Children[i], modifier);
    }

    public static string TransformHierarchyPath(Transform t, Transform? root = null)
    {
        var path = t.Name;
        for (var current = t.Object; current.Transform != root && current.Parent is { } parent; current = parent) path = $"{parent.Name}/{path}";
        return path;
    }

    /// <summary>Counts the steps up to the root, or to the topmost object if the root is not an ancestor.</summary>
    public static int TransformHierarchyDepth(Transform t, Transform? root)
    {
        var depth = 0;
        for (var current = t.Object.Parent; current is not null; current = current.Parent)
        {
            depth++;
            if (current.Transform == root) break;
        }
        return depth;
    }

    public static Transform? TransformHierarchyAncestor(Transform t, int depth)
    {
        var current = t.Object;
        for (; depth > 0 && current is not null; depth--) current = current.Parent;
        return current?.Transform;
    }

    /// <summary>Returns the first enabled camera with the tag.</summary>
    public static Camera? GetCamera(string tag) => World.Current.Renderer.Cameras.FirstOrDefault(camera => camera.Object.Tag == tag);

    /// <summary>Translates a texture coordinate by the offset and then scales it around the pivot.</summary>
    public static Matrix4x4 TextureTransformMatrix(Vector2 pivot, Vector2 sizeFactor, Vector2 offset)
    {
        var p = new Vector3(pivot.X, 1 - pivot.Y, 0);
        // Matrices use row vectors, so the first factor is applied first.
        return Matrix4x4.CreateTranslation(new(offset, 0))
            * Matrix4x4.CreateTranslation(-p)
            * Matrix4x4.CreateScale(1 / sizeFactor.X, 1 / sizeFactor.Y, 1)
            * Matrix4x4.CreateTranslation(p);
    }

    public static Matrix4x4 TextureTransformMatrixLookAt(Vector2 position, Vector2 zoomFactor) =>
        TextureTransformMatrix(position, zoomFactor, new(position.X - 0.5f, 0.5f - position.Y));
}
