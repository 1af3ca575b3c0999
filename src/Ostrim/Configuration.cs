namespace Quorvik.Ostrim;

/// <param name="ApiKey">Identifies the game to the service. Secret.</param>
public sealed record Configuration(string ApplicationId, string ApiKey, OstrimEnvironment Environment)
{
    public string AppVersion { get; init; } = "";
    public string? BuildNumber { get; init; }
    public string? PackageName { get; init; }

    /// <summary>The device id to report. By default, the SDK makes a random one.</summary>
    public string? CustomDeviceId { get; init; }

    public string HostObjectName { get; init; } = "OstrimSDK";

    public bool DisableHeartbeat { get; init; }

    /// <summary>
    /// Gets the link that has led to this installation, or null if there is none. Called once, after the first launch. If it isn't set, the SDK doesn't ask.
    /// </summary>
    public Action<string?>? DeferredDeepLinkCallback { get; init; }

    /// <summary>In milliseconds.</summary>
    public int DeferredDeepLinkTimeout { get; init; } = 4000;

    public LogLevel LogLevel { get; init; } = LogLevel.Debug;

    /// <summary>Where the log is written. By default, to the log of the world.</summary>
    public IOstrimLogAppender? OstrimLogAppender { get; init; }

    /// <summary>The number of lines that are kept for <see cref="IOstrimSdk.ExportLogs"/>.</summary>
    public int MaxLogsInBuffer { get; init; }

    /// <summary>Gets the player's test buckets whenever they change. If it isn't set, the SDK doesn't ask.</summary>
    public Action<string[]>? TestBucketsCallback { get; init; }
}
