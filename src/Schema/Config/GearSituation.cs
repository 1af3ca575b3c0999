namespace QV.Config;

/// <summary>The game modes in which gear is active.</summary>
public partial class GearSituation : IConfigSetup, ICardFilter, IComparable<GearSituation>
{
    public Asset? IconAsset { get; private set; }

    public void Setup(Data data) => IconAsset = Data.Link(data.Assets, IconAssetId);

    public bool MatchesRelic(Profile.Relic relic) => (relic.ConfigRelic ?? Relic.NullRelic).GearSituationId == GearSituationId;

    public bool MatchesScroll(Scroll scroll) => scroll.GearSituationId == GearSituationId;

    public bool Equals(ICardFilter? other) => other is GearSituation situation && situation.GearSituationId == GearSituationId;

    public int CompareTo(GearSituation? other) => DisplayOrder.CompareTo(other?.DisplayOrder);
}
