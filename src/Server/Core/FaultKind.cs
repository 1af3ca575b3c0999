namespace QV.Server;

public enum FaultKind
{
    /// <summary>Responds with HTTP status 503 and no body.</summary>
    Unavailable,
    /// <summary>Stalls the request until released, without a response.</summary>
    Stall,
    /// <summary>Sends half of the response, then stalls until released.</summary>
    StallHalfway,
    /// <summary>Closes the connection without handling the request.</summary>
    Break,
    /// <summary>Handles the request, then closes the connection without a response.</summary>
    LoseResponse,
    /// <summary>Sends half of the response, then closes the connection.</summary>
    TruncateResponse,
    /// <summary>Sends the whole response with corrupted bytes in the middle.</summary>
    CorruptResponse,
    /// <summary>Responds with a given error.</summary>
    Error,
    /// <summary>Responds to a report with a given text and status, without storing it.</summary>
    Answer,
}
