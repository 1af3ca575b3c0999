namespace QV.Server;

/// <summary>A score, with what decides between equal ones: who has reached it first is ahead.</summary>
/// <param name="Reached">Unix seconds.</param>
/// <param name="Entrant">The id of a player or a guild.</param>
internal readonly record struct Standing(long Score, long Reached, string Entrant) : IComparable<Standing>
{
    /// <summary>The better standing comes first.</summary>
    public int CompareTo(Standing other) =>
        Score != other.Score ? other.Score.CompareTo(Score) : Reached != other.Reached ? Reached.CompareTo(other.Reached)
            : string.CompareOrdinal(Entrant, other.Entrant);
}
