namespace Vantorial.Engine;

/// <summary>Hashes the appearance of a tree, to detect whether it must be drawn again.</summary>
internal static class Fingerprint
{
    /// <returns>The hash, or 0 if something in the tree can change at any time.</returns>
    /// <param name="blends">Whether drawables with other blend modes than normal are allowed.</param>
    public static int Of(SceneObject tree, int seed, bool blends = true) => TryAdd(tree, blends, ref seed) ? seed | 1 : 0;

    private static bool TryAdd(SceneObject sceneObject, bool blends, ref int hash)
    {
        if (!sceneObject.ActiveInTree) return true;
        var components = sceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning) continue;
            switch (components[i])
            {
                case Drawable { Visible: true } drawable:
                    if (drawable.Appearance is 0 || drawable.Material is { Effect.TimeAt: >= 0 } || (!blends && drawable.Blend != BlendMode.Normal))
                        return false;
                    hash = HashCode.Combine(hash, drawable.Appearance, drawable.Color, drawable.Blend, drawable.Bounds, drawable.Transform.Matrix,
                        drawable.Material?.Version);
                    break;
                case Group group: hash = HashCode.Combine(hash, group.Opacity, group.IgnoresParents); break;
                case ClipBox clip: hash = HashCode.Combine(hash, clip.Box, clip.Transform.Matrix); break;
                case Mask mask: hash = HashCode.Combine(hash, mask.Picture, mask.Area, mask.Transform.Matrix, mask.Inverted); break;
            }
        }
        var children = sceneObject.Children;
        for (var i = 0; i < children.Count; i++)
            if (!TryAdd(children[i], blends, ref hash)) return false;
        return true;
    }
}
