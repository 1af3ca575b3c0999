using System.Collections.Concurrent;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>
/// Runs the SDK. A thread passes each action to all reducers, in the order of the list. The <see cref="EffectManager"/> runs the commands that they return
/// on the main thread, and reports the results as further actions.
/// </summary>
internal sealed class Core : IDisposable
{
    private readonly ConcurrentQueue<IAction> _actions = new();
    private readonly AutoResetEvent _wake = new(false);
    private readonly State _state;
    private readonly IReducer[] _reducers;
    private readonly EffectManager _effects;
    private readonly IDisposable _directoryLock;
    private readonly Thread _worker;
    private volatile bool _isDestroyed;

    public OstrimLog Log { get; }

    public Core(Configuration configuration)
    {
        var world = World.Current;
        world.Log.Info($"OstrimSDK : Initializing. {OstrimSDK.Version} LogLevel={configuration.LogLevel}");
        var appender = configuration.OstrimLogAppender ?? new OstrimLogConsoleAppender(world.Log);
        Log = new(configuration.LogLevel,
            configuration.MaxLogsInBuffer > 0 ? [new OstrimLogBufferAppender(configuration.MaxLogsInBuffer), appender] : [appender]);
        (var folder, _directoryLock) = configuration.Environment.OpenApplicationDirectory(world.Service<Device>().DataFolder, configuration.ApplicationId);
        var prefs = new StoredPrefs(world.Service<StoredSettings>());
        _state = new(configuration, world.Clock) { Seq = prefs.CustomEventSequence };
        if (prefs.IsFirstLaunch) prefs.ConversionValue = new("0", $"{_state.CurrentServerTime}");
        _state.ConversionValue = prefs.ConversionValue;
        _state.AttributionModel = new()
        {
            DeviceId = configuration.CustomDeviceId ?? prefs.StableUniqueDeviceId,
            ApplicationId = configuration.ApplicationId,
            AppVersion = configuration.AppVersion,
            BuildNumber = configuration.BuildNumber,
            PackageName = configuration.PackageName,
            SdkVersion = OstrimSDK.Version,
        };
        _reducers =
        [
            new StartStopReducer(Log),
            new ServerTimeReducer(),
            new LaunchReducer(Log),
            new HeartbeatReducer(Log),
            new AttributionReducer(),
            new CustomEventReducer(folder, prefs, Log),
            new PurchaseReducer(folder, Log),
            new DeferredDeepLinkReducer(Log),
            new ConversionValueReducer(prefs),
            new TestBucketsReducer(Log),
            new CrashDetectorReducer(folder, Log),
        ];
        _effects = new SceneObject(configuration.HostObjectName).Add(new EffectManager(this, configuration));
        _worker = new Thread(Work) { IsBackground = true, Name = "ostrim" };
        _worker.Start();
        Dispatch(new InitializeAction());
        new AttributionModelRetriever(new SDKNative(world.Service<NativeLayer>(), Log), Log, model => Dispatch(new UpdateAttributionModelAction(model)))
            .UpdateAttributionModel(prefs.IsFirstLaunch);
        Log.Info("Initialization finished. {0}", OstrimSDK.Version);
    }

    /// <summary>Queues an action. Thread-safe.</summary>
    public void Dispatch(IAction action)
    {
        Log.Debug("Dispatch: {0}", action);
        lock (_actions)
        {
            if (_isDestroyed) return;
            _actions.Enqueue(action);
            _wake.Set();
        }
    }

    public OstrimSdkStatus GetStatus() => new(_state.LastRunCrashed, _state.Connected, _state.IsRunning, _state.UnsentDroppedCustomEvents,
        _state.DroppedCustomEvents, _state.CustomEventsInBuffer);

    /// <summary>Stores what is queued, and ends the thread.</summary>
    public void Dispose()
    {
        lock (_actions)
        {
            if (_isDestroyed) return;
            _isDestroyed = true;
            _wake.Set();
        }
        _worker.Join();
        _wake.Dispose();
        _directoryLock.Dispose();
        _effects.Object.Destroy();
    }

    private void Work()
    {
        for (var isLast = false; !isLast;)
        {
            _wake.WaitOne();
            isLast = _isDestroyed;
            while (_actions.TryDequeue(out var action)) Handle(action);
        }
    }

    private void Handle(IAction action)
    {
        Log.Trace("Executing action: {0}", action);
        Log.ErrorLevelLoggingDisabled = ErrorClient.IsErrorClientEvent(action);
        try
        {
            var commands = _reducers.SelectMany(reducer => reducer.Reduce(_state, action)).ToList();
            // The answer to an earlier session must not start its loops again, beside those of this one.
            if (action is ResponseAction { Response.Session: var session } && session != _state.Session)
                commands.RemoveAll(static command => command is DelayCommand);
            _effects.Run(commands, _state.Session);
        }
        catch (Exception error) { Log.Error("Error executing action: {0}, error: {1}", action, $"{error}"); }
        finally { Log.ErrorLevelLoggingDisabled = false; }
    }
}
