namespace Vantorial.Engine;

public static class SceneFilesExtensions
{
    /// <summary>Loads a scene: <c>world.Load("GuildChat")</c>.</summary>
    public static Scene Load(this World world, string scene) => world.Service<SceneFiles>().Load(scene);

    /// <summary>Creates a child from a template.</summary>
    public static SceneObject Make(this SceneObject parent, string template) => parent.World.Service<SceneFiles>().Make(template, parent);
}
