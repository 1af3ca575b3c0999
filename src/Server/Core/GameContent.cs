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
    private volatile Publication _now = null!;

    public GameContent(string folder)
    {
        _folder = folder;
        Refresh();
    }

    public int Version => _now.Release.Version;
    public Rules Rules => _now.Release.Rules;
    public Data Config => _now.Config.Value;

    public string FileFor(string? language) =>
        language is not null && _now.Release.Files.TryGetValue(language, out var file) ? file : _now.Release.Files.GetAt(0).Value;

    /// <summary>Files of earlier releases stay: somebody may still be loading them.</summary>
    public string? Find(string file) => _files.GetValueOrDefault(file);

    public void Refresh()
    {
        var path = Path.Combine(_folder, ReleaseFile);
        if (!File.Exists(path))
            throw new FileNotFoundException($"there is no content in {Path.GetFullPath(_folder)}; dotnet run --project src/Content -- build FOLDER puts it there");
        var written = File.GetLastWriteTimeUtc(path);
        lock (_lock)
        {
            if (_now is not null && written == _now.Written) return;
            var release = Read<Release>(path);
            foreach (var file in release.Files.Values) _files[file] = Path.Combine(_folder, file);
            var first = _files[release.Files.GetAt(0).Value];
            _now = new(release, written, new(() => Read<Data>(first)));
        }
    }

    private static T Read<T>(string path) where T : Record, new() => new TTinyProtocol(TZlibTransport.Inflate(File.ReadAllBytes(path))).Read<T>();

    private sealed record Publication(Release Release, DateTime Written, Lazy<Data> Config);
}
