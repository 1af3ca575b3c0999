using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>
/// Remembers which assets the first screen needed, and loads them at the next start while the game signs in. Before that, only
/// the server knows what the first screen shows.
/// </summary>
internal static class FirstAssets
{
    private static string ListIn(World world) => Path.Combine(world.Service<Device>().CacheFolder, "first-assets.txt");

    /// <summary>
    /// Loads them one after another, since the sign-in needs the other threads. Call it when the size of the window is known:
    /// pictures are rendered for it.
    /// </summary>
    public static void Load(World world) => world.Service<Workers>().Run(() =>
    {
        if (!File.Exists(ListIn(world))) return;
        var assets = world.Service<Assets>();
        foreach (var line in File.ReadLines(ListIn(world)))
            if (line.Split(' ', 2) is [var name, var path] && assets.FindKind(name) is { } kind && assets.LoadAhead(kind, path) is Picture picture)
                picture.At(world.Screen.Scale);
    });

    /// <summary>Call it when the first screen has appeared. Nothing waits for sounds, so they are left out.</summary>
    public static void Remember(World world)
    {
        var assets = world.Service<Assets>();
        var list = assets.Loaded.Where(static asset => asset.Kind != typeof(SoundClip)).Select(static asset => $"{asset.Kind.Name} {asset.Path}").ToList();
        assets.ForgetAhead();
        world.Service<Workers>().Run(() => File.WriteAllLines(ListIn(world), list));
    }
}
