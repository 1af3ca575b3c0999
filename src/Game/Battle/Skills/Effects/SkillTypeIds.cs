namespace QV;

/// <summary>The ids of the types of skills, by which filters and other skills refer to them. The content names and groups them.</summary>
public static class SkillTypeIds
{
    public const string Strike = "strike", StrikeAll = "strike_all", Pierce = "pierce", Attacks = "attacks";
    public const string Heal = "heal", Shield = "shield", Boost = "boost", Help = "help";
    public const string Delay = "delay", Weaken = "weaken", Drain = "drain", Stun = "stun", Curse = "curse", Dispel = "dispel", Hindrance = "hindrance";
    public const string Convert = "convert", Upgrade = "upgrade", Destroy = "destroy", Board = "board";

    /// <summary>
    /// What a hero casts, and how it defends a player. Their icons are badges on cards for guild wars. Filters don't offer types
    /// without an icon.
    /// </summary>
    public const string Active = "active", Defence = "defence";
}
