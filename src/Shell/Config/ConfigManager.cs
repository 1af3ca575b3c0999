using System.Collections;
using QV.Config;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Loads the configuration that the server names, parses and links it in the background, and publishes it in one step
/// as <see cref="Data"/>. The old one stays in use until the new one is ready.
/// </summary>
public sealed class ConfigManager : Singleton<ConfigManager>
{
    /// <summary>Seconds without received data before a download is aborted.</summary>
    private const double StallLimit = 6;
    private const string TimeoutError = "TimeoutError";

    private readonly Queue<Action> _calls = new();
    private Loaded? _now;
    private string? _initError;
    private int _rev, _publishedRev, _announcedRev;

    /// <summary>Null until the first sign-in has completed: whatever can run earlier has to ask.</summary>
    public static Data Data => Instance._now?.Data!;

    public static string? Path => Instance._now?.Path;
    public static int Version => Instance._now?.Version ?? -1;

    /// <summary>Increases whenever records may have changed. Compare it to invalidate cached values.</summary>
    public static int Rev => Instance._rev;

    /// <summary>Whether ids are shown beside names, for developers.</summary>
    public bool IdsAreOn { get; set; }

    /// <summary>Raised when a new configuration is in use, before the current screen is notified.</summary>
    public event Action? Changed;

    protected override void OnCreated() => LocalizationManager.Instantiate();

    /// <summary>
    /// Retries until the configuration is loaded. Runs on the caller's routine and ends with it. Call
    /// <see cref="AnnounceChange"/> afterwards.
    /// </summary>
    public IEnumerator Init(string path, int version, IReadOnlyCollection<string> testBucketIds)
    {
        for (int attemptCount = 0, retryCount = ThriftServer.RequestAttempts, retryDelay = 1; ;)
        {
            yield return InitTry(path, version, testBucketIds);
            if (_initError is null) yield break;
            World.Log.Error($"Error ({attemptCount}) parsing config: {_initError}");
            if (!_initError.Contains($"'{TimeoutError}'")) retryDelay *= 2;
            attemptCount++;
            if (--retryCount > 0)
            {
                yield return Wait.Real(retryDelay);
                continue;
            }
            var ticket = NetworkStatusManager.Instance.RequestRetryTicket(attemptCount);
            while (!ticket.CanRetry) yield return null;
            (retryCount, retryDelay) = (ThriftServer.RequestAttempts, 1);
        }
    }

    /// <summary>Makes one attempt to load the configuration.</summary>
    public IEnumerator InitTry(string path, int version, IReadOnlyCollection<string> testBucketIds)
    {
        World.Log.Info($"ConfigManager loading from {path}");
        _initError = null;
        using var www = WebRequest.Get(new Uri(path)).Send();
        string? error = null;
        var (received, deadline) = (-1L, double.MaxValue);
        while (!www.Done && error is null)
        {
            if (www.BytesReceived != received) (received, deadline) = (www.BytesReceived, Clock.RealTime + StallLimit);
            else if (Clock.RealTime > deadline) error = TimeoutError;
            if (error is null) yield return null;
        }
        error ??= www.Error;
        if (error is not null)
        {
            _initError = $"Error downloading config '{error}' from '{path}'";
            yield break;
        }

        var parsing = World.Service<Workers>().Run(() => Loaded.From(www.ResponseBody, path, version, testBucketIds));
        if (!parsing.Done) yield return parsing;
        FlushCalls();
        if (parsing.Error is { } failure)
        {
            _initError = failure is TProtocolException
                ? $"Error parsing config on '{PlaceOf(failure)}' from '{path}': {failure.Message}"
                : $"Exception loading config from '{path}': {failure}";
            yield break;
        }
        Publish(parsing.Result);
        World.Log.Info($"ConfigManager loaded successfully from {path}");
    }

    /// <summary>Parses a configuration file as it was downloaded.</summary>
    public static Data StaticParseConfigData(byte[] bytes)
    {
        var data = new Data();
        data.Read(new TTinyProtocol(TZlibTransport.Inflate(bytes)));
        return data;
    }

    /// <summary>
    /// Publishes a configuration that was built in memory, for scenes that run without a server. It is not validated.
    /// </summary>
    public void Use(Data data)
    {
        Publish(new(data, path: ""));
        AnnounceChange();
    }

    /// <summary>
    /// Notifies tutorials, features, polls and the current screen of a new configuration, in the order in which they depend on
    /// each other. Call it after the profile is linked with that configuration, since screens read both.
    /// </summary>
    public void AnnounceChange()
    {
        if (_announcedRev == _publishedRev) return;
        _announcedRev = _publishedRev;
        TutorialManager.Instance.ConfigChanged();
        Changed?.Invoke();
        PollingManager.Instance.ConfigChanged();
        TransportScreens.Current.ConfigChanged();
    }

    /// <summary>Updates the published configuration after the player has joined or left A/B tests.</summary>
    public void UpdateTestBuckets(IReadOnlyCollection<string> testBucketIds)
    {
        if (_now is null || _now.HasBuckets(testBucketIds)) return;
        _now.Setup(testBucketIds);
        IdsAreOn = false;
        _rev++;
    }

    /// <summary>Queues work that has to run on the main thread after parsing.</summary>
    public void CallAfterParse(Action doit)
    {
        lock (_calls) _calls.Enqueue(doit);
    }

    public void FlushCalls()
    {
        lock (_calls)
            while (_calls.TryDequeue(out var call)) call();
    }

    private void Publish(Loaded loaded)
    {
        if (_now is { } previous) loaded.Data.SharedExpressionContext.Continue(previous.Data.SharedExpressionContext);
        _now = loaded;
        loaded.Data.Context = new GameDataContext();
        // With a seeded world, battles are repeatable too.
        loaded.Data.SharedExpressionContext.Random = new(World.Random.Next());
        World.Routines.State = new FormulaStacks(loaded.Data.SharedExpressionContext);
        IdsAreOn = false;
        _publishedRev = ++_rev;
        // The order matters: later steps rely on earlier ones.
        LocalizationManager.Instance.Data = loaded.Data.LocalizationData;
        StorageManager.Instance.CleanCacheIfNeeded();
        BundleManager.Instance.ConfigChanged(loaded.Data);
        BundlePreemptiveDownloader.Instance.ConfigChanged();
    }

    /// <summary>Returns the source file in which the error occurred.</summary>
    private static string PlaceOf(Exception error)
    {
        var line = error.StackTrace?.Split('\n')[0] ?? "";
        return line[(line.LastIndexOf('/') + 1)..].Trim();
    }

    /// <summary>The configuration with everything derived from it, so that it can be replaced in one step.</summary>
    private sealed class Loaded(Data data, string path)
    {
        private readonly TestBucketOverrides _overrides = new();

        public Data Data => data;
        public string Path => path;
        public int Version => data.Version;
        public IReadOnlyCollection<string> TestBucketIds { get; private set; } = [];

        public static Loaded From(byte[] bytes, string path, int version, IReadOnlyCollection<string> testBucketIds)
        {
            var loaded = new Loaded(StaticParseConfigData(bytes), path);
            BundleManager.CheckAddresses(loaded.Data, path);
            BundleManager.CheckDependencies(loaded.Data);
            loaded.Data.Version = version;
            loaded.Setup(testBucketIds);
            return loaded;
        }

        /// <summary>If the values of the buckets can't be linked, none of them are used. The server does the same.</summary>
        public void Setup(IReadOnlyCollection<string> testBucketIds)
        {
            TestBucketIds = testBucketIds;
            try { Link(testBucketIds); }
            catch (Exception error) when (testBucketIds.Count > 0)
            {
                Link([]);
                Vantorial.Engine.World.Current.Log.Error($"test buckets {string.Join(", ", testBucketIds)} are left out: {error}");
            }
        }

        /// <summary>The order of the ids is irrelevant.</summary>
        public bool HasBuckets(IReadOnlyCollection<string> ids) => ids.Count == TestBucketIds.Count && ids.All(TestBucketIds.Contains);

        private void Link(IReadOnlyCollection<string> testBucketIds)
        {
            _overrides.Apply(data, testBucketIds);
            data.Setup();
        }
    }
}
