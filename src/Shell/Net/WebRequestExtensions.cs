using Vantorial.Engine;

namespace QV;

public static class WebRequestExtensions
{
    /// <summary>Servers accept some ten thousand letters for all headers together.</summary>
    private const int LongestHeader = 2000;

    /// <summary>
    /// Returns a setting that is sent as a header. One that doesn't fit, for example since the file was damaged, counts as missing: otherwise each request
    /// would fail.
    /// </summary>
    public static string GetHeader(this StoredSettings settings, string key) =>
        settings.GetText(key) is { Length: <= LongestHeader } value && value.All(static letter => letter is >= ' ' and <= '~') ? value : "";

    public static WebRequest SetRequestHeaders(this WebRequest request, IEnumerable<KeyValuePair<string, string>> headers)
    {
        foreach (var (name, value) in headers) request.With(name, value);
        return request;
    }
}
