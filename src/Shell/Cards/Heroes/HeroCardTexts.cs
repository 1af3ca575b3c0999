using QV.Config;

namespace QV;

/// <summary>
/// Provides the values that the texts of a hero card can name. Each value is computed once, on first use.
/// </summary>
public sealed class HeroCardTexts(Profile.Hero? hero, bool showSkin) : IStaticLocalizer
{
    public static readonly LocalizedString HERO_CARD_NO_TYPES = LocalizedString.Create("HERO_CARD_NO_TYPES", "No Types");
    public static readonly LocalizedString HERO_CARD_MAX_LABEL = LocalizedString.Create("HERO_CARD_MAX_LABEL", "Max");
    public static readonly LocalizedString HERO_CARD_STRONG_DAMAGE_FORMAT = LocalizedString.Create("HERO_CARD_STRONG_DAMAGE_FORMAT",
        "+{0}% bonus damage against {1} heroes");
    public static readonly LocalizedString HERO_CARD_WEAK_DAMAGE_FORMAT = LocalizedString.Create("HERO_CARD_WEAK_DAMAGE_FORMAT",
        "-{0}% damage against {1} heroes");

    private static readonly (string Name, Func<Profile.Hero, object?> Value)[] Values =
    [
        ("name", static hero => (string?)hero.ConfigHero.Display),
        ("aff", static hero => hero.ConfigHero.AffinityId.GetDisplay()),
        ("types", static hero => TypesOf(hero.ConfigHero)),
        ("description", static hero => (string?)hero.ConfigHero.Description),
        ("lskill", static hero => NameOf(hero, hero.ConfigHero.LeaderSkill)),
        ("ldetails", static hero => Describe(hero, hero.ConfigHero.LeaderSkill)),
        ("sskill", static hero => NameOf(hero, hero.ConfigHero.ActiveSkill)),
        ("sdetails", static hero => Describe(hero, hero.ConfigHero.ActiveSkill)),
        ("saff", static hero => Damage(hero.ConfigHero.AffinityId, strong: true)),
        ("waff", static hero => Damage(hero.ConfigHero.AffinityId, strong: false)),
        ("lvl", static hero => hero.Level >= hero.ConfigHero.LevelMax ? HERO_CARD_MAX_LABEL
            : Util.Format("{0} / {1}", hero.LevelDisplay, hero.GetLevelDisplay(hero.ConfigHero.LevelMax))),
        ("xpc", static hero => hero.Xp),
        ("xpm", static hero => hero.XpToNextLevel),
        ("attk", static hero => hero.Attack),
        ("hlth", static hero => hero.Health),
        ("rcvr", static hero => hero.Recovery),
        ("seq", static hero => hero.ConfigHero.SequenceId),
        ("awake", static hero => hero.ConfigHero.AwakeningAt(hero.AwakeningLevel)?.Display ?? ""),
        ("dskill", static hero => hero.ConfigHero.DefenderSkills is [var skill, ..] ? skill.GetFormattedDisplay(1) : ""),
        ("ddetails", static hero => hero.ConfigHero.DefenderSkills is [var skill, ..] ? skill.GetFormattedDescription(1) : ""),
        ("power", static hero => hero.Power),
        ("clvl", static hero => hero.Level >= hero.ConfigHero.LevelMax ? HERO_CARD_MAX_LABEL : hero.LevelDisplay),
    ];

    private readonly object?[] _known = new object?[Values.Length];

    internal static string[] Names { get; } = [.. Values.Select(static value => value.Name)];

    public object? this[int index] =>
        hero is null ? null : _known[index] ??= (index == 0 && showSkin ? (string?)hero.Display : Values[index].Value(hero)) ?? "";

    private static string TypesOf(Config.Hero kind) => kind.HeroTypes.Length == 0 ? $"{HERO_CARD_NO_TYPES}"
        : string.Join(", ", kind.HeroTypes.Where(static type => !type.HideInUi).Select(static type => type.Display));

    private static string NameOf(Profile.Hero hero, Skill? skill) => skill is null ? "" : skill.GetFormattedDisplay(hero.Power);

    private static string Describe(Profile.Hero hero, Skill? skill) => skill is null ? "" : hero.Describe(skill);

    /// <summary>
    /// Returns a text with the affinity's damage bonus or penalty against others, or "" if there is none.
    /// </summary>
    private static string Damage(AffinityID affinity, bool strong)
    {
        var relations = ConfigManager.Data.AffinityRelationships.GetValueOrDefault(affinity)?
            .Where(relation => strong ? relation.DamageMultiplier > 1 : relation.DamageMultiplier is > 0 and < 1).ToArray();
        if (relations is not { Length: > 0 }) return "";
        var percent = (int)Math.Round(Math.Abs(relations.Max(static relation => relation.DamageMultiplier) - 1) * 100);
        var names = string.Join(", ", relations.Select(static relation => relation.TargetAffinityId.GetDisplay()?.ToLower()));
        return (strong ? HERO_CARD_STRONG_DAMAGE_FORMAT : HERO_CARD_WEAK_DAMAGE_FORMAT).Format(percent, names);
    }
}
