using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using SkiaSharp;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV.Tests;

/// <summary>Performs random actions. The same seed gives the same actions.</summary>
internal sealed class RandomPlayer : IDisposable
{
    /// <summary>The number of frames of 1/60 s in which the game must become idle. It allows for retries of lost requests.</summary>
    private const int LongestRest = 60 * 60;

    /// <summary>The number of idle frames after which the game counts as idle. A new session, for example, starts after a second.</summary>
    private const int QuietFrames = 100;

    /// <summary>The possible actions with their weights.</summary>
    private static readonly (int Weight, string Name, Action<RandomPlayer> Play)[] Actions =
    [
        (30, "tap", player => player.TapBelow(player.Pick(player.World.Scenes).Root)),
        (20, "tap anywhere", player => player.World.Tap(player.Place())),
        (10, "drag", player => player.World.Drag(player.Place(), player.Place(), player._random.Next(1, 12))),
        (15, "back", player => player.World.Type(Key.Escape)),
        (10, "wait", player => player.Frames(player._random.Next(120))),
        (5, "another tab", player => player.TapBelow(Chrome.TabBar.Object)),
        (5, "another window", player => player.Resize()),
        (10, "a place", player => player.GoSomewhere()),
        (5, "a link",
            player =>
                TheQuorvikManager.Instance.DidOpenFromDeepLink(
                    $"vantorial://scene/{player.Pick(["HeroBook", "Store/Gem", "ActivityMap", "MainMenu", "Settings"])}")),
        (5, "a screen less", _ => LeaveScreen()),
        (5, "a modal", _ => Modals.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal))),
        (5, "a question", _ => Modals.PushModal(AlertViewModalModel.OneChoice("Restless", "Really?", "YES", _ => Modals.PopModal()))),
        (5, "a modal less", _ => Modals.PopModal()),
        (2, "no modals", _ => Modals.ClearAllModals()),
        (5, "an alert", _ => ErrorPopup.ShowAlertTwo("Restless", "Are you sure?", "NO", "YES", _ => { })),
        (5, "a toast", _ => Chrome.QueueLocalToast(new() { Title = "Psst", Body = "Nobody reads this." })),
        (5, "a motto", _ => ThriftServer.Instance.Send(new ProfileEditRequest(new("", "Restless", InvitationType.Allow)))),
        (5, "a present", player => player.Receive(new(player.Pick(["xp", "gold", "gems", "stamina"]), LootItemType.Currency, player._random.Next(1000)))),
        (1, "another language", player => LocalizationManager.ActiveLanguage = player.Pick(["English", "German"])),
        (1, "other content", player => player._content.Change()),
        (1, "away for a while", player => player.Sleep()),
        (1, "a new session", _ => ChromeManager.Instance.RestartApp("Loading...")),
    ];

    private readonly int _seed;
    private readonly Random _random;
    private readonly ChangingContent _content = new();
    private readonly TestGame _game;
    private readonly SlowNetwork _network;
    private readonly IDisposable _entered;
    private readonly List<string> _moves = [];
    private string? _failure;
    private SKSurface _picture = null!;

    private World World => _game.World;
    private static SceneManager Screens => SceneManager.Instance;
    private static ModalManager Modals => ModalManager.Instance;
    private static PopupManager Popups => PopupManager.Instance;
    private static ChromeController Chrome => ChromeManager.Instance.Chrome;

    public RandomPlayer(int seed)
    {
        (_seed, _random) = (seed, new(seed));
        _game = new(options: TestContent.Options with { Content = _content.Folder }, now: new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        _entered = World.Enter();
        World.Random = new(seed);
        World.Provide(new Workers { RunsSynchronously = true });
        World.Provide<Network>(_network = new(_game.Server.Faults, _random));
        GameParts.AddTo(World);
        GalleryParts.AddTo(World);
        World.Log.Written += (level, text) =>
        {
            // Failed downloads of configurations and bundles are expected.
            if (level == LogLevel.Error && !text.Contains("download", StringComparison.OrdinalIgnoreCase)) _failure ??= text;
        };
        Resize();
        World.Load("LoadingScreen");
        while (!ChromeManager.Instance.IsInitialized) Frames(1);
    }

    /// <summary>Performs the actions of one frame, which can be several.</summary>
    public void Move()
    {
        _network.IsReliable = false;
        if (_moves.Count % 20 == 0) World.Renderer.Draw(_picture.Canvas);
        var lot = _random.Next(Actions.Sum(idea => idea.Weight));
        var (_, name, play) = Actions.First(idea => (lot -= idea.Weight) < 0);
        Note(name);
        play(this);
        if (_random.Next(2) == 0) Frames(_random.Next(40));
    }

    /// <summary>Answers open dialogs until the game is idle, and checks that nothing is left over.</summary>
    public void BecomeIdle()
    {
        _network.IsReliable = true;
        Note("rest");
        for (int frame = 0, quiet = 0; quiet < QuietFrames; frame++)
        {
            var unrest = FindReasonNotIdle();
            if (frame > LongestRest && unrest is not null) Fail($"{unrest}, and that doesn't end");
            quiet = unrest is null ? quiet + 1 : 0;
            if (frame % 20 == 19) Answer();
            Frames(1);
        }
        // The game must still respond: to a tab, or to the back key on screens without tabs.
        if (Screens.CurrentSceneModel.ChromeLayout.HasFlag(ChromeLayout.TabButtonsBar))
            World.Tap(Chrome.TabBar.Tabs.Values.Select(static tab => tab.NormalButton).First(static tab => tab.Object.ActiveInTree).Object);
        else World.Type(Key.Escape);
        if (!Screens.ProcessingPendingSceneRecords) Fail("the game is at rest, but does not answer");
    }

    public void Dispose()
    {
        _picture.Dispose();
        _entered.Dispose();
        _game.Dispose();
    }

    /// <summary>Whether the loading screen shows, which needs no input.</summary>
    private static bool IsLoading => Screens.SceneController is null or LoadingSceneController;

    /// <summary>Returns why the game is not idle; null if it is.</summary>
    private string? FindReasonNotIdle()
    {
        if (IsLoading) return "the game is loading";
        if (ThriftServer.Instance is { CurrentRequest: not null } or { RequestQueue.Count: > 0 }) return "the server is still being asked";
        if (Popups.PopupIsActive || Popups.IsMoving) return "a popup is there";
        if (Modals.ModalIsActive || Modals.IsMoving) return "a modal is there";
        if (Screens.ProcessingPendingSceneRecords) return "screens are moving";
        if (Enum.GetValues<InputBlockerType>().Any(BlockableEventSystem.Instance.IsBlocked) || !World.Pointer.Enabled) return "touches are blocked";
        if (Chrome.WaitSpinner.IsSpinning) return "the spinner turns";
        if (Chrome.ModalScrim.Object.Active || Chrome.PopupScrim.Object.Active || Chrome.TransitionCover.Object.Active) return "something darkens the screen";
        return World.Scenes.Count == 3 ? null : "there is more than one screen";
    }

    /// <summary>Presses a random button of the open popup or modal, or closes it.</summary>
    private void Answer()
    {
        if (!World.Pointer.Enabled) return;
        if (Popups.PopupController is { } popup) TapBelow(popup.SceneObject);
        else if (Modals.ModalController is { } modal && _random.Next(2) == 0) TapBelow(modal.SceneObject);
        else if (Modals.ModalIsActive) World.Type(Key.Escape);
    }

    private void TapBelow(SceneObject tree)
    {
        var targets = tree.GetAllBelow<InteractiveItem>();
        if (targets.Count == 0) return;
        var target = Pick(targets).Object;
        Note($"  {target.Path}");
        World.Tap(target);
    }

    private static void LeaveScreen()
    {
        if (!IsLoading) Screens.PopScene();
    }

    private void GoSomewhere()
    {
        if (IsLoading || NavigationUtil.ModelForSceneLocation(Pick(NavigationUtil.Names)) is not { } model) return;
        Note($"  {model.Scene}");
        NavigationUtil.Open(model);
    }

    private void Receive(Reward present)
    {
        if (ThriftServer.Instance.ActiveSession is not { } session) return;
        _game.Server.Change(state => state.Find(session.GamerId)?.Grant(present));
        PollingManager.Instance.ForcePollAll();
    }

    /// <summary>Simulates that the computer sleeps and wakes up.</summary>
    private void Sleep()
    {
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Frames(1);
        ((ManualTime)World.Clock.Source).Advance(_random.Next(60));
        World.Pointer.Push(new InputEvent.WindowFocus(true));
    }

    private void Frames(int count)
    {
        World.Run(count);
        if (_failure is not null) Fail(_failure);
    }

    private void Resize()
    {
        // Use few different widths, since each one renders all pictures again.
        World.Screen.Width = 80 * _random.Next(1, 4);
        World.Screen.Height = World.Screen.Width * _random.Next(18, 24) / 10;
        _picture?.Dispose();
        _picture = SKSurface.Create(new SKImageInfo(World.Screen.Width, World.Screen.Height));
    }

    private T Pick<T>(IReadOnlyCollection<T> from) => from.ElementAt(_random.Next(from.Count));

    private Vector2 Place() => new(_random.Next(World.Screen.Width), _random.Next(World.Screen.Height));

    private void Note(string move) => _moves.Add($"{World.Clock.Frame} {Screens.CurrentScene}: {move}");

    private void Fail(string reason) => Assert.Fail($"""
        seed {_seed}, after {_moves.Count} moves: {reason}
        open are {string.Join(' ', World.Scenes.Select(scene => scene.Name))}; the last moves were
        {string.Join('\n', _moves.TakeLast(25))}
        """);
}
