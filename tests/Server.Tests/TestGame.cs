using QV.Content;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;
using QV.Wire;
using Record = QV.Wire.Record;

namespace QV.Tests;

/// <summary>
/// A game and its server in one process, talking over loopback. The game's clock stands almost still while it waits for
/// the network, so that nothing times out by accident; <see cref="Pass"/> lets time go by.
/// </summary>
internal sealed class TestGame : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    private readonly ManualTime _time;
    private readonly string _settings = Path.Combine(Path.GetTempPath(), $"vantorial-{Guid.NewGuid():N}.json");
    private readonly bool _ownsServer;

    public World World { get; }
    public GameServer Server { get; }
    public PlayerScreens Screens { get; } = new();
    public List<string> Log { get; } = [];
    public List<string> Failures { get; } = [];

    public ThriftServer Transport => ThriftServer.Instance;

    /// <param name="now">Whatever the real date is.</param>
    /// <param name="device">The secret of a device that has played before.</param>
    public TestGame(GameServer? server = null, ServerOptions? options = null, DateTime? now = null, string? device = null)
    {
        _time = new(now ?? DateTime.UtcNow);
        _ownsServer = server is null;
        Server = server ?? GameServer.Start(options ?? TestContent.Options);
        World = new World(_time);
        World.Log.Written += (level, text) => { lock (Log) Log.Add($"{level}: {text}"); };
        World.Provide(new StoredSettings(_settings));
        World.Provide(new ServerAddress(Server.Address));
        World.Provide<TransportScreens>(Screens);
        World.Provide<TransportAnalytics>(new Analytics(Failures));
        World.Service<StoredSettings>().Set("userLanguageSetting", "English");
        using var entered = World.Enter();
        if (device is not null) AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken(device);
    }

    /// <summary>Signed in, with configuration and profile.</summary>
    public static TestGame Start(GameServer? server = null)
    {
        var game = new TestGame(server);
        game.SignIn();
        return game;
    }

    public void SignIn()
    {
        var session = StartSignIn();
        Until(() => session.Ended, "the sign-in to end");
    }

    public Routine StartSignIn()
    {
        using var entered = World.Enter();
        return Transport.StartRoutine(Transport.InitSession());
    }

    public ThriftServer.Response<T> Queue<T>(IRequest<T> ask) where T : Record, new() => Transport.Send(ask);

    /// <summary>Sends it and waits for the answer.</summary>
    public T Ask<T>(IRequest<T> ask) where T : Record, new()
    {
        var response = Queue(ask);
        Until(() => response.Done, $"an answer from {ask.Path}");
        return response.Payload ?? throw new InvalidOperationException($"{ask.Path} has failed");
    }

    /// <summary>Asks the server whether there is news.</summary>
    public void Poll() => Ask(new PollSocialDataRequest());

    /// <summary>Changes who plays, as the server has him, and brings it to the game.</summary>
    public void Change(Action<Player> change)
    {
        Server.Change(realm => change(realm.Find(Transport.ActiveSession!.GamerId)!));
        Poll();
    }

    /// <summary>Sends it as one whose errors come back, and gives the reason; null when all went well.</summary>
    public ErrorReason? Refusal<T>(IRequest<T> ask) where T : Record, new()
    {
        var response = Transport.SendWithErrors(ask);
        Until(() => response.Done, $"an answer from {ask.Path}");
        return response.Error?.ErrorReason;
    }

    public void Until(Func<bool> condition, string what)
    {
        using var entered = World.Enter();
        for (var end = DateTime.UtcNow + Patience; !condition(); Thread.Sleep(1))
        {
            if (DateTime.UtcNow > end) throw new TimeoutException($"waited in vain for {what}, with the popup \"{Screens.Popup}\"; the log says:\n{string.Join('\n', Log)}");
            Frame(0.001);
        }
    }

    /// <summary>Lets time go by wherever the game only waits to ask again.</summary>
    public void UntilInTheEnd(Func<bool> condition, string what) => Until(() =>
    {
        if (condition()) return true;
        if (Transport.CurrentRequest?.Attempts.TrueForAll(attempt => attempt.State == ThriftServer.InternalAttempt.AttemptState.Failure) == true) Pass(0.1);
        return false;
    }, what);

    public void UntilPopup(string name) => UntilInTheEnd(() => Screens.Popup == name, $"the popup \"{name}\"");

    /// <summary>Lets the game's time go by.</summary>
    public void Pass(double seconds)
    {
        using var entered = World.Enter();
        for (; seconds > 0; seconds -= 0.1) Frame(Math.Min(0.1, seconds));
    }

    public void Dispose()
    {
        World.Dispose();
        if (_ownsServer) Server.Dispose();
        File.Delete(_settings);
    }

    private void Frame(double seconds)
    {
        _time.Advance(seconds);
        World.Step();
        World.EndFrame();
    }

    private sealed class Analytics(List<string> failures) : TransportAnalytics
    {
        public override void NetworkError(string url, string reason, string details) => failures.Add(reason);
    }
}

/// <summary>Popups as the player sees them: a name, and buttons to press.</summary>
internal sealed class PlayerScreens : TransportScreens
{
    private readonly Dictionary<string, Action> _buttons = [];

    /// <summary>The one that shows, or null.</summary>
    public string? Popup { get; private set; }

    public int Refreshes { get; private set; }
    public int Restarts { get; private set; }
    public List<string> Buttons => [.. _buttons.Keys];

    public void Press(string button)
    {
        var action = _buttons[button];
        action();
    }

    /// <summary>As a restart does it.</summary>
    public override void PopPopup()
    {
        Popup = null;
        _buttons.Clear();
    }

    public override void RefreshProfileViews() => Refreshes++;

    public override void RestartApp(string text)
    {
        PopPopup();
        Restarts++;
        ThriftServer.Instance.Restart();
    }

    public override Func<bool> NetworkRecoverable(bool showCustomerSupportButton, string title, string message, string analyticsDetails, Action callback)
    {
        Show("Network", ("RETRY", () =>
        {
            PopPopup();
            callback();
        }));
        if (showCustomerSupportButton) _buttons["CONTACT SUPPORT"] = static () => { };
        return () => Popup == "Network";
    }

    public override void AuthErrorRetry(Action callback) => Show("Sign-in failed", ("RETRY", () =>
    {
        PopPopup();
        callback();
    }));

    public override void UnknownError(string? details) => Show("Server Error", ("RETRY", () => RestartApp("Loading...")));

    public override void MultiDevicePopup() => Show("Logged Out", ("OK", () => RestartApp("Logging-in ...")));

    public override void ServerPopup(Protocol.ErrorPopup popup) =>
        Show(popup.Title, [.. popup.Buttons.Take(2).Select(button => (button.Display, (Action)(() => button.ActionCallback!(null))))]);

    public override void ForceUpgrade(Protocol.ForcedUpgrade notice) => Show(notice.Title);

    private void Show(string name, params (string Name, Action Press)[] buttons)
    {
        Popup = name;
        foreach (var (button, press) in buttons) _buttons[button] = press;
    }
}
