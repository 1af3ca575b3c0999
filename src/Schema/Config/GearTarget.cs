namespace QV.Config;

public partial class GearTarget : IConfigSetup, ICardFilter, IComparable<GearTarget>
{
    private const int Everybody = 0;

    public Asset? IconAsset { get; private set; }

    public void Setup(Data data) => IconAsset = Type switch
    {
        GearTargetType.HeroType => Data.Link(data.Assets, data.HeroTypes[Id].IconAssetId),
        GearTargetType.Affinity => data.Affinities[(AffinityID)Id].IconAsset,
        _ => Data.Link(data.Assets, data.Settings.GearTargetAllIconAssetId),
    };

    public bool MatchesRelic(Profile.Relic relic) => (relic.ConfigRelic ?? Relic.NullRelic).GearTargetId == GearTargetId;

    public bool MatchesScroll(Scroll scroll) => scroll.GearTargetId == GearTargetId;

    public bool Equals(ICardFilter? other) => other is GearTarget target && target.GearTargetId == GearTargetId;

    public int CompareTo(GearTarget? other) => DisplayOrder.CompareTo(other?.DisplayOrder);

    /// <summary>Whether gear with this target affects somebody with that affinity and those hero types.</summary>
    public bool Admits(AffinityID affinity, IReadOnlySet<int> heroTypes) => Id == Everybody || Type switch
    {
        GearTargetType.Affinity => (AffinityID)Id == affinity,
        GearTargetType.HeroType => heroTypes.Contains(Id),
        _ => true,
    };
}
