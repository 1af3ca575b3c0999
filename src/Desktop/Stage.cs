using QV;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>The world that the program runs, with its console and its first scene.</summary>
internal sealed class Stage : IDisposable
{
    private const string FirstScene = "LoadingScreen";

    public World World { get; }

    /// <summary>Somebody wrote an error to the log.</summary>
    public bool HasFailed { get; private set; }

    /// <param name="equip">Gives the world what this platform has, before the scene looks for it.</param>
    public Stage(TimeSource time, Options options, Action<World>? equip = null)
    {
        World = new World(time);
        World.Log.Written += Print;
        (World.Screen.Width, World.Screen.Height) = options.Size ?? Options.UsualSize;
        equip?.Invoke(World);
        if (options.SafeMode) StartInSafeMode();
        if ((options.Server ?? ServerAddress.Chosen) is { } server) World.Provide(new ServerAddress(server));
        else
        {
            var local = World.Service<LocalServer>();
            World.Provide(new ServerAddress(local.Start));
            // It takes as long to start as the window does, so that both start at once. Single scenes may need none.
            if (options is { Scene: null, SafeMode: false }) World.Service<Workers>().Run(local.Start);
        }
        QV.GameParts.AddTo(World);
#if DEBUG
        QV.GalleryParts.AddTo(World);
#endif
        World.Load(options.Scene ?? FirstScene);
        if (options.Link is { } link) Follow(link);
    }

    /// <summary>Opens a place of the game as soon as it can be reached.</summary>
    public void Follow(string link)
    {
        using var entered = World.Enter();
        TheQuorvikManager.Instance.DidOpenFromDeepLink(link);
    }

    private void StartInSafeMode()
    {
        using var entered = World.Enter();
        StartupManager.Instance.StartsInSafeMode = true;
    }

    public void Dispose() => World.Dispose();

    private void Print(LogLevel level, string text)
    {
        HasFailed |= level == LogLevel.Error;
        if (level == LogLevel.Info) Console.WriteLine(text);
        else Console.Error.WriteLine($"{level.ToString().ToLowerInvariant()}: {text}");
    }
}
