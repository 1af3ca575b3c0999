using QV.Wire;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>How a request's body is written. The answer says itself how it is to be read.</summary>
    public enum Protocol { Tiny, Compact, JSON }

    /// <summary>Only <see cref="None"/> is written to the log: it is the developers' switch, whatever its name.</summary>
    public enum TraceLevel { Default, None, Debug, Verbose }

    /// <summary>
    /// A payload and how it is sent: <c>Request.For(payload) with { CustomAttempts = 1 }</c>. The payload must not change
    /// once the request is queued.
    /// </summary>
    public abstract record Request(Record Payload)
    {
        public static Request<T> For<T>(IRequest<T> payload) where T : Record, new() => new(payload);

        /// <summary>Below the server's /api/, such as "mission/start".</summary>
        public string Url => ((IRequest)Payload).Path;

        public Protocol Protocol { get; init; } = Protocol.Tiny;
        public TraceLevel Trace { get; init; } = TraceLevel.Default;

        /// <summary>Opens a session: the answer is an AuthResponse.</summary>
        public bool Authing { get; init; }

        /// <summary>Goes with the token of the last session, and says nothing of profile and configuration.</summary>
        public bool SkipBearerVersionHeaders { get; init; }

        /// <summary>No spinner and, for most failures, no word to the player: the response is done without a payload.</summary>
        public bool MuteError { get; init; }

        /// <summary>Attempts of a batch, where it is not the usual number.</summary>
        public int? CustomAttempts { get; init; }

        /// <summary>Seconds that a purchase would like to have. An attempt ends by standing still, however long it takes.</summary>
        public float? CustomTimeout { get; init; }
    }

    /// <summary>A request with the type of its response.</summary>
    public sealed record Request<T>(IRequest<T> Message) : Request((Record)Message) where T : Record, new();

    /// <summary>A request on its way, from the queue to the end of its response.</summary>
    public sealed class InternalRequest
    {
        public required Request Request { get; init; }

        /// <summary>Stays the same for as long as the request is retried, so that the server never carries it out twice.</summary>
        public string RequestId { get; } = Guid.NewGuid().ToString();

        public required BaseResponse Response { get; init; }

        /// <summary>Makes the empty record into which the answer is read.</summary>
        public required Func<Record> PayloadConstructor { get; init; }

        /// <summary>Request-specific errors go back to the caller.</summary>
        public bool WithErrors { get; init; }
        public int AttemptsPerBatch { get; init; }

        /// <summary>Headers and body are there; without it the next batch builds them again.</summary>
        public bool Prepared { get; set; }
        public int AttemptNumber { get; set; }
        public List<InternalAttempt> Attempts { get; } = [];

        /// <summary>Null until it is prepared.</summary>
        public Uri? RequestUrl { get; set; }
        public byte[] RequestBytes { get; set; } = [];
        public OrderedDictionary<string, string> RequestHeaders { get; set; } = [];

        /// <summary>Resends that the server asked for and the player knows nothing of.</summary>
        internal int QuietResends { get; set; }
    }
}
