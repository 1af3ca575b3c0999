namespace QV;

/// <summary>What the rules of gems ask of a board.</summary>
public interface IGemGrid
{
    int NumCols { get; }
    int NumRows { get; }

    /// <summary>The gems on those tiles, with what power gems add.</summary>
    int GetLengthForShape(BitField128 shape);
}
