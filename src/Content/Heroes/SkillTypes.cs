using QV.Config;
using static QV.SkillTypeIds;

namespace QV.Content;

/// <summary>The types of skills, for filters and for skills that refer to others. A skill's types follow from its effects.</summary>
public sealed class SkillTypes : Chapter
{
    public override void Write()
    {
        Group(Attacks, "Attack", (Strike, "Strikes one", "flame_strike"), (StrikeAll, "Strikes many", "flame_all"), (Pierce, "Pierces armour", "flame_pierce"));
        Group(Help, "Help", (Heal, "Heals", "heal"), (Shield, "Protects", "shield"), (Boost, "Strengthens", "attack_up"), (Dispel, "Lifts curses", "dispel"));
        Group(Hindrance, "Hindrance", (Delay, "Delays", "slow"), (Weaken, "Weakens", "attack_down"), (Drain, "Drains charge", "charge_drain"), (Stun, "Knocks out", "stun"), (Curse, "Curses gems", "poison"));
        Group(SkillTypeIds.Board, "Gems", (SkillTypeIds.Convert, "Turns gems", "convert_fire"), (Upgrade, "Gilds gems", "critical"), (Destroy, "Clears gems", "destroy_row"));
        Data.SkillTypes[Active] = new(Active, Text("Skills"));
        Data.SkillTypes[Defence] = new(Defence, Text("Defenders"));
    }

    /// <summary>Returns the type of an effect. Null for effects that only support others.</summary>
    public static string? Of(SkillEffect effect) => effect.Type switch
    {
        SkillEffectType.Damage or SkillEffectType.DamageExact when effect.Count is not null => StrikeAll,
        // A copy, since a formula that was evaluated has no values of the battle later.
        SkillEffectType.ModifyEnemyStat when new Expression(effect.Value!.Terms).Evaluated < 0 => Weaken,
        var type => SkillEffectTable.Find(type)?.SkillType,
    };

    private void Group(string id, string name, params (string Id, string Name, string Icon)[] types)
    {
        Data.SkillTypes[id] = new(id, Text(name));
        foreach (var type in types)
            Data.SkillTypes[type.Id] = new(type.Id, Text(type.Name)) { SuperTypeId = id, IconAssetId = AssetOf($"pictures/icons/skills/{type.Icon}") };
    }
}
