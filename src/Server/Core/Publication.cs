using System.Collections.Concurrent;
using QV.Config;

namespace QV.Server;

/// <summary>A release as it is played, from the moment when it is published.</summary>
/// <param name="load">Makes the configuration of players who are in these test buckets.</param>
internal sealed class Publication(Release release, Func<string[], Data> load)
{
    private readonly ConcurrentDictionary<string, Lazy<Data>> _configs = [];

    public int Version => release.Version;
    public Rules Rules => release.Rules;

    /// <summary>The configuration of players who are in no test bucket.</summary>
    public Data Config => ConfigOf([]);

    /// <param name="testBuckets">Those that this release doesn't know change nothing.</param>
    public Data ConfigFor(IReadOnlyCollection<string> testBuckets) =>
        testBuckets.Count == 0 ? Config : ConfigOf([.. testBuckets.Where(Config.TestBuckets.ContainsKey)]);

    /// <summary>The configuration in that language, or in the first one.</summary>
    public string FileFor(string? language) => language is not null && release.Files.TryGetValue(language, out var file) ? file : release.Files.GetAt(0).Value;

    private Data ConfigOf(string[] testBuckets) => _configs.GetOrAdd(string.Join(',', testBuckets), _ => new(() => load(testBuckets))).Value;
}
