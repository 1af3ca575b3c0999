namespace Vantorial.Engine;

/// <summary>
/// Base class of scene objects and components, which live in a <see cref="World"/> and can be destroyed. Use
/// <see cref="Liveness"/> to test a reference that may point to a destroyed object.
/// </summary>
public abstract class EngineObject
{
    private World? _world;

    public World World => _world ?? throw new InvalidOperationException($"{GetType().Name} belongs to no world yet");

    /// <summary>Unique within the world; never reused.</summary>
    public int Id { get; private set; }

    internal bool IsDestroyed { get; set; }

    internal void Join(World world)
    {
        _world = world;
        Id = world.NextId();
    }
}
