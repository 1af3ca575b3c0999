using QV.Profile;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>
    /// One HTTP exchange with the server. Attempts of a batch can overlap; the first success is used, even if it is
    /// late.
    /// </summary>
    public sealed class InternalAttempt(InternalRequest request, int attemptNumber)
    {
        public enum AttemptState
        {
            Active,
            /// <summary>No data has arrived for a while. The attempt keeps running and can still succeed.</summary>
            Timeout,
            Success,
            Failure,
        }

        public InternalRequest Request => request;
        public int AttemptNumber => attemptNumber;
        public AttemptState State { get; set; }

        /// <summary>Set when the batch is over. The attempt stops at its next step.</summary>
        public bool Cancel { get; set; }
        public WebRequest? Www { get; set; }
        public Record? Payload { get; set; }

        /// <summary>The changes to the player's profile, which follow the payload in every response.</summary>
        public Player? PlayerProfile { get; set; }
        public Error? Error { get; set; }
        public string? ConfigUrl { get; set; }
        public string? ConfigVersion { get; set; }
        public string? ServerTime { get; set; }
        public string? SetCookie { get; set; }
        public bool GlobalTimeTravel { get; set; }
    }
}
