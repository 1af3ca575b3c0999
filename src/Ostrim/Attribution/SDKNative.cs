namespace Quorvik.Ostrim;

/// <summary>Sends requests to the platform, and passes the answers to the callers.</summary>
internal sealed class SDKNative(NativeLayer native, OstrimLog log)
{
    private readonly Dictionary<string, Action<string?, Dictionary<string, object?>?>> _mappings = [];
    private readonly JsonSerializer _serializer = new(JsonSerializer.Wire, log: log);

    private sealed record NativeMessage
    {
        public string? Method { get; init; }
        public string? Error { get; init; }
        public Dictionary<string, object?>? Payload { get; init; }
    }

    /// <param name="callback">Takes the error and the values of the answer.</param>
    public void Request(string method, Action<string?, Dictionary<string, object?>?> callback)
    {
        _mappings.Add(method, callback);
        native.Request(method, OnNativeMessageReceived);
    }

    private void OnNativeMessageReceived(string json)
    {
        log.Debug("OnNativeMessageReceived: {0}", json);
        try
        {
            var message = _serializer.Deserialize<NativeMessage>(json);
            if (message?.Method is { } method && _mappings.TryGetValue(method, out var callback)) callback(message.Error, message.Payload);
            else log.Error("OnNativeMessageReceived: there is no mapping for method: {0}", message?.Method);
        }
        catch (Exception error) when (error is ParserException or InvalidCastException or FormatException)
        {
            log.Error("OnNativeMessageReceived: {0}", error.Message);
        }
    }
}
