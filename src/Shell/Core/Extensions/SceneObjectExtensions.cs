using Vantorial.Engine;

namespace QV;

public static class SceneObjectExtensions
{
    public static string FullName(this SceneObject subject) => subject.Path;

    /// <summary>Whether the object existed and has been destroyed. False for null.</summary>
    public static bool IsDestroyed(this SceneObject? subject) => subject is not null && !subject.IsAlive();
}
