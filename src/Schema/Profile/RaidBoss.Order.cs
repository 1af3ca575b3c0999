namespace QV.Profile;

// The natural order: unclaimed bosses first, then the older ones.
public partial class RaidBoss : IComparable<RaidBoss>, IComparable
{
    public static bool operator <(RaidBoss? left, RaidBoss? right) => Comparer<RaidBoss>.Default.Compare(left, right) < 0;
    public static bool operator >(RaidBoss? left, RaidBoss? right) => Comparer<RaidBoss>.Default.Compare(left, right) > 0;
    public static bool operator <=(RaidBoss? left, RaidBoss? right) => Comparer<RaidBoss>.Default.Compare(left, right) <= 0;
    public static bool operator >=(RaidBoss? left, RaidBoss? right) => Comparer<RaidBoss>.Default.Compare(left, right) >= 0;

    /// <summary>Ids decide between bosses of the same time; the other members decide between two copies of the same boss.</summary>
    public int CompareTo(RaidBoss? other)
    {
        if (other is null) return 1;
        var order = (Claimed, LastUpdated, SpawnTime, EscapeTime).CompareTo((other.Claimed, other.LastUpdated, other.SpawnTime, other.EscapeTime));
        if (order == 0) order = string.CompareOrdinal(Id, other.Id);
        if (order == 0) order = string.CompareOrdinal(ConfigId, other.ConfigId);
        return order != 0 ? order : (Level, TotalAttacks, TotalBattles, AttackedByMe, Participants, IsShareable, RallyAchieved)
            .CompareTo((other.Level, other.TotalAttacks, other.TotalBattles, other.AttackedByMe, other.Participants, other.IsShareable, other.RallyAchieved));
    }

    int IComparable.CompareTo(object? obj) => obj switch
    {
        null => 1,
        RaidBoss other => CompareTo(other),
        _ => throw new ArgumentException($"Object must be of type {nameof(RaidBoss)}", nameof(obj)),
    };
}
