using QV.Protocol;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;
using Vantorial.Tests;
using Record = QV.Wire.Record;

namespace QV.Tests;

/// <summary>
/// A game and its server in one process, connected over loopback. The game's clock almost stops while it waits for
/// the network, so that nothing times out by accident. <see cref="Pass"/> advances it.
/// </summary>
internal sealed class TestGame : IDisposable
{
    private readonly ManualTime _time;
    private readonly string _settings = Path.Combine(Path.GetTempPath(), $"vantorial-{Guid.NewGuid():N}.json");
    private readonly bool _ownsServer;

    public World World { get; }
    public Driver Driver { get; }
    public GameServer Server { get; }
    public PlayerScreens Screens { get; } = new();
    public List<string> Log { get; } = [];
    public List<string> Failures { get; } = [];

    public ThriftServer Transport
    {
        get
        {
            // A test may have several games.
            using var entered = World.Enter();
            return ThriftServer.Instance;
        }
    }

    /// <param name="now">The time on the device at which the game starts; by default that of the server.</param>
    /// <param name="device">The secret of an existing device.</param>
    public TestGame(GameServer? server = null, ServerOptions? options = null, DateTime? now = null, string? device = null)
    {
        _ownsServer = server is null;
        Server = server ?? GameServer.Start(options ?? TestContent.Options);
        _time = new(now ?? Server.Clock.Source());
        if (Server.Clock.Source == TestContent.Noon) Server.Clock.Source = () => _time.UtcNow;
        World = new World(_time) { Random = new(1) };
        Driver = new(World, Frame) { WaitsForServer = true, CountStalled = () => Server.Faults.Stalled };
        World.Log.Written += (level, text) => { lock (Log) Log.Add($"{level}: {text}"); };
        World.Provide(new StoredSettings(_settings));
        World.Provide(new ServerAddress(Server.Address));
        World.Provide<TransportScreens>(Screens);
        World.Service<StoredSettings>().Set("userLanguageSetting", "English");
        using var entered = World.Enter();
        Analytics.Instance.Add(new FailureRecorder(Failures));
        Analytics.Instance.Setup();
        if (device is not null) AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken(device);
    }

    /// <summary>Starts a game that is signed in, with configuration and profile.</summary>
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

    public ThriftServer.Response<T> Queue<T>(IRequest<T> request) where T : Record, new()
    {
        using var entered = World.Enter();
        return Transport.Send(request);
    }

    /// <summary>Sends a request and waits for the response.</summary>
    public T Send<T>(IRequest<T> request) where T : Record, new()
    {
        var response = Queue(request);
        Until(() => response.Done, $"a response to {request.Path}");
        return response.Payload ?? throw new InvalidOperationException($"{request.Path} has failed");
    }

    /// <summary>Fetches changes from the server.</summary>
    public void Poll() => Send(new PollSocialDataRequest());

    /// <summary>Sets the server's clock, and lets the game adopt it at once. Otherwise it would be the average of three responses.</summary>
    public void SetClock(Func<DateTime> source)
    {
        Server.Clock.Source = source;
        SyncClock();
    }

    /// <summary>Lets the game adopt a change of the server's clock at once.</summary>
    public void SyncClock()
    {
        using (World.Enter()) ServerTimeManager.Instance.ResetSamples();
        Poll();
    }

    /// <summary>Changes the player on the server, and updates the client.</summary>
    public void Change(Action<Player> change)
    {
        Server.Change(state => change(state.Find(Transport.ActiveSession!.GamerId)!));
        Poll();
    }

    /// <summary>Returns a balance of the player on the server.</summary>
    public long AmountOf(string currency) => Server.Query(state => state.Find(Transport.ActiveSession!.GamerId)!.AmountOf(currency));

    /// <summary>Sends a request, and returns the reason if it is refused; otherwise null.</summary>
    public ErrorReason? Refusal<T>(IRequest<T> request) where T : Record, new()
    {
        using var entered = World.Enter();
        var response = Transport.SendWithErrors(request);
        Until(() => response.Done, $"a response to {request.Path}");
        return response.Error?.ErrorReason;
    }

    public void Until(Func<bool> condition, string what)
    {
        using var entered = World.Enter();
        for (var end = DateTime.UtcNow + TestMachine.Patience; !condition(); Thread.Sleep(1))
        {
            if (DateTime.UtcNow > end)
                throw new TimeoutException($"waited in vain for {what}, with the popup \"{Screens.Popup}\"; the log says:\n{string.Join('\n', Log)}");
            Frame(0.001);
        }
    }

    /// <summary>Waits for a condition, and skips the pauses between retries, but not the time in which something is loading.</summary>
    public void UntilAfterRetries(Func<bool> condition, string what) => Until(() =>
    {
        if (condition()) return true;
        if (World.Service<Workers>().Pending == 0
            && Transport.CurrentRequest?.Attempts.TrueForAll(attempt => attempt.State == ThriftServer.InternalAttempt.AttemptState.Failure) == true) Pass(1);
        return false;
    }, what);

    public void UntilPopup(string name) => UntilAfterRetries(() => Screens.Popup == name, $"the popup \"{name}\"");

    /// <summary>Advances the game's time.</summary>
    public void Pass(double seconds)
    {
        using var entered = World.Enter();
        for (; seconds > 0; seconds -= 0.1) Frame(Math.Min(0.1, seconds));
    }

    /// <summary>Lets the machine sleep between two frames.</summary>
    public void Sleep(TimeSpan time) => _time.Advance(time.TotalSeconds);

    /// <summary>Returns the logged errors.</summary>
    public List<string> Errors()
    {
        lock (Log) return Log.FindAll(static line => line.StartsWith($"{LogLevel.Error}", StringComparison.Ordinal));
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

    private sealed class FailureRecorder(List<string> failures) : AnalyticsModule
    {
        public override void NetworkError(string url, string? reason, string? details) => failures.Add(reason!);
    }
}
