namespace QV.Server;

public enum FaultKind
{
    /// <summary>An answer that is none of the game's.</summary>
    Refuse,
    /// <summary>Keeps the request and is silent until released.</summary>
    Stall,
    /// <summary>Half of the answer, then silence until released.</summary>
    StallHalfway,
    /// <summary>Cuts the connection; nothing was done.</summary>
    Break,
    /// <summary>Does what was asked and cuts the connection.</summary>
    LoseAnswer,
    /// <summary>Half of the answer, then the connection is cut.</summary>
    CutAnswer,
    /// <summary>The whole answer, with a mistake in the middle.</summary>
    Spoil,
    /// <summary>Answers with an error of one's choice.</summary>
    Answer,
}
