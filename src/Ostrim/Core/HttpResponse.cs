namespace Quorvik.Ostrim;

/// <param name="StatusCode">0 if the service couldn't be reached.</param>
/// <param name="TimeLeftToTimeout">In milliseconds. May be negative.</param>
/// <param name="Session">The session in which the request was sent. See <see cref="State.Session"/>.</param>
internal sealed record HttpResponse(int StatusCode, string Body, int TimeLeftToTimeout, IAction OriginalAction, int Session)
{
    public const int NetworkErrorCode = 0, SuccessResponseCode = 200;

    public bool IsSuccess => StatusCode == SuccessResponseCode;

    /// <summary>Returns the body of a successful response. Null if there is none, or if it can't be read.</summary>
    public T? Read<T>(OstrimLog log) where T : class
    {
        if (!IsSuccess) return null;
        try { return new JsonSerializer(JsonSerializer.Wire, log: log).Deserialize<T>(Body); }
        catch (Exception error) when (error is ParserException or InvalidCastException or FormatException)
        {
            log.Warn("The response can't be read: {0}", error.Message);
            return null;
        }
    }
}
