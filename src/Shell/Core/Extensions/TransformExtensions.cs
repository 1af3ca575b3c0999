using Vantorial.Engine;

namespace QV;

public static class TransformExtensions
{
    public static void DestroyChildren(this Transform t)
    {
        foreach (var child in t.Object.Children) child.Destroy();
    }

    public static string FullName(this Transform t) => t.Object.Path;
}
