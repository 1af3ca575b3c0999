using Vantorial.Engine;

namespace QV;

/// <summary>Links out of the game, with others in reserve.</summary>
public static class VntPlugins
{
    /// <summary>Web addresses alone: anything else might start a program.</summary>
    public static bool CanOpenUrlImpl(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    public static void OpenFirstOpenableUrl(IEnumerable<string?> urls)
    {
        if (urls.FirstOrDefault(CanOpenUrlImpl) is not { } url) return;
        World.Current.Log.Info($"OpenUrl {WithoutQuery(url)}");
        URLHelper.OpenURL(url);
    }

    public static void OpenUrlWithFallbacks(string? url, IReadOnlyList<string> fallbacks)
    {
        World.Current.Log.Info($"OpenUrlWithFallbacks: {WithoutQuery(url)}, fallbacks: {string.Join(", ", fallbacks)}");
        OpenFirstOpenableUrl([url, .. fallbacks]);
    }

    /// <summary>It may hold what only the site should know.</summary>
    private static string? WithoutQuery(string? url) => url?.Split('?')[0];
}
