namespace QV;

/// <summary>The layers of objects that only the board's two cameras see.</summary>
public static class BoardLayers
{
    public const int MatchBoard = 12;

    /// <summary>For what flies over the board and the cards above it.</summary>
    public const int MatchBoardOverlay = 13;
}
