using System.Collections.Concurrent;
using QV.Config;
using QV.Wire;

namespace QV.Server;

/// <summary>
/// The published content, read from a folder that the content compiler writes. A newer release in it is published
/// automatically, and running clients update.
/// </summary>
internal sealed class GameContent
{
    private const string ReleaseFile = "release.bin";

    private static readonly TimeSpan RetryInterval = TimeSpan.FromMinutes(1);

    private readonly string _folder;
    private readonly ConcurrentDictionary<string, string> _files = [];
    private readonly Lock _lock = new();
    private readonly Action<string> _log;
    private readonly ServerClock _clock;
    private readonly ServerDataContext _context;
    private volatile ContentRelease _current = null!;

    /// <summary>When the current release was written.</summary>
    private DateTime _written;

    /// <summary>The last release that couldn't be read, and when it was tried.</summary>
    private (DateTime Written, string Problem, DateTime Time) _failure;

    public GameContent(string folder, ServerClock clock, Action<string> log)
    {
        (_folder, _log, _clock, _context) = (folder, log, clock, new(clock, log));
        Refresh();
    }

    /// <summary>The current release. It can change at any time, so a request keeps the one with which it began.</summary>
    public ContentRelease Current => _current;

    /// <summary>Whether to wait before the next attempt to read a file. Its drive may be back, but a release can also stay invalid.</summary>
    public static bool IsRecent(DateTime failure, ServerClock clock) => (clock.Source() - failure).Duration() < RetryInterval;

    /// <summary>The files by name. Those of earlier releases are kept, since clients may still be downloading them.</summary>
    public string? Find(string file) => _files.GetValueOrDefault(file);

    /// <param name="adopt">What has to be done for a new release. If it fails, the release is read again later.</param>
    /// <returns>Whether there is a new release. If the new one is invalid, the former one stays.</returns>
    public bool Refresh(Action? adopt = null)
    {
        var path = Path.Combine(_folder, ReleaseFile);
        if (!File.Exists(path))
        {
            // The next release is still being written; keep the current one.
            if (_current is not null) return false;
            throw new FileNotFoundException($"there is no content in {Path.GetFullPath(_folder)}; the folder \"release\" beside the program has it");
        }
        var written = File.GetLastWriteTimeUtc(path);
        lock (_lock)
        {
            if (written == _written || (written == _failure.Written && IsRecent(_failure.Time, _clock))) return false;
            try
            {
                var release = Read<Release>(path);
                var first = Path.Combine(_folder, release.Files.GetAt(0).Value);
                var next = new ContentRelease(release, _clock, buckets => Load(first, buckets), file => Read<Data>(Path.Combine(_folder, file)));
                // The server starts while its first release is linked. The first request that needs it waits.
                var linking = Task.Run(() => next.Config);
                if (_current is not null) linking.GetAwaiter().GetResult();
                foreach (var file in release.Files.Values.Concat(release.Bundles ?? [])) _files[file] = Path.Combine(_folder, file);
                _current = next;
                adopt?.Invoke();
                _written = written;
                return true;
            }
            catch (Exception error) when (_current is not null)
            {
                if ((written, error.Message) != (_failure.Written, _failure.Problem)) _log($"{path}: {error.Message}");
                _failure = (written, error.Message, _clock.Source());
                return false;
            }
        }
    }

    /// <summary>Leaves out test buckets that can't be linked, like the client. While the file can't be read, the next request tries again.</summary>
    private Data Load(string file, string[] testBuckets)
    {
        try { return Link(Read<Data>(file), testBuckets); }
        catch (Exception error) when (testBuckets.Length > 0 && error is TProtocolException or not (IOException or UnauthorizedAccessException))
        {
            _log($"the test buckets {string.Join(", ", testBuckets)} are left out: {error.Message}");
            return Link(Read<Data>(file), []);
        }
    }

    private Data Link(Data config, string[] testBuckets)
    {
        new TestBucketOverrides().Apply(config, testBuckets);
        config.Context = _context;
        config.Setup();
        return config;
    }

    private static T Read<T>(string path) where T : Record, new() => new TTinyProtocol(TZlibTransport.Inflate(File.ReadAllBytes(path))).Read<T>();
}
