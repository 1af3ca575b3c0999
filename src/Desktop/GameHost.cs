using QV;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>The world of the program, with its console output and first scene.</summary>
internal sealed class GameHost : IDisposable
{
    private const string FirstScene = "LoadingScreen";

    /// <summary>Milliseconds that the program waits for the server before it ends.</summary>
    private const int ClosingTime = 2000;

    private readonly Options _options;

    public World World { get; }

    /// <summary>Whether an error was logged.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>A file of the player without which the game can't go on.</summary>
    public InaccessibleFileException? InaccessibleFile { get; private set; }

    /// <summary>Whether the first screen after the loading screen has appeared.</summary>
    public bool IsReady
    {
        get
        {
            using var entered = World.Enter();
            return StartupManager.Instance.IsStartupCompleted
                && SceneManager.Instance is { ProcessingPendingSceneRecords: false, CurrentScene: not QV.Scene.LoadingScreen };
        }
    }

    /// <summary>Whether the first screen is still loading, and the player has no question to answer meanwhile.</summary>
    public bool IsStarting
    {
        get
        {
            using var entered = World.Enter();
            return !IsReady && !SceneManager.Instance.InteractionEnabled;
        }
    }

    /// <summary>Whether a request is about to be sent.</summary>
    public bool IsSending
    {
        get
        {
            using var entered = World.Enter();
            return ThriftServer.Instance.CurrentRequest is { Attempts.Count: 0 };
        }
    }

    /// <summary>Creates the world without a scene. May run on any thread.</summary>
    /// <param name="addServices">Adds the services of the platform.</param>
    public GameHost(TimeSource time, Options options, Action<World>? addServices = null)
    {
        _options = options;
        World = new World(time);
        World.Log.Written += Print;
        World.Failed += EndWithoutFile;
        (World.Screen.Width, World.Screen.Height) = options.Size ?? Options.DefaultSize;
        World.Provide(new ShippedTexts(QV.Server.GameServer.ReadLocalization));
        addServices?.Invoke(World);
        foreach (var (name, value) in options.Settings) ChangeSetting(name, value);
        if (options.SafeMode) StartInSafeMode();
        if ((options.Server ?? ServerAddress.Chosen) is { } server) World.Provide(new ServerAddress(server));
        else
        {
            var local = World.Service<LocalServer>();
            local.HasTools |= options.Scene is not null;
            World.Provide(new ServerAddress(local.Start) { SdkToken = local.SdkToken });
            // Start the server in parallel with the window. Single scenes may not need it. The first request takes long, so it isn't the sign-in.
            if (options is { Scene: null, SafeMode: false }) World.Service<Workers>().Run(() => WebRequest.Get(new(local.Start(), "ping.html")).Send());
        }
        QV.GameParts.AddTo(World);
#if DEBUG
        QV.GalleryParts.AddTo(World);
#endif
    }

    public void LoadFirstScene()
    {
        World.Load(_options.Scene ?? FirstScene);
        if (_options.Link is { } link) Follow(link);
    }

    /// <summary>Opens a link as soon as the game is ready.</summary>
    public void Follow(string link)
    {
        using var entered = World.Enter();
        TheQuorvikManager.Instance.DidOpenFromDeepLink(link);
    }

    /// <summary>Saves what the server doesn't have yet. Call it when the program is about to end.</summary>
    public void Close()
    {
        using var entered = World.Enter();
        var isSaved = World.Service<Features>().Closing();
        for (var end = Environment.TickCount64 + ClosingTime; !isSaved() && Environment.TickCount64 < end; Thread.Sleep(1))
        {
            World.Step();
            World.EndFrame();
        }
    }

    /// <summary>Ends the game if a file of the player can't be accessed. The player would go on without an account, for example.</summary>
    private void EndWithoutFile(Exception error, Component? owner)
    {
        for (var reason = error; reason is not null; reason = reason.InnerException)
        {
            if (reason is not InaccessibleFileException file) continue;
            InaccessibleFile ??= file;
            World.Service<Quitting>().Quit(failed: true);
            return;
        }
    }

    private void ChangeSetting(string name, string value)
    {
        using var entered = World.Enter();
        World.Service<StoredSettings>().Set(name, value);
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
        try
        {
            if (level == LogLevel.Info) Console.WriteLine(text);
            else Console.Error.WriteLine($"{level.ToString().ToLowerInvariant()}: {text}");
        }
        // The output may go to a file on a full disk. The game itself needs no output.
        catch (IOException) { }
    }
}
