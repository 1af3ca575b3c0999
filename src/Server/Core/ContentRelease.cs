using System.Collections.Concurrent;
using QV.Config;

namespace QV.Server;

/// <summary>A published release.</summary>
/// <param name="load">Creates the configuration for players in these test buckets.</param>
internal sealed class ContentRelease(Release release, Func<string[], Data> load)
{
    private readonly ConcurrentDictionary<string, Lazy<Data>> _configs = [];

    public int Version => release.Version;
    public Rules Rules => release.Rules;

    /// <summary>The configuration of players who are in no test bucket.</summary>
    public Data Config => ConfigOf([]);

    /// <param name="testBuckets">Unknown ones are ignored.</param>
    public Data ConfigFor(IReadOnlyCollection<string> testBuckets) =>
        testBuckets.Count == 0 ? Config : ConfigOf([.. testBuckets.Where(Config.TestBuckets.ContainsKey)]);

    /// <summary>Returns the configuration file in that language, or in the default language.</summary>
    public string FileFor(string? language) => language is not null && release.Files.TryGetValue(language, out var file) ? file : release.Files.GetAt(0).Value;

    private Data ConfigOf(string[] testBuckets) => _configs.GetOrAdd(string.Join(',', testBuckets), _ => new(() => load(testBuckets))).Value;
}
