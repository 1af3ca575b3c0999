using Vantorial.Engine;

namespace QV;

/// <summary>Sets up the services that all features rely on.</summary>
public static class ShellParts
{
    public static void AddTo(World world)
    {
        world.Service<TypeRegistry>().Add(typeof(ShellParts).Assembly, "QV");
        world.Service<Features>().Add(typeof(ShellParts).Assembly, world);
        world.Service<Assets>().Register(HTMLArchive.Read);
        world.Provide<TextHooks>(new GameTexts());
        world.Provide<TextSprites>(new EmojiSprites());
        world.Provide<TransportScreens>(new ChromeScreens());
    }
}
