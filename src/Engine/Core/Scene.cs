namespace Vantorial.Engine;

/// <summary>A tree of objects that is loaded and unloaded as a whole. Several scenes can be loaded at once.</summary>
public sealed class Scene
{
    public World World { get; }
    public string Name { get; }

    /// <summary>The root object. It has no parent, and paths omit its name.</summary>
    public SceneObject Root { get; }

    internal Scene(World world, string name)
    {
        World = world;
        Name = name;
        Root = new SceneObject(name, null, this, layout: false, asleep: false);
    }

    public SceneObject? Find(string name) => Root.Find(name);

    public void Unload() => World.Unload(this);
}
