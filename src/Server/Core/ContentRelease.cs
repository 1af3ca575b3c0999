using System.Collections.Concurrent;
using System.Collections.Frozen;
using System.Globalization;
using System.Security.Cryptography;
using QV.Config;

namespace QV.Server;

/// <summary>A published release.</summary>
/// <param name="load">Creates the configuration for players in these test buckets.</param>
/// <param name="read">Reads a configuration file.</param>
internal sealed class ContentRelease(Release release, ServerClock clock, Func<string[], Data> load, Func<string, Data> read)
{
    private readonly ConcurrentDictionary<string, Lazy<Data>> _configs = [];

    /// <summary>The texts by configuration file, since reading a whole file for each text would be slow. Failed attempts have their time instead.</summary>
    private readonly ConcurrentDictionary<string, (OrderedMap<string, LocalizedString>? Texts, DateTime Failed)> _texts = [];

    /// <summary>The texts with wrong placeholders that are in the log already.</summary>
    public ConcurrentDictionary<string, bool> BrokenTexts { get; } = [];

    public int Version => release.Version;

    /// <summary>
    /// Identifies the content. The version doesn't: it counts the releases that were built in one folder, and begins again in another. Never 0.
    /// </summary>
    public int Digest { get; } = BitConverter.ToInt32(SHA256.HashData(Stored.Write(release))) | 1;

    public Rules Rules => release.Rules;

    /// <summary>The place of each bot in the rules, by id.</summary>
    public FrozenDictionary<string, int> Bots { get; } = release.Rules.Bots.Index()
        .ToFrozenDictionary(static bot => bot.Item.BasicInfo!.GamerId, static bot => bot.Index);

    /// <summary>The places of the bots in the rules, from the lowest rank.</summary>
    public int[] BotsByRank { get; } = [.. Enumerable.Range(0, release.Rules.Bots.Count).OrderBy(bot => release.Rules.Bots[bot].Stats!.Level)];

    public BotShifts BotShifts { get; } = new(release.Rules);

    /// <summary>The configuration of players who are in no test bucket.</summary>
    public Data Config => ConfigOf([]);

    /// <param name="testBuckets">Those that are unknown or change nothing are ignored, since each configuration takes much memory.</param>
    public Data ConfigFor(IReadOnlyCollection<string> testBuckets) => testBuckets.Count == 0 ? Config
        : ConfigOf([.. testBuckets.Where(id => Config.TestBuckets.TryGetValue(id, out var bucket) && TestBucketOverrides.Has(bucket))]);

    /// <summary>Returns the configuration file in that language, or in the default language.</summary>
    public string FileFor(string? language) => language is not null && release.Files.TryGetValue(language, out var file) ? file : release.Files.GetAt(0).Value;

    public bool Speaks(string language) => release.Files.ContainsKey(language);

    /// <summary>Returns how that language writes numbers.</summary>
    public CultureInfo CultureOf(string? language) =>
        LanguageCultures.Find(language is not null && Speaks(language) ? language : release.Files.GetAt(0).Key) ?? CultureInfo.InvariantCulture;

    /// <summary>Returns a text in that language, or in the default language.</summary>
    public string Translate(string? language, LocalizedString text)
    {
        if (text.Key is null) return text.Value ?? "";
        return TextsOf(FileFor(language))?.GetValueOrDefault(text.Key)?.Value ?? text.Value ?? "";
    }

    /// <summary>Reads all texts in that language, or in the default language.</summary>
    public LocalizationData? ReadLocalization(string language) => read(FileFor(language)).LocalizationData;

    private OrderedMap<string, LocalizedString>? TextsOf(string file)
    {
        if (_texts.TryGetValue(file, out var known) && (known.Texts is not null || GameContent.IsRecent(known.Failed, clock))) return known.Texts;
        try { known = (read(file).LocalizationData?.Strings ?? [], default); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { known = (null, clock.Source()); }
        _texts[file] = known;
        return known.Texts;
    }

    private Data ConfigOf(string[] testBuckets)
    {
        var key = string.Join(',', testBuckets);
        var config = _configs.GetOrAdd(key, _ => new(() => load(testBuckets)));
        try { return config.Value; }
        catch
        {
            // The file may be readable for the next request.
            _configs.TryRemove(new(key, config));
            throw;
        }
    }
}
