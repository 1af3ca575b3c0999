using System.Diagnostics;
using System.Runtime.CompilerServices;
using QV;
using QV.Config;
using QV.Profile;
using QV.Server;
using SDL;
using SkiaSharp;
using Vantorial.Desktop;
using Vantorial.Engine;
using static SDL.SDL3;
using World = Vantorial.Engine.World;

namespace Vantorial.Bench;

/// <summary>
/// The game as players run it, with its server, sound and software rendering, but in a window that needs no display. The player has
/// some heroes, items and a guild. Call everything on the main thread, whose memory the graphics driver uses.
/// </summary>
internal sealed unsafe class OffscreenGame : IDisposable
{
    private const double FrameSeconds = 1 / 60d;
    private const int QuietFrames = 20, PatienceSeconds = 60;

    private readonly SDL_Window* _window;
    private readonly GlTarget _target;
    private readonly GameServer _server;
    private readonly GameHost _host;
    private readonly SoundDevice _sound;
    private readonly IdleCompaction _compaction;
    private readonly IDisposable _entered;

    /// <summary>The frames of the current visit.</summary>
    private List<FrameCost>? _frames;

    /// <summary>The first error that the game has logged since the last visit began.</summary>
    private string? _error;

    private static bool IsQuiet =>
        !SceneManager.Instance.ProcessingPendingSceneRecords && SceneManager.Instance.SceneController is not (null or LoadingSceneController)
            && !ModalManager.Instance.IsMoving && !PopupManager.Instance.IsMoving;

    public World World => _host.World;

    /// <summary>Opens the main menu, and waits until everything is prepared that the game prepares in the background.</summary>
    /// <param name="players">The file for the player's data, or null to forget it.</param>
    public OffscreenGame(string? players = null)
    {
        SoftwareRendering.Configure();
        DesktopDevice.TryCreateFolder();
        _server = GameServer.Start(new() { Players = players, IsDeveloper = true, Log = static _ => { } });
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        var (width, height) = Options.DefaultSize;
        _window = SDL_CreateWindow("", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (!GlTarget.TryCreate(_window, out var target)) throw new PlatformException($"OpenGL is missing: {SDL_GetError()}");
        _target = target;
        _host = new(new SystemTime(), new Options { Server = _server.Address }, world =>
        {
            world.Log.Written += (level, text) => { if (level == LogLevel.Error) _error ??= text; };
            world.Provide<Device>(new DesktopDevice(() => _target.Graphics));
            (world.Renderer.Gpu, world.Renderer.NeverWaits) = (_target.Gpu, true);
        });
        _entered = World.Enter();
        _host.LoadFirstScene();
        _sound = new(World.Service<Mixer>());
        _compaction = new(World, _sound);
        StartupManager.Instance.LegalizedSetup();
        Until(static () => IsQuiet, "the first screen");
        Advance();
        TutorialManager.Instance.States.Clear();
        Precompiler.Run();
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Settle();
        while (World.Renderer.IsWarmingUp) Draw();
    }

    /// <summary>Opens the sample of a screen, modal or popup, and waits until it rests.</summary>
    /// <param name="type">Its controller.</param>
    /// <returns>All frames until then.</returns>
    /// <exception cref="InvalidOperationException">The screen has failed. <see cref="Restart"/> closes it.</exception>
    public IReadOnlyList<FrameCost> Visit(Type type)
    {
        var model = MakeSample(type);
        _frames = [];
        if (type.IsAssignableTo(typeof(IPopupController))) PopupManager.Instance.LoadPopup(model);
        else if (type.IsAssignableTo(typeof(IModalController))) ModalManager.Instance.PushModal(model);
        else SceneManager.Instance.PushScene(model);
        Settle();
        var frames = _frames;
        _frames = null;
        if (PopupManager.Instance.PopupIsActive) PopupManager.Instance.ClearAllPopups();
        if (ModalManager.Instance.ModalIsActive) NavigationUtil.CloseModals();
        Settle();
        return frames;
    }

    /// <summary>Restarts after an error, as its popup does in the game.</summary>
    public void Restart()
    {
        _error = null;
        SceneManager.Instance.LoadSceneRecordStack(null);
        Settle();
    }

    /// <summary>Returns and forgets the first error that the game has logged.</summary>
    public string? TakeError()
    {
        var error = _error;
        _error = null;
        return error;
    }

    public void GoHome()
    {
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Settle();
    }

    /// <summary>The controllers of all screens, modals and popups.</summary>
    public static IEnumerable<Type> Controllers => typeof(GameParts).Assembly.GetTypes()
        .Where(static type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(IController)))
        .OrderBy(static type => type.Name, StringComparer.Ordinal);

    private SceneModel MakeSample(Type type)
    {
        // Loading the scene would also load its pictures, so the controller never gets a scene, and borrows another component's object.
        var controller = (Component)RuntimeHelpers.GetUninitializedObject(type);
        (WorldOf(controller), ObjectOf(controller)) = (World, SceneManager.Instance.Object);
        SceneModel? sample = null;
        var making = SceneManager.Instance.StartRoutine(((IController)controller).CreateDebugSceneModel(model => sample = model)).SuppressErrorReport();
        Until(() => making.Ended, "a sample");
        return sample ?? throw new InvalidOperationException($"{type.Name} has no sample");
    }

    public void Settle()
    {
        var quiet = 0;
        Until(() => (quiet = IsQuiet ? quiet + 1 : 0) > QuietFrames, "the screen");
    }

    public void Until(Func<bool> condition, string what)
    {
        for (var start = Stopwatch.GetTimestamp(); !condition(); Frame())
        {
            if (_error is not null) throw new InvalidOperationException($"{what} has failed: {_error}");
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > PatienceSeconds) throw new TimeoutException($"waited in vain for {what}");
        }
    }

    public void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        var cost = FrameCost.Measure(World.Step, () =>
        {
            Draw();
            World.EndFrame();
        });
        _frames?.Add(cost);
        _compaction.Update();
        var left = FrameSeconds - Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
    }

    public void Dispose()
    {
        _entered.Dispose();
        _sound.Dispose();
        _host.Dispose();
        _server.Dispose();
        _target.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    private void Draw()
    {
        var canvas = _target.Begin(1);
        canvas.Clear(SKColors.Black);
        World.Renderer.Draw(canvas);
        _target.End();
        // Without a display nothing waits for the frame, and the driver would keep the geometry of many frames in memory.
        _target.Gpu!.Flush(submit: true, synchronous: true);
    }

    private void Advance()
    {
        const int rank = 30, heroes = 60;
        var id = ProfileManager.Player.BasicInfo!.GamerId;
        _server.Change(state =>
        {
            var (player, config) = (state.Find(id)!, state.Config);
            player.Grant(new Reward(config.Settings.XpCurrencyId, LootItemType.Currency, config.PlayerLevelCurve[rank].Xp));
            while (player.Stats.Level < rank && player.RankUp()) { }
            (player.Stats.TermsOfServiceVersion, player.Stats.PrivacyPolicyVersion, player.Profile.TutorialStates) = (1, 1, []);
            foreach (var (i, hero) in config.Heroes.Where(static hero => !hero.Value.HideInUi).Select(static hero => hero.Key).Take(heroes).Index())
                player.Grant(new Reward(hero, LootItemType.Hero, i % 20));
            foreach (var relic in config.Relics.Keys.Take(heroes)) player.Grant(new Reward(relic, LootItemType.Relic, 1));
            foreach (var catalyst in config.Catalysts.Keys) player.Grant(new Reward(catalyst, LootItemType.Catalyst, 5));
            foreach (var currency in (string[])["gems", "stamina"]) player.Grant(new Reward(currency, LootItemType.Currency, 100_000));
            Membership.Create(player, new("props", DateTimeUTC.Epoc, "Propmasters", "PROPS", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));
        });
        var news = ThriftServer.Instance.Send(new QV.Protocol.PollSocialDataRequest());
        Until(() => news.Done, "the new profile");
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_world")]
    private static extern ref World? WorldOf(EngineObject owner);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_object")]
    private static extern ref SceneObject? ObjectOf(Component owner);
}
