using Vantorial.Engine;

namespace QV;

/// <summary>What a world needs before it can show any scene of the game.</summary>
public static class GameParts
{
    public static void AddTo(World world)
    {
        world.Service<TypeRegistry>().Add(typeof(GameParts).Assembly, "QV");
        world.Service<Assets>().Register(HTMLArchive.Read);
        world.Provide<TextHooks>(new GameTexts());
        world.Provide<TextSprites>(new EmojiSprites());
        world.Provide<TransportScreens>(new ChromeScreens());
    }
}
