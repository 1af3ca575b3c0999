using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>
/// Relics, gambits and scrolls that a team equips. Their skills belong to no hero, so formulas have no attack or recovery.
/// They use the gear's power instead, POW, which grows with its level.
/// </summary>
public sealed class Gear : CastChapter
{
    private const string Everywhere = "everywhere", Everybody = "everybody";

    /// <summary>The bonus of a relic. Its power is the percentage.</summary>
    private const string Share = "POW / 100";

    public override void Write()
    {
        Data.GearSituations[Everywhere] = Members.Complete(new GearSituation
        {
            GearSituationId = Everywhere, Display = Text("Everywhere"), Description = Text("Works in every battle."), IconAssetId = AssetOf("pictures/icons/sword_cross"),
        });
        Target(Everybody, "Everybody", "Works for all heroes.", GearTargetType.All, 0);
        foreach (var affinity in new[] { Fire, Earth, Water, Light, Dark })
            Target(NameOf(affinity), $"{affinity}", $"Works for {NameOf(affinity)} heroes.", GearTargetType.Affinity, (int)affinity);

        Relic("star_lantern", "Star Lantern", stars: 2, Fire, "Fire heroes have {0.amount:%} more attack.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})"));
        Relic("walnut_bed", "Walnut Bed", stars: 2, Earth, "Earth heroes have {0:%} more health.", "defence_up", "Always", Bonus("ModifyHeroesHealth({0})"));
        Relic("paper_boat", "Paper Boat", stars: 2, Water, "Water heroes have {0:%} more recovery.", "heal_over_time", "Always", Bonus("ModifyHeroesRecoveryPercent({0})"));
        Relic("opera_glasses", "Opera Glasses", stars: 2, Light, "Light heroes have {0.amount:%} more attack.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})"));
        Relic("moth_wing_fan", "Moth Wing Fan", stars: 2, Dark, "Dark heroes have {0.amount:%} more attack.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})"));
        Relic("button_shield", "Button Shield", stars: 3, Any, "The team takes {0:%} less damage.", "shield", "Always", Bonus("DefensePercent({0})"))
            .DefenderSkillIds = [EnemySkill("button_shield_defence", "Button Shield", "Takes {1:%} less damage.", "shield", "Always", Effects.Armour(Share), Effects.ShowsNumber(Share), Effects.LastsAllBattle())];
        Relic("music_box", "Music Box", stars: 3, Any, "Heals the team by {0} at the end of each turn.", "heal_over_time", "TurnEnd", Shorthand.Effect("HealPlayer(POW * 5)"));

        Gambit("loaded_die", "Loaded Die", Fire, gems: 16, "Strikes every enemy for {0}. Fire gems charge it.", "flame_all", Shorthand.Effect("Damage(POW * 40, count=5)"));
        Gambit("lucky_wheel", "Lucky Wheel", Light, gems: 14, "Heals the team by {0}. Light gems charge it.", "heal", Shorthand.Effect("HealPlayer(POW * 30)"));

        foreach (var affinity in new[] { Fire, Earth, Water, Light, Dark }) Scroll(affinity);
    }

    private static SkillEffect Bonus(string effect) => Shorthand.Effect(effect.Replace("{0}", Share, StringComparison.Ordinal));

    private static string NameOf(AffinityID affinity) => affinity.ToString().ToLowerInvariant();

    private void Target(string id, string name, string description, GearTargetType type, int whom) =>
        Data.GearTargets[id] = new(id, Text(name), Text(description), Data.GearTargets.Count, type, whom);

    /// <param name="affinity">The affinity of the heroes that it affects.</param>
    private Relic Relic(string id, string name, int stars, AffinityID affinity, string description, string icon, string triggers, SkillEffect effect)
    {
        var skill = Skill(id, name, description, icon, triggers, triggers == "Always" ? [effect, Effects.LastsAllBattle(), Effects.ShowsName()] : [effect, Effects.ShowsName()]);
        skill.InheritApplyHero = true;
        return Equipment(id, name, stars, "relics", affinity, EquipType.Relic);
    }

    /// <param name="gems">How many gems of the affinity charge it fully.</param>
    private void Gambit(string id, string name, AffinityID affinity, int gems, string description, string icon, SkillEffect effect)
    {
        var skill = Skill(id, name, description, icon, "HeroTap, ChargePercentGreaterEqual(1)", effect, Effects.ShowsName());
        (skill.ChargeAffinityId, skill.Initializers) = (affinity, [Shorthand.Effect($"SetHeroStat(CPG, value=1 / {gems})")]);
        Equipment(id, name, stars: 3, "gambits", Any, EquipType.Gambit).ActiveSkillId = id;
    }

    private Relic Equipment(string id, string name, int stars, string folder, AffinityID affinity, EquipType type) => Data.Relics[id] = Members.Complete(new Relic
    {
        RelicId = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/items/{folder}/{id}"), DisplayOrder = Data.Relics.Count, RarityId = stars,
        SkillIds = [id], GearSituationId = Everywhere, GearTargetId = affinity == Any ? Everybody : NameOf(affinity), EquipType = type,
        LevelCurveId = Growth.Short, SellBase = 100 * stars, SellGrowth = 20 * stars, SellCurrencyId = Currencies.Gold, FeedXpBase = 60 * stars, FeedXpGrowth = 12,
        PowerBase = 4 + 2 * stars, PowerGrowth = 0.25, PowerDisplayMultiplier = 10,
    });

    /// <summary>Adds a scroll, which is used up by one battle.</summary>
    private void Scroll(AffinityID affinity)
    {
        var (id, name) = ($"scroll_{NameOf(affinity)}", $"Scroll of {affinity}");
        Skill(id, name, $"{affinity} heroes have {{0.amount:%}} more attack.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})"), Effects.LastsAllBattle(), Effects.ShowsName()).InheritApplyHero = true;
        Data.Scrolls[id] = Members.Complete(new Scroll
        {
            ScrollId = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/items/scrolls/{id}"), DisplayOrder = Data.Scrolls.Count, RarityId = 2,
            SkillIds = [id], GearSituationId = Everywhere, GearTargetId = NameOf(affinity), SellBase = 150, SellCurrencyId = Currencies.Gold, Power = 25, PowerDisplayMultiplier = 10,
        });
    }
}
