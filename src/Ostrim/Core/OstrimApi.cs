namespace Quorvik.Ostrim;

/// <summary>The protocol between the SDK and the service.</summary>
internal static class OstrimApi
{
    public const string ProtocolVersionV1 = "1.0";
    public const int DefaultTimeoutMilliSeconds = 30_000, DefaultMaxRetries = 3;

    public const string Authorization = "Authorization", ContentType = "Content-Type", Json = "application/json";
    public const string CurrentTime = "X-TALLIX-CURRENT-TIME", ConversionValue = "X-TALLIX-CV", ConversionValueTimestamp = "X-TALLIX-CV-TS";

    public const string Launch = "events/v1/launch", Heartbeat = "events/v1/heartbeat", Revenue = "events/v1/revenue";
    public const string CustomEvent = "events/v1/custom-event", DeepLink = "events/v1/deferred_deeplink", TestBuckets = "gamerbuckets";

    /// <summary>The wait before a request is repeated, in milliseconds.</summary>
    public const int DelayAfterNetworkError = 60_000, DelayAfterServerError = 10_000;

    /// <summary>Whether the same request can never succeed.</summary>
    public static bool IsUnretryableErrorStatusCode(int status) => status is 400 or 401 or 403 or 404 or 412 or 422;

    public static bool IsRetryableStatusCode(int status) => status is 0 or 402 or (>= 405 and <= 599 and not (412 or 422));

    /// <summary>Whether the service refuses the application id or the key.</summary>
    public static bool IsStopStatusCode(int status) => status is 401 or 403;

    public static int DelayAfter(int status) => status == HttpResponse.NetworkErrorCode ? DelayAfterNetworkError : DelayAfterServerError;
}
