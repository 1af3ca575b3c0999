namespace QV.Config;

/// <summary>Finds heroes who use a type of skills when they defend their owner.</summary>
public sealed class DefenderSkillType(SkillType source) : ICardFilter, IEquatable<DefenderSkillType>, IComparable<DefenderSkillType>
{
    public SkillType Source => source;
    public LocalizedString Display => source.Display;
    public Asset? IconAsset => source.IconAsset;

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).DefenderSkillCounterTypes.Contains(source.SkillTypeId);

    /// <summary>Players can't tell two types of the same name apart; a choice of one holds for both.</summary>
    public bool Equals(ICardFilter? other) => other is DefenderSkillType type && type.Display.LocalizedValue == Display.LocalizedValue;

    public bool Equals(DefenderSkillType? other) => source.Equals(other?.Source);

    public override bool Equals(object? other) => Equals(other as DefenderSkillType);

    public override int GetHashCode() => source.SkillTypeId.GetHashCode();

    public int CompareTo(DefenderSkillType? other) => source.CompareTo(other?.Source);
}
