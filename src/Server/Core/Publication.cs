using QV.Config;

namespace QV.Server;

/// <summary>A release as it is played, from the moment when it is published.</summary>
internal sealed class Publication(Release release, Lazy<Data> config)
{
    public int Version => release.Version;
    public Rules Rules => release.Rules;
    public Data Config => config.Value;

    /// <summary>The configuration in that language, or in the first one.</summary>
    public string FileFor(string? language) => language is not null && release.Files.TryGetValue(language, out var file) ? file : release.Files.GetAt(0).Value;
}
