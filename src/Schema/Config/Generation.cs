namespace QV.Config;

/// <summary>Heroes and relics that were released together.</summary>
public partial class Generation : IConfigSetup, ICardFilter, IComparable<Generation>
{
    public Asset? IconAsset { get; private set; }

    public void Setup(Data data) => IconAsset = Data.Link(data.Assets, IconAssetId);

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).GenerationId == GenerationId;

    public bool MatchesRelic(Profile.Relic relic) => (relic.ConfigRelic ?? Relic.NullRelic).GenerationId == GenerationId;

    public bool Equals(ICardFilter? other) => other is Generation generation && generation.GenerationId == GenerationId;

    public int CompareTo(Generation? other) => DisplayOrder.CompareTo(other?.DisplayOrder);
}
