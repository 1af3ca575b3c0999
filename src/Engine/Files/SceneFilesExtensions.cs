namespace Vantorial.Engine;

public static class SceneFilesExtensions
{
    /// <summary>Adds the scene of that name: <c>world.Load("GuildChat")</c>.</summary>
    public static Scene Load(this World world, string scene) => world.Service<SceneFiles>().Load(scene);

    /// <summary>Makes an object from a template, below this one.</summary>
    public static SceneObject Make(this SceneObject parent, string template) => parent.World.Service<SceneFiles>().Make(template, parent);
}
