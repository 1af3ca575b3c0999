namespace QV;

/// <summary>The properties of a board that the gem rules use.</summary>
public interface IGemGrid
{
    int NumCols { get; }
    int NumRows { get; }

    /// <summary>Returns the number of gems on the tiles, including the bonus of power gems.</summary>
    int GetLengthForShape(BitField128 shape);
}
