namespace Vantorial.Engine;

/// <summary>A tree of objects that comes and goes as a whole. Several may be there at once.</summary>
public sealed class Scene
{
    public World World { get; }
    public string Name { get; }

    /// <summary>The top of the tree; it has no parent, and its name shows in no path.</summary>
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
