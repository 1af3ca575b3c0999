using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Content;

/// <summary>The types of skills, for filters and for skills that refer to others. A skill's types follow from its effects.</summary>
public sealed class SkillTypes : Chapter
{
    public const string Strike = "strike", StrikeAll = "strike_all", Pierce = "pierce", Attacks = "attacks";
    public const string Heal = "heal", Shield = "shield", Boost = "boost", Help = "help";
    public const string Delay = "delay", Weaken = "weaken", Drain = "drain", Stun = "stun", Curse = "curse", Dispel = "dispel", Hindrance = "hindrance";
    public const string Convert = "convert", Upgrade = "upgrade", Destroy = "destroy", Board = "board";

    /// <summary>What a hero casts, and how it defends a player. Their icons are badges on cards for guild wars. Filters don't offer types without an icon.</summary>
    public const string Active = "active", Defence = "defence";

    public override void Write()
    {
        Group(Attacks, "Attack", (Strike, "Strikes one", "flame_strike"), (StrikeAll, "Strikes many", "flame_all"), (Pierce, "Pierces armour", "flame_pierce"));
        Group(Help, "Help", (Heal, "Heals", "heal"), (Shield, "Protects", "shield"), (Boost, "Strengthens", "attack_up"), (Dispel, "Lifts curses", "dispel"));
        Group(Hindrance, "Hindrance", (Delay, "Delays", "slow"), (Weaken, "Weakens", "attack_down"), (Drain, "Drains charge", "charge_drain"), (Stun, "Knocks out", "stun"), (Curse, "Curses gems", "poison"));
        Group(Board, "Gems", (Convert, "Turns gems", "convert_fire"), (Upgrade, "Gilds gems", "critical"), (Destroy, "Clears gems", "destroy_row"));
        Data.SkillTypes[Active] = new(Active, Text("Skills"));
        Data.SkillTypes[Defence] = new(Defence, Text("Defenders"));
    }

    /// <summary>Returns the type of an effect. Null for effects that only support others.</summary>
    public static string? Of(SkillEffect effect) => effect.Type switch
    {
        Damage or DamageExact => effect.Count is null ? Strike : StrikeAll,
        DamagePierce => Pierce,
        HealPlayer or HealEnemy => Heal,
        DefensePercent or ModifyRes => Shield,
        AllTeamPercent or AllSelfPercent or ModifyHeroesHealth or ModifyHeroesRecoveryPercent or ModifyHeroStat => Boost,
        // A copy, since a formula that was evaluated has no values of the battle later.
        ModifyEnemyStat => new Expression(effect.Value!.Terms).Evaluated < 0 ? Weaken : Boost,
        DispelEnemySkills => Dispel,
        TurnIncreaseSingle or TurnIncreaseMultiple => Delay,
        DischargeHero => Drain,
        KnockoutHero => Stun,
        GemPoison or GemPetrify => Curse,
        PlaceGem => Convert,
        ConvertGem => Upgrade,
        DestroyGems => Destroy,
        _ => null,
    };

    private void Group(string id, string name, params (string Id, string Name, string Icon)[] types)
    {
        Data.SkillTypes[id] = new(id, Text(name));
        foreach (var type in types)
            Data.SkillTypes[type.Id] = new(type.Id, Text(type.Name)) { SuperTypeId = id, IconAssetId = AssetOf($"pictures/icons/skills/{type.Icon}") };
    }
}
