using QV.Wire;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>The format of a request's body. The response declares its own format.</summary>
    public enum Protocol { Tiny, Compact, JSON }

    /// <summary>Despite its name, only <see cref="None"/> writes to the log: it is the developers' switch.</summary>
    public enum TraceLevel { Default, None, Debug, Verbose }

    /// <summary>
    /// A payload with its sending options: <c>Request.For(payload) with { CustomAttempts = 1 }</c>. The payload must
    /// not change after the request is queued.
    /// </summary>
    public abstract record Request(Record Payload)
    {
        public static Request<T> For<T>(IRequest<T> payload) where T : Record, new() => new(payload);

        /// <summary>The path below the server's /api/, such as "mission/start".</summary>
        public string Url => ((IRequest)Payload).Path;

        public Protocol Protocol { get; init; } = Protocol.Tiny;
        public TraceLevel Trace { get; init; } = TraceLevel.Default;

        /// <summary>Whether it opens a session. The response is an AuthResponse then.</summary>
        public bool Authing { get; init; }

        /// <summary>
        /// Whether to send the last session's token without the versions of the profile and the configuration.
        /// </summary>
        public bool SkipBearerVersionHeaders { get; init; }

        /// <summary>
        /// Whether to show no spinner and, for most failures, no error. The response then completes without a
        /// payload.
        /// </summary>
        public bool MuteError { get; init; }

        /// <summary>The number of attempts in a batch, if it differs from the default.</summary>
        public int? CustomAttempts { get; init; }

        /// <summary>The seconds without data after which the next attempt starts, if they differ from the default.</summary>
        public float? CustomTimeout { get; init; }
    }

    /// <summary>A request with the type of its response.</summary>
    public sealed record Request<T>(IRequest<T> Message) : Request((Record)Message) where T : Record, new();

    /// <summary>A queued request, until its response is complete.</summary>
    public sealed class InternalRequest
    {
        public required Request Request { get; init; }

        /// <summary>Stays the same for all retries, so that the server doesn't process the request twice.</summary>
        public string RequestId { get; } = Guid.NewGuid().ToString();

        public required BaseResponse Response { get; init; }

        /// <summary>Creates the empty record into which the response is read.</summary>
        public required Func<Record> PayloadConstructor { get; init; }

        /// <summary>Whether request-specific errors are returned to the caller.</summary>
        public bool WithErrors { get; init; }
        public int AttemptsPerBatch { get; init; }

        /// <summary>Whether headers and body are built. If false, the next batch builds them again.</summary>
        public bool Prepared { get; set; }
        public int AttemptNumber { get; set; }
        public List<InternalAttempt> Attempts { get; } = [];

        /// <summary>Null until it is prepared.</summary>
        public Uri? RequestUrl { get; set; }
        public byte[] RequestBytes { get; set; } = [];
        public OrderedDictionary<string, string> RequestHeaders { get; set; } = [];

        /// <summary>The number of resends requested by the server, which the player doesn't notice.</summary>
        internal int QuietResends { get; set; }
    }
}
