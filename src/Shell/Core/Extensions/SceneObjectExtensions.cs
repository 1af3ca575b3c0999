using Vantorial.Engine;

namespace QV;

public static class SceneObjectExtensions
{
    public static string FullName(this SceneObject subject) => subject.Path;

    /// <summary>There once and gone now; false for none.</summary>
    public static bool IsDestroyed(this SceneObject? subject) => subject is not null && !subject.IsAlive();
}
