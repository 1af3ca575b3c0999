namespace QV.Server;

public enum FaultKind
{
    /// <summary>Responds with content that is not in the game's format.</summary>
    Refuse,
    /// <summary>Stalls the request until released, without a response.</summary>
    Stall,
    /// <summary>Sends half of the response, then stalls until released.</summary>
    StallHalfway,
    /// <summary>Closes the connection without handling the request.</summary>
    Break,
    /// <summary>Handles the request, then closes the connection without a response.</summary>
    LoseAnswer,
    /// <summary>Sends half of the response, then closes the connection.</summary>
    CutAnswer,
    /// <summary>Sends the whole response with corrupted bytes in the middle.</summary>
    CorruptAnswer,
    /// <summary>Responds with a given error.</summary>
    Answer,
}
