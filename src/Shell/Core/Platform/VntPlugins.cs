using Vantorial.Engine;

namespace QV;

/// <summary>Opens external links, with fallback addresses, and posts notifications.</summary>
public static class VntPlugins
{
    /// <summary>Only allows web addresses, since others might start a program.</summary>
    public static bool CanOpenUrlImpl(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    public static void SendLocalNotification(string message) => World.Current.Service<Device>().Notify("Vantorial", message);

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

    /// <summary>The query may contain private data.</summary>
    private static string? WithoutQuery(string? url) => url?.Split('?')[0];
}
