namespace QV.Config;

public partial class HeroType : IConfigSetup, ICardFilter, IComparable<HeroType>
{
    public Asset? IconAsset { get; private set; }

    public void Setup(Data data) => IconAsset = Data.Link(data.Assets, IconAssetId);

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).HeroTypeIdsSet.Contains(HeroTypeId);

    public bool Equals(ICardFilter? other) => other is HeroType type && type.HeroTypeId == HeroTypeId;

    public int CompareTo(HeroType? other) => DisplayOrder.CompareTo(other?.DisplayOrder);
}
