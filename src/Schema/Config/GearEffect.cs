namespace QV.Config;

/// <summary>An effect of relics or scrolls, for filters. Skills with the same text count as one effect.</summary>
public sealed class GearEffect(string text, Asset? icon) : ICardFilter, IEquatable<GearEffect>, IComparable<GearEffect>
{
    private readonly HashSet<string> _skillIds = [], _enemySkillIds = [];

    public LocalizedString Display { get; } = text.ToLocalizedString();
    public Asset? IconAsset => icon;

    /// <param name="defenderSkills">The skills that relics give to defending heroes in guild wars.</param>
    public static IEnumerable<GearEffect> Of(IEnumerable<Skill> skills, IEnumerable<EnemySkill> defenderSkills)
    {
        var effects = new Dictionary<string, GearEffect>();
        foreach (var skill in skills.Distinct()) Get(skill.GetFormattedDisplay(SkillTexts.OwnPower), skill.IconAsset)._skillIds.Add(skill.SkillId!);
        foreach (var skill in defenderSkills.Distinct())
            Get(skill.GetFormattedDisplay(SkillTexts.OwnPower), skill.IconAsset)._enemySkillIds.Add(skill.EnemySkillId!);
        return effects.Values.Order();

        GearEffect Get(string text, Asset? icon) => effects.TryGetValue(text, out var existing) ? existing : effects[text] = new(text, icon);
    }

    public bool MatchesRelic(Profile.Relic relic) =>
        relic.ConfigRelic is { } kind && (kind.SkillIds.Exists(_skillIds.Contains) || kind.DefenderSkillIds.Exists(_enemySkillIds.Contains));

    public bool MatchesScroll(Scroll scroll) => scroll.SkillIds.Exists(_skillIds.Contains);

    public bool Equals(ICardFilter? other) => Equals(other as GearEffect);

    public bool Equals(GearEffect? other) => other is not null && $"{other.Display}" == $"{Display}";

    public override bool Equals(object? other) => Equals(other as GearEffect);

    public override int GetHashCode() => $"{Display}".GetHashCode(StringComparison.Ordinal);

    public int CompareTo(GearEffect? other) => Display.CompareTo(other?.Display);
}
