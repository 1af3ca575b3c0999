namespace QV.Config;

/// <summary>A filter for heroes with a type of defender skills.</summary>
public sealed class DefenderSkillType(SkillType source) : ICardFilter, IEquatable<DefenderSkillType>, IComparable<DefenderSkillType>
{
    public SkillType Source => source;
    public LocalizedString Display => source.Display;
    public Asset? IconAsset => source.IconAsset;

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).DefenderSkillCounterTypes.Contains(source.SkillTypeId);

    /// <summary>Types with the same name count as equal, since players can't distinguish them.</summary>
    public bool Equals(ICardFilter? other) => other is DefenderSkillType type && type.Display.LocalizedValue == Display.LocalizedValue;

    public bool Equals(DefenderSkillType? other) => source.Equals(other?.Source);

    public override bool Equals(object? other) => Equals(other as DefenderSkillType);

    public override int GetHashCode() => source.SkillTypeId.GetHashCode();

    public int CompareTo(DefenderSkillType? other) => source.CompareTo(other?.Source);
}
