using System.Diagnostics;
using System.Globalization;

namespace QV.Server;

/// <summary>The path, headers and origin of a request: what is known before its body is read.</summary>
/// <param name="IsLocal">Whether it comes from this machine, and not through a proxy.</param>
internal sealed record RequestHead(string Path, Func<string, string?> Header, bool IsLocal)
{
    /// <summary>Ids are stored with the responses, so they have a limit.</summary>
    private const int LongestId = 64;

    /// <summary>When the request arrived. It may have waited for others since then.</summary>
    public long Arrival { get; } = Stopwatch.GetTimestamp();

    /// <summary>Cancelled when the client closes the connection, and so no longer waits for the response.</summary>
    public CancellationToken Aborted { get; init; }

    /// <summary>Null if it is missing or too long. Then the response isn't stored.</summary>
    public string? RequestId => Header("RequestID") is { Length: <= LongestId } id ? id : null;

    public string? Token => Header("Authorization") is { } value && value.StartsWith("Bearer ", StringComparison.Ordinal) ? value["Bearer ".Length..] : null;

    public long? KnownRevision =>
        long.TryParse(Header("X-VNT-PROFILE-REVISION"), NumberStyles.Integer, CultureInfo.InvariantCulture, out var revision) ? revision : null;
}
