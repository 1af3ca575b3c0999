using Vantorial.Engine;

namespace QV;

/// <summary>Sets up a world so that it can show any scene of the game.</summary>
public static class GameParts
{
    public static void AddTo(World world)
    {
        ShellParts.AddTo(world);
        world.Service<TypeRegistry>().Add(typeof(GameParts).Assembly, "QV");
        world.Service<Features>().Add(typeof(GameParts).Assembly, world);
    }
}
