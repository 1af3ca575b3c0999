namespace QV.Config;

public partial class SkillType : IConfigSetup, ICardFilter, IComparable<SkillType>
{
    /// <summary>The icon. Filters only offer types with an icon.</summary>
    public Asset? IconAsset { get; private set; }

    /// <summary>The types that have this one as their super type.</summary>
    public List<SkillType> SubTypes { get; private set; } = [];

    public void Setup(Data data)
    {
        IconAsset = Data.Link(data.Assets, IconAssetId);
        SubTypes = [.. data.SkillTypes.Values.Where(type => type.SuperTypeId == SkillTypeId)];
        if (!string.IsNullOrEmpty(SuperTypeId)) _ = data.SkillTypes[SuperTypeId];
    }

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).AllSkillTypes.Contains(SkillTypeId);

    public bool Equals(ICardFilter? other) => other is SkillType type && type.SkillTypeId == SkillTypeId;

    public int CompareTo(SkillType? other) => Display.CompareTo(other?.Display);
}
