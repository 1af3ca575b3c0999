namespace QV;

/// <summary>The layers of objects that only the board's two cameras see.</summary>
public static class BoardLayers
{
    public const int MatchBoard = 12;

    /// <summary>The layer for effects above the board and the cards.</summary>
    public const int MatchBoardOverlay = 13;
}
