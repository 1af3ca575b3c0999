using System.Collections.Concurrent;
using QV.Config;
using QV.Wire;

namespace QV.Server;

/// <summary>
/// The content that is played: a folder as the content compiler writes it. A newer release in it is published by
/// itself, and running games follow.
/// </summary>
internal sealed class GameContent
{
    private const string ReleaseFile = "release.bin";

    private readonly string _folder;
    private readonly ConcurrentDictionary<string, string> _files = [];
    private readonly Lock _lock = new();
    private readonly Action<string> _log;
    private readonly ServerCircumstances _circumstances;
    private volatile Publication _now = null!;
    private DateTime _written;

    public GameContent(string folder, ServerClock clock, Action<string> log)
    {
        (_folder, _log, _circumstances) = (folder, log, new(clock, log));
        Refresh();
    }

    /// <summary>The release that is played. The next one may come at any moment: who has begun with one stays with it.</summary>
    public Publication Now => _now;

    /// <summary>Files of earlier releases stay: somebody may still be loading them.</summary>
    public string? Find(string file) => _files.GetValueOrDefault(file);

    /// <returns>Whether there is a new release. One that can't be played is none; the former stays.</returns>
    public bool Refresh()
    {
        var path = Path.Combine(_folder, ReleaseFile);
        if (!File.Exists(path))
        {
            // The next release is being built; the last one stays in memory.
            if (_now is not null) return false;
            throw new FileNotFoundException($"there is no content in {Path.GetFullPath(_folder)}; dotnet run --project src/Content -- build FOLDER puts it there");
        }
        var written = File.GetLastWriteTimeUtc(path);
        lock (_lock)
        {
            if (written == _written) return false;
            _written = written;
            try
            {
                var release = Read<Release>(path);
                var first = Path.Combine(_folder, release.Files.GetAt(0).Value);
                var next = new Publication(release, buckets => Load(first, buckets));
                // The first one can wait until somebody plays: then the server starts sooner.
                if (_now is not null) _ = next.Config;
                foreach (var file in release.Files.Values.Concat(release.Bundles ?? [])) _files[file] = Path.Combine(_folder, file);
                _now = next;
                return true;
            }
            catch (Exception error) when (_now is not null)
            {
                _log($"{path}: {error.Message}");
                return false;
            }
        }
    }

    /// <summary>Returns a text of the server in that language. It reads the whole configuration, and is meant for rare messages.</summary>
    public string Translate(string? language, LocalizedString text)
    {
        try { return Read<Data>(_files[_now.FileFor(language)]).LocalizationData?.Strings.GetValueOrDefault(text.Key!)?.Value ?? text.Value!; }
        catch (IOException) { return text.Value!; }
    }

    /// <summary>Test buckets that can't be linked are left out, as the game does it.</summary>
    private Data Load(string file, string[] testBuckets)
    {
        try { return Link(Read<Data>(file), testBuckets); }
        catch (Exception error) when (testBuckets.Length > 0)
        {
            _log($"the test buckets {string.Join(", ", testBuckets)} are left out: {error.Message}");
            return Link(Read<Data>(file), []);
        }
    }

    private Data Link(Data config, string[] testBuckets)
    {
        new TestBucketOverrides().Apply(config, testBuckets);
        config.Circumstances = _circumstances;
        config.Setup();
        return config;
    }

    private static T Read<T>(string path) where T : Record, new() => new TTinyProtocol(TZlibTransport.Inflate(File.ReadAllBytes(path))).Read<T>();
}
