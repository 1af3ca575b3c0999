using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Writes the log to disk and exports it on request. Logging only adds to a queue and never waits for the disk. The
/// queue is flushed when the game ends.
/// </summary>
public sealed class FileLogger : Singleton<FileLogger>
{
    private const int MaxFileSize = 5 << 20;
    private const int WaitMilliseconds = 1000;
    private const string Hidden = "***";

    private static readonly LocalizedString NoFolderTitle = LocalizedString.CreateString("No folder has opened");
    private static readonly LocalizedString NoFolderBody = LocalizedString.CreateString("The log is here:\n{0}");

    private static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private readonly Lock _queueLock = new(), _writeLock = new();
    private readonly ManualResetEvent _stopLoggingThread = new(false);
    private List<string> _queue = [];
    private LogRing _file = null!;
    private StoredSettings _settings = null!;
    private DeviceAuthToken _token = null!;
    private Thread? _loggingThread;
    private volatile Mode _mode;
    private volatile string? _gamerId;

    private enum Mode
    {
        ProcessQueue,
        CopyLogs,
        SendLogs,
    }

    /// <summary>The path of the exported copy.</summary>
    public string CopyFilename { get; private set; } = "";

    /// <summary>Keeps the player's id out of the log.</summary>
    public void HideGamerId(string gamerId) => _gamerId = gamerId;

    /// <summary>Thread-safe.</summary>
    public void EnqueueLog(string text)
    {
        lock (_queueLock) _queue.Add(text);
    }

    /// <summary>Blocks until all queued texts are written, for use before a crash. Thread-safe.</summary>
    public void ForceWriteQueueToStream()
    {
        lock (_writeLock)
        {
            List<string> texts;
            lock (_queueLock) (texts, _queue) = (_queue, []);
            try { _file.Append(WithoutSecrets(texts)); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                lock (_queueLock) _queue.InsertRange(0, texts);
                World.Log.Warning($"The log can't be written now: {error.Message}");
            }
        }
    }

    public void StartLoggingThread()
    {
        if (_loggingThread is not null) return;
        _loggingThread = new Thread(ProcessQueue) { IsBackground = true, Name = "log" };
        _loggingThread.Start();
    }

    /// <summary>Exports the log and shows the file to the player. No-op while an export is in progress.</summary>
    public void SendLogFile()
    {
        if (_mode == Mode.ProcessQueue) StartRoutine(Send());
    }

    protected override void OnCreated()
    {
        var device = World.Service<Device>();
        (_settings, _token) = (ServerAddress.Current.Settings, AuthManager.Instance.DeviceAuthToken);
        _file = new LogRing(Path.Combine(device.DataFolder, "diagnostics.log"), MaxFileSize);
        World.Log.Filter = WithoutSecrets;
        CopyFilename = Path.Combine(device.CacheFolder, "logs", "vnt.log");
    }

    protected override void OnDestroyed()
    {
        _stopLoggingThread.Set();
        _loggingThread?.Join();
        ForceWriteQueueToStream();
    }

    private void ProcessQueue()
    {
        while (!_stopLoggingThread.WaitOne(WaitMilliseconds))
            if (_mode != Mode.CopyLogs) ForceWriteQueueToStream();
    }

    private IEnumerator Send()
    {
        _mode = Mode.CopyLogs;
        using var blocked = BlockableEventSystem.Instance.PopupInputBlocker();
        var spinner = TransportScreens.Current.RequestSpinner(0, "");
        try
        {
            var copy = World.Service<Workers>().Run(CopyLogFile);
            yield return copy;
            _mode = Mode.SendLogs;
            if (copy.Error is { } error)
            {
                // The disk may be full. The log itself has the same lines.
                World.Log.Error($"The log can't be copied: {error.Message}");
                TellPlace(_file.Path);
            }
            else if (!World.Service<Device>().ShowFile(CopyFilename))
            {
                World.Log.Info($"The log is in {CopyFilename}");
                TellPlace(CopyFilename);
            }
        }
        finally
        {
            TransportScreens.Current.SpinnerDone(spinner);
            _mode = Mode.ProcessQueue;
        }
    }

    private static void TellPlace(string file) =>
        ErrorPopup.ShowAlertOne(NoFolderTitle, NoFolderBody.Format(RichText.Escape(file)), ErrorPopup.ERROR_POPUP_OK);

    private void CopyLogFile()
    {
        ForceWriteQueueToStream();
        Directory.CreateDirectory(Path.GetDirectoryName(CopyFilename)!);
        _file.CopyTo(CopyFilename);
    }

    /// <summary>
    /// Removes the secrets of the session, the player's id and the home folder, which contains the user's name. Players send the
    /// log to others, and errors are reported to the server. Thread-safe.
    /// </summary>
    public string WithoutSecrets(string text)
    {
        foreach (var secret in Secrets()) text = text.Replace(secret, Hidden);
        return text;
    }

    private List<string> WithoutSecrets(List<string> texts)
    {
        foreach (var secret in Secrets()) texts = texts.ConvertAll(text => text.Replace(secret, Hidden));
        return texts;
    }

    private IEnumerable<string> Secrets() =>
        new[] { _token.StoredToken, _settings.GetText(ThriftServer.SESSION_TOKEN_KEY), _gamerId, Home }.OfType<string>()
            .Where(static secret => secret.Length > 1);
}
