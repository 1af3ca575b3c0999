namespace Vantorial.Engine;

/// <summary>
/// What lives in a <see cref="World"/> and can be destroyed: scene objects and components.
/// Others may still hold it then; <see cref="Liveness"/> tells them that it is gone.
/// </summary>
public abstract class EngineObject
{
    private World? _world;

    public World World => _world ?? throw new InvalidOperationException($"{GetType().Name} belongs to no world yet");

    /// <summary>Stable for as long as the world runs, never used twice.</summary>
    public int Id { get; private set; }

    internal bool Gone { get; set; }

    internal void Join(World world)
    {
        _world = world;
        Id = world.NextId();
    }
}
