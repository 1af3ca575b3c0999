using System.Collections;
using System.Collections.Concurrent;
using System.Text;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sends events to the collector. A thread writes them to files, so that they survive a crash and a missing server. Every
/// ten seconds a file is finished, and sent until the collector has accepted or refused it. All intervals use the world's
/// clock.
/// </summary>
public sealed class Tallix : Component, IUpdate
{
    /// <summary>In seconds: from one file to the next, without any progress of an upload, and from one attempt to the next.</summary>
    private const double SubmitFrequency = 10, DefaultTimeout = 30, RetryCooldown = 5;

    private const int MaxCacheEventCount = 500, MaxPendingUploads = 3;

    private const string Accepted = "200", Refused = "400", Unprocessed = "Could not process payload";

    /// <summary>HTTP: the body is too large.</summary>
    private const int TooLarge = 413;

    private readonly ConcurrentQueue<TallixEvent> _eventsQ = new();
    private readonly ConcurrentQueue<int> _deleteQ = new();
    private readonly AutoResetEvent _threadWaker = new(false);
    private Thread? _thread;
    private TallixClient _client = null!;
    private TallixUpload? _upload;
    private volatile bool _stopping;
    private double _time, _nextTick;
    private int _seq;

    /// <summary>The key of the main schema: the player. Events without a key are dropped.</summary>
    public string Uid { get; set; } = "";

    /// <summary>Starts the thread and the uploads. Called again, it only updates the device's code.</summary>
    public void Init()
    {
        _client = new(AppInfo.BuildNumber, AuthManager.Instance.DeviceAuthToken.GetSHA1(), AppInfo.Platform.ToLowerInvariant(), AppInfo.PlatformVersion,
            AppInfo.Make, AppInfo.Model);
        if (_thread is not null) return;
        var folder = Path.Combine(World.Service<Device>().DataFolder, "events", ServerAddress.Current.FolderName);
        StartRoutine(UploadRoutine());
        _thread = new Thread(() => WriteFiles(folder)) { IsBackground = true, Name = "events" };
        _thread.Start();
    }

    public void LogEvent(Record thriftEvent, string schemaId, string? primaryKeyId)
    {
        if (string.IsNullOrEmpty(primaryKeyId)) return;
        var time = (ServerTimeManager.Instance.GetUTC() - DateTime.UnixEpoch).TotalSeconds;
        _eventsQ.Enqueue(new(thriftEvent, schemaId, primaryKeyId, _seq, time, ConfigManager.Version,
            AppInfo.IdentifierForAdvertising("opt-out", "not-available", "not-initialized"), _client));
        _seq = _seq == int.MaxValue ? 0 : _seq + 1;
        if (_eventsQ.Count > MaxCacheEventCount && _eventsQ.TryDequeue(out _)) World.Log.Warning("Tallix: queue reached max size. Dropping oldest event");
        _threadWaker.Set();
    }

    /// <summary>Events that belong together are numbered from 0.</summary>
    public void ResetSequenceNumber(int initialValue = 0) => _seq = initialValue;

    void IUpdate.Update()
    {
        var now = World.Clock.RealTime;
        if (now < _nextTick) return;
        _nextTick = now + 1;
        Volatile.Write(ref _time, now);
        _threadWaker.Set();
    }

    /// <summary>Writes all queued events. They are sent at the next start.</summary>
    protected override void OnDestroyed()
    {
        _stopping = true;
        _threadWaker.Set();
        _thread?.Join();
        _threadWaker.Dispose();
    }

    private void WriteFiles(string folder)
    {
        TallixFiles? files = null;
        var (opened, retry) = (0d, 0d);
        try
        {
            for (var stops = false; !stops;)
            {
                _threadWaker.WaitOne();
                stops = _stopping;
                var now = Volatile.Read(ref _time);
                if (now < retry && !stops) continue;
                try
                {
                    files ??= TallixFiles.Open(folder);
                    while (_deleteQ.TryPeek(out var sent))
                    {
                        files.Delete(sent);
                        _deleteQ.TryDequeue(out _);
                    }
                    if (files.Events == 0) opened = now;
                    Write(files);
                    // While the server is away, few large files are better than many small ones.
                    if (files.Events > 0 && now - opened >= SubmitFrequency && files.Waiting < MaxPendingUploads) files.Finish();
                    if (Volatile.Read(ref _upload) is null && _deleteQ.IsEmpty) Volatile.Write(ref _upload, files.ReadFirst());
                }
                catch (Exception error) when (error is IOException or UnauthorizedAccessException)
                {
                    // The disk may have space again later. Until then, the newest events stay in the queue.
                    retry = now + RetryCooldown;
                    World.Log.Warning($"Tallix: events can't be written now: {error.Message}");
                }
            }
        }
        finally { files?.Dispose(); }
    }

    private void Write(TallixFiles files)
    {
        while (_eventsQ.TryPeek(out var next))
        {
            byte[]? text = null;
            try { text = next.Write(); }
            catch (Exception error) when (error is not IOException) { World.Log.Warning($"Tallix: an event can't be written and is dropped: {error.Message}"); }
            if (text is not null) files.Write(text);
            // The main thread may have dropped it meanwhile.
            if (_eventsQ.TryPeek(out var first) && ReferenceEquals(first, next)) _eventsQ.TryDequeue(out _);
        }
    }

    private IEnumerator UploadRoutine()
    {
        while (true)
        {
            while (Volatile.Read(ref _upload) is null || !ServerAddress.Current.IsKnown) yield return null;
            var upload = _upload!;
            using var request = WebRequest.Post(ServerAddress.Current.Collector, upload.Bytes).With("Content-Type", "application/json");
            request.Send();
            var (progress, deadline) = (-1L, 0d);
            while (!request.Done)
            {
                var (moved, now) = (request.BytesSent + request.BytesReceived, World.Clock.RealTime);
                if (moved != progress) (progress, deadline) = (moved, now + DefaultTimeout);
                if (now > deadline) break;
                yield return null;
            }
            if (!IsSettled(request))
            {
                yield return Wait.Real(RetryCooldown);
                continue;
            }
            _deleteQ.Enqueue(upload.Number);
            Volatile.Write(ref _upload, null);
            _threadWaker.Set();
        }
    }

    /// <summary>Whether the collector has accepted or refused the file, so that it isn't sent again.</summary>
    private bool IsSettled(WebRequest request)
    {
        var answer = request is { Done: true, Error: null } ? Encoding.UTF8.GetString(request.ResponseBody) : null;
        if (answer == Accepted) return true;
        if (request is { Done: true, Status: TooLarge } || answer == Refused || answer?.Contains(Unprocessed, StringComparison.Ordinal) == true)
        {
            World.Log.Warning($"Tallix: server returned {answer ?? request.Error}. Dropping events!");
            return true;
        }
        World.Log.Warning($"Tallix: {(request.Done ? request.Error ?? $"Unknown server status {answer}" : "timeout while submitting to server")} (will retry)");
        return false;
    }
}
