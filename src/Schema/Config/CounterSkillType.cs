namespace QV.Config;

/// <summary>A filter for heroes that counter a type of enemy skills.</summary>
public sealed class CounterSkillType(SkillType source) : ICardFilter, IEquatable<CounterSkillType>, IComparable<CounterSkillType>
{
    public SkillType Source => source;
    public LocalizedString Display => source.Display;
    public Asset? IconAsset => source.IconAsset;

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).CounterTypes.Contains(source.SkillTypeId);

    public bool Equals(ICardFilter? other) => Equals(other as CounterSkillType);

    public bool Equals(CounterSkillType? other) => source.Equals(other?.Source);

    public override bool Equals(object? other) => Equals(other as CounterSkillType);

    public override int GetHashCode() => source.SkillTypeId.GetHashCode();

    public int CompareTo(CounterSkillType? other) => source.CompareTo(other?.Source);
}
