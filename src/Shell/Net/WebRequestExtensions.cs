using Vantorial.Engine;

namespace QV;

public static class WebRequestExtensions
{
    public static WebRequest SetRequestHeaders(this WebRequest request, IEnumerable<KeyValuePair<string, string>> headers)
    {
        foreach (var (name, value) in headers) request.With(name, value);
        return request;
    }
}
