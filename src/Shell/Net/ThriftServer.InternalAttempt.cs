using QV.Profile;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>One exchange with the server. Those of a batch may overlap: a late success is as good as any.</summary>
    public sealed class InternalAttempt(InternalRequest request, int attemptNumber)
    {
        public enum AttemptState
        {
            Active,
            /// <summary>Nothing has moved for a while. It is left alone and may still succeed.</summary>
            Timeout,
            Success,
            Failure,
        }

        public InternalRequest Request => request;
        public int AttemptNumber => attemptNumber;
        public AttemptState State { get; set; }

        /// <summary>The batch is over; the attempt stops at its next step.</summary>
        public bool Cancel { get; set; }
        public WebRequest? Www { get; set; }
        public Record? Payload { get; set; }

        /// <summary>What has changed of the player: it follows the payload in every answer.</summary>
        public Player? PlayerProfile { get; set; }
        public Error? Error { get; set; }
        public string? ConfigUrl { get; set; }
        public string? ConfigVersion { get; set; }
        public string? ServerTime { get; set; }
        public string? SetCookie { get; set; }
        public bool GlobalTimeTravel { get; set; }
    }
}
