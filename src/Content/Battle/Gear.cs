using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>
/// Relics, gambits and scrolls that a team equips. Their skills belong to no hero, so formulas have no attack or recovery.
/// They use the gear's power instead, POW, which grows with its level.
/// </summary>
public sealed class Gear : CastChapter
{
    private const string Everybody = "everybody";

    /// <summary>The bonus of a relic. Its power is the percentage.</summary>
    private const string Share = "POW / 100";

    /// <summary>The bonus for the heroes of one affinity. It has to be large, as it affects one hero of most teams.</summary>
    private const string AffinityShare = "POW / 20";

    /// <summary>The end of a turn. Relics that do something to enemies wait if that turn has cleared a wave.</summary>
    private const string AgainstEnemies = "TurnEnd, EnemyCountGreaterEqual(1)";

    /// <summary>The names of effects by their icon. Players can filter gear by these names.</summary>
    private static readonly Dictionary<string, string> EffectNames = new()
    {
        ["attack_up"] = "More Attack", ["defence_up"] = "More Health", ["heal"] = "Healing", ["heal_over_time"] = "Healing", ["shield"] = "Protection", ["reflect"] = "Protection",
        ["scissors"] = "Clears Gems", ["convert_health"] = "Changes Gems", ["convert_dark"] = "Changes Gems", ["critical"] = "Power Gems", ["bell"] = "Power Gems", ["charge_up"] = "Power Gems",
        ["slow"] = "Delay", ["stun"] = "Delay", ["charge_drain"] = "Less Charge", ["leaf_chain"] = "Strike", ["flame_all"] = "Strike",
    };

    public override void Write()
    {
        Target(Everybody, "Everybody", "Works for all heroes.", GearTargetType.All, 0);
        foreach (var affinity in new[] { Fire, Earth, Water, Light, Dark })
            Target(NameOf(affinity), $"{affinity}", $"Works for {NameOf(affinity)} heroes.", GearTargetType.Affinity, (int)affinity);

        Relic("star_lantern", "Star Lantern", stars: 2, Fire, "Fire heroes have {0.amount:%} more attack with gems.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})", AffinityShare));
        Relic("walnut_bed", "Walnut Bed", stars: 2, Earth, "Earth heroes have {0:%} more health.", "defence_up", "Always", Bonus("ModifyHeroesHealth({0})", AffinityShare));
        Relic("paper_boat", "Paper Boat", stars: 2, Water, "Water heroes have {0:0%} more recovery.", "heal_over_time", "Always", Bonus("ModifyHeroesRecoveryPercent({0})", "POW / 16"));
        Relic("opera_glasses", "Opera Glasses", stars: 2, Light, "Light heroes have {0.amount:%} more attack with gems.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})", AffinityShare));
        Relic("moth_wing_fan", "Moth Wing Fan", stars: 2, Dark, "Dark heroes have {0.amount:%} more attack with gems.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})", AffinityShare));
        Relic("button_shield", "Button Shield", stars: 3, Any, "The team takes {0:%} less damage.", "shield", "Always", Bonus("DefensePercent({0})"));
        Relic("music_box", "Music Box", stars: 3, Any, "Heals the team by {0:N0} at the end of each turn.", "heal_over_time", "TurnEnd", Shorthand.Effect("HealPlayer(POW * 8)"));

        // Relics that change how a battle goes. Their power also grows with their level.
        Relic("clockwork_mouse", "Clockwork Mouse", stars: 2, Any, "Every other turn it gnaws {0.count:0} gems off the board.", "scissors", "TurnEnd", Effects.Clear("3 + POW / 10"), Effects.ReadyAgainAfter(2));
        Relic("glass_marble", "Glass Marble", stars: 2, Any, "Each turn it has a {skillTriggers[1].threshold:0%} chance to roll against a gem and make it a power gem.", "critical", "TurnEnd, Random(0.1 + POW / 80)", Effects.MakePowerGems("1", Any));
        Relic("bent_spoon", "Bent Spoon", stars: 2, Any, "When the team falls below half of its health, it is fed with {0:N0} health. Once in 4 turns.", "heal", "TurnEnd, HealthPercentLess(0.5)", Shorthand.Effect("HealPlayer(POW * 50)"), Effects.ReadyAgainAfter(4));
        Relic("brass_key", "Brass Key", stars: 3, Any, "Every tenth turn it unlocks {0.count:0} power gems.", "bell", "TurnEnd", Effects.MakePowerGems("1 + POW / 12", Any), Effects.ReadyAgainAfter(10));
        Relic("spinning_top", "Spinning Top", stars: 3, Any, "Every eighth turn {0.count:0} gems turn into hearts.", "convert_health", "TurnEnd", Effects.Turn("1 + POW / 10", Health), Effects.ReadyAgainAfter(8));
        Relic("snow_globe", "Snow Globe", stars: 3, Any, "Every eighth turn a flurry heals the team by {1} and puts off all attacks by {0} turn.", "slow", AgainstEnemies, Effects.DelayAll("1"), Shorthand.Effect("HealPlayer(POW * 6)"), Effects.ReadyAgainAfter(8));
        Relic("needle_sword", "Needle Sword", stars: 3, Any, "When an enemy falls, it flies on and strikes the others for {0.amount:%} of the team's health. Once a turn.", "leaf_chain", "EnemyDeath", Strike("POW / 40", 5));
        Relic("jack_in_the_box", "Jack-in-the-Box", stars: 4, Any, "When the team falls below a third of its health, it jumps out and strikes every enemy for {0.amount:%} of the team's health. Once in 8 turns.", "flame_all",
            $"{AgainstEnemies}, HealthPercentLess(0.34)", Strike("POW / 20", 5), Effects.ReadyAgainAfter(8));
        Relic("paper_moon", "Paper Moon", stars: 4, Dark, "Every other turn it draws {0.count:0} gems over to the dark.", "convert_dark", "TurnEnd", Effects.Turn("3 + POW / 7", Dark), Effects.ReadyAgainAfter(2));
        Relic("puppet_cross", "Puppet Cross", stars: 4, Any, "Every {1.turns:0} turns it holds an enemy on its strings for one turn.", "stun", AgainstEnemies, Effects.DelayOne("1"), Shorthand.Effect("Cooldown(5 - POW / 12)"));
        Relic("velvet_ticket", "Velvet Ticket", stars: 4, Any, "The first five turns are on the house: the team takes {0:%} less damage.", "shield", "NewGame", Effects.BlockDamage("0.4 + POW / 100"), Effects.Lasts(5));
        Relic("mended_mask", "Mended Mask", stars: 5, Any, "The team can't be hurt by more than it can bear: it takes {0:%} less damage while it has less than half of its health.", "reflect",
            "PlayerDamaged, HealthPercentLess(0.5)", Effects.BlockDamage("0.2 + POW / 100"));
        // All its stars are of the higher grade.
        Relic("thimble_crown", "Thimble Crown", stars: 5, Any, "When an enemy falls, {0.count:0} gems become power gems. Once a turn.", "charge_up", "EnemyDeath", Effects.MakePowerGems("1 + POW / 14", Any)).SuperRarity = 5;

        // Relics for certain battles. There they are stronger than others.
        Relic("thunder_sheet", "Thunder Sheet", stars: 3, Any, "The team has {0.amount:0%} more attack with gems against raid bosses.", "attack_up", "Always", Bonus("AllTeamPercent(1 + {0}, amount={0})", "POW / 40"), Effects.Shows("attack_up"))
            .GearSituationId = Situations.Raids;
        Relic("cork_cannon", "Cork Cannon", stars: 4, Any, "Every third turn it strikes the raid boss for {0.amount:0%} of the team's health.", "leaf_chain", "TurnEnd", Strike("POW / 14", 1), Effects.ReadyAgainAfter(3))
            .GearSituationId = Situations.Raids;
        Relic("white_glove", "White Glove", stars: 3, Any, "When a hero of the other player falls, the team recovers {0.amount:0%} of its health. Once a turn.", "heal", "EnemyDeath", Effects.HealShare("POW / 60"))
            .GearSituationId = Situations.Duels;
        Guard("safety_curtain", "Safety Curtain", stars: 4, "Takes {1:%} less damage.", "shield", "Always", Effects.Armour("POW / 50"), Effects.ShowsNumber("POW / 50"), Effects.LastsAllBattle(), Effects.Marks("shield"));
        Guard("trapdoor", "Trapdoor", stars: 3, "Every third turn all attackers lose {0:0%} of their charge.", "charge_drain", "TurnEnd", Effects.DischargeAll("POW / 40"), Effects.ReadyAgainAfter(3));

        Gambit("loaded_die", "Loaded Die", Fire, gems: 16, "Strikes every enemy for {0.amount:0%} of the team's health. Fire gems charge it.", "flame_all", Strike("POW / 18", 5));
        Gambit("lucky_wheel", "Lucky Wheel", Light, gems: 14, "Heals the team by {0:N0}. Light gems charge it.", "heal", Shorthand.Effect("HealPlayer(POW * 100)"));

        Gambit("brave_pawn", "Brave Pawn", Earth, gems: 12, "Strikes an enemy for {0.amount:%} of the team's health and holds all of them back for {1} turn. Earth gems charge it.", "leaf_strike",
            Strike("POW / 20", 1), Effects.DelayAll("1"));
        Gambit("three_cups", "Three Cups", Water, gems: 13, "Under them are {0.count:0} water gems and {1.multiply:0} hearts. Water gems charge it.", "shuffle",
            Effects.Turn("3 + POW / 8", Water), Effects.StartsSkill("three_cups_hearts", turns: 1, "2 + POW / 8"));
        // The effects of one skill would all change the same gems. This one leaves the new water gems alone.
        CreatedSkill("three_cups_hearts", "Three Cups", "Turns gems", "convert_health",
            Effects.Finds(Fire), Effects.Finds(Earth), Effects.Finds(Light), Effects.Finds(Dark), Effects.Picks("POW"), Effects.Turn("POW", Health));
        Gambit("last_domino", "Last Domino", Dark, gems: 15, "Knocks a row off the board and strikes every enemy for {1.amount:0%} of the team's health. Dark gems charge it.", "destroy_row",
            Effects.ClearRow(TargetPattern.r2), Strike("POW / 22", 5));
        Gambit("trump_card", "Trump Card", Fire, gems: 14, "Makes {0.count:0} gems power gems. Fire gems charge it.", "critical", Effects.MakePowerGems("3 + POW / 8", Any));
        Gambit("pinball_table", "Pinball Table", Currencies.Pinballs, "Strikes every enemy for {1.amount:%} of the team's health and makes {2.count:0} gems power gems. Costs a pinball, and the next one takes its time.", "flame_chain",
            Strike("POW / 40", 5), Effects.MakePowerGems("2 + POW / 14", Any));

        foreach (var affinity in new[] { Fire, Earth, Water, Light, Dark }) Scroll(affinity);
        Scroll("scroll_health", "Scroll of Hearts", stars: 3, Everybody, "Heals the team by {0:N0} at the end of each turn.", "heal_over_time", "TurnEnd", Shorthand.Effect("HealPlayer(POW * 5)"));
        Scroll("scroll_crown", "Scroll of Overtures", stars: 4, Everybody, "Every tenth turn {0.count:0} gems become power gems.", "charge_up", "TurnEnd", Effects.MakePowerGems("POW / 12", Any), Effects.ReadyAgainAfter(10));
        Scroll("scroll_mask", "Scroll of Masks", stars: 4, Everybody, "The team takes {0:%} less damage.", "shield", "Always", Bonus("DefensePercent({0})", "POW / 200"), Effects.LastsAllBattle());
    }

    private static SkillEffect Bonus(string effect, string share = Share) => Shorthand.Effect(effect.Replace("{0}", share, StringComparison.Ordinal));

    /// <summary>Strikes for a share of the team's health, whatever the enemy's armour, so that it keeps up with stronger enemies. Descriptions show {0.amount:%}.</summary>
    private static SkillEffect Strike(string share, int targets) => Shorthand.Effect($"DamageExact(pMHP * {share}, count={targets}, amount={share})");

    private static string NameOf(AffinityID affinity) => affinity.ToString().ToLowerInvariant();

    private void Target(string id, string name, string description, GearTargetType type, int whom) =>
        Data.GearTargets[id] = new(id, Text(name), Text(description), Data.GearTargets.Count, type, whom);

    /// <param name="affinity">The affinity of the heroes that it affects.</param>
    private Relic Relic(string id, string name, int stars, AffinityID affinity, string description, string icon, string triggers, params SkillEffect[] effects)
    {
        var skill = Skill(id, EffectNames[icon], description, icon, triggers, triggers == "Always" ? [.. effects, Effects.LastsAllBattle(), Effects.ShowsName()] : [.. effects, Effects.ShowsName()]);
        skill.InheritApplyHero = true;
        return Equipment(id, name, stars, "relics", affinity, EquipType.Relic);
    }

    /// <summary>Adds a relic for defenders, which other players fight.</summary>
    private void Guard(string id, string name, int stars, string description, string icon, string triggers, params SkillEffect[] effects)
    {
        var relic = Equipment(id, name, stars, "relics", Any, EquipType.Relic);
        (relic.SkillIds, relic.GearSituationId) = ([], Situations.Defences);
        relic.DefenderSkillIds = [EnemySkill(id, EffectNames[icon], description, icon, triggers, [.. effects, Effects.ShowsName()])];
    }

    /// <param name="gems">How many gems of the affinity charge it fully.</param>
    private void Gambit(string id, string name, AffinityID affinity, int gems, string description, string icon, params SkillEffect[] effects)
    {
        var skill = Skill(id, name, description, icon, "HeroTap, ChargePercentGreaterEqual(1)", [.. effects, Effects.ShowsName()]);
        (skill.ChargeAffinityId, skill.Initializers) = (affinity, [Shorthand.Effect($"SetHeroStat(CPG, value=1 / {gems})")]);
        Equipment(id, name, stars: 3, "gambits", Any, EquipType.Gambit).ActiveSkillId = id;
    }

    /// <param name="currency">A recharging currency. The skill needs no charge, but costs one unit.</param>
    private void Gambit(string id, string name, string currency, string description, string icon, params SkillEffect[] effects)
    {
        Skill(id, name, description, icon, $"HeroTap, CurrenciesBalance(currencies={currency}, compare=gte, value=1)", [Shorthand.Effect($"Spend(currency={currency})"), .. effects, Effects.ShowsName()]);
        Equipment(id, name, stars: 3, "gambits", Any, EquipType.Gambit).ActiveSkillId = id;
    }

    private Relic Equipment(string id, string name, int stars, string folder, AffinityID affinity, EquipType type) => Data.Relics[id] = Members.Complete(new Relic
    {
        RelicId = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/items/{folder}/{id}"), DisplayOrder = Data.Relics.Count, RarityId = stars,
        SkillIds = [id], GearSituationId = Situations.Everywhere, GearTargetId = affinity == Any ? Everybody : NameOf(affinity), EquipType = type,
        GenerationId = stars < 4 ? HeroTypes.FirstCast : HeroTypes.Stars, LevelCurveId = Growth.Short, SellBase = 100 * stars, SellGrowth = 20 * stars, SellCurrencyId = Currencies.Gold, FeedXpBase = 60 * stars, FeedXpGrowth = 12,
        PowerBase = 4 + 2 * stars, PowerGrowth = 0.25, PowerDisplayMultiplier = 10,
    });

    private void Scroll(AffinityID affinity) =>
        Scroll($"scroll_{NameOf(affinity)}", $"Scroll of {affinity}", stars: 2, NameOf(affinity), $"{affinity} heroes have {{0.amount:%}} more attack with gems.", "attack_up", "Always",
            Bonus("AllTeamPercent(1 + {0}, amount={0})", "POW / 40"), Effects.LastsAllBattle());

    /// <summary>Adds a scroll, which is used up by one battle.</summary>
    private void Scroll(string id, string name, int stars, string target, string description, string icon, string triggers, params SkillEffect[] effects)
    {
        Skill(id, EffectNames[icon], description, icon, triggers, [.. effects, Effects.ShowsName()]).InheritApplyHero = true;
        Data.Scrolls[id] = Members.Complete(new Scroll
        {
            ScrollId = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/items/scrolls/{id}"), DisplayOrder = Data.Scrolls.Count, RarityId = stars,
            SkillIds = [id], GearSituationId = Situations.Everywhere, GearTargetId = target, SellBase = 75 * stars, SellCurrencyId = Currencies.Gold, Power = 25, PowerDisplayMultiplier = 10,
        });
    }
}
