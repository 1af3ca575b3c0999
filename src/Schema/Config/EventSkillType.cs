namespace QV.Config;

/// <summary>A group of heroes that get bonuses in the same event.</summary>
public partial class EventSkillType : IConfigSetup, ICardFilter, IComparable<EventSkillType>
{
    public Asset? IconAsset { get; private set; }

    public void Setup(Data data) => IconAsset = data.Assets[IconAssetId];

    public bool MatchesHero(Profile.Hero hero) => Array.Exists(Hero.KindOf(hero).EventSkillTypes, Equals);

    public bool Equals(ICardFilter? other) => other is EventSkillType type && type.EventSkillTypeId == EventSkillTypeId;

    public int CompareTo(EventSkillType? other) => DisplayOrder.CompareTo(other?.DisplayOrder);
}
