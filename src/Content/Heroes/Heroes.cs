using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Effects;
using static QV.Content.HeroTypes;

namespace QV.Content;

/// <summary>All heroes that players can own.</summary>
public sealed class Heroes : CastChapter
{
    private const string Omens = "omens", Gloom = "0.3", HeldBack = "2";

    public override void Write()
    {
        // The first hero is used as the game's mascot.
        Character("guide", "Marlow", "The stage manager: a small, tired, kind mouse who knows every rope.", AffinityID.Clear, "heroes");

        foreach (var (id, first) in new[] { (Omens, "0"), (Level, "LVL"), (Knockout, "0"), (Charge, "0"), (Cooldown, "0") })
            Data.ExpressionVars[id] = new(id, ExprVarType.Hero) { DefaultValueExpression = Formula.Parse(first) };

        Hero("r1_fire_seer", "Cinder Poll", Fire, stars: 1, Mage, Beast)
            .Is("A sly vixen who reads fortunes under a crown of candles. They come true, if she has to see to it herself.")
            .HasAmbientEffect()
            .Grows(attack: (114, 19.5), health: (760, 54), recovery: (66, 6.5))
            .Leads("Crown of Candles", attack: "0.2")
            .Casts("Read the Flames", "Burns an enemy for {0.multiply:0.#}x attack. Each reading makes the next one hotter by 1x, up to 5 times.", "flame_strike", gems: 9,
                Strike($"8 + LVL / 8 + ${Omens}"), Adds(Omens, "1"), Limits(Omens, "5"));

        Hero("r2_fire_warden", "Tansy Wick", Fire, stars: 2, Warrior)
            .Is("Keeper of the ninth lantern. It has never gone out, and she never tells what became of the other eight.")
            .HasAmbientEffect()
            .Grows(attack: (177, 27), health: (1040, 70), recovery: (84, 8))
            .Leads("Follow the Lantern", attack: "0.3", health: "0.1")
            .Casts("Ninth Lantern", "Burns every enemy for {0.multiply:0.#}x attack and turns {1.count} gems into fire gems.", "lantern", gems: 14,
                Strike("7.9 + LVL / 10").ToAll(), Turn("5", Fire));

        Hero("r4_fire_artificer", "Bettina Brass", Fire, stars: 4, Rogue)
            .Is("A merry old tinker with rockets on her back. Most of them fly where she points.")
            .Grows(attack: (214, 37), health: (1180, 84), recovery: (88, 9))
            .Leads("Light the Fuse", attack: "0.45")
            .Casts("Lucky Rocket", "Strikes every enemy for {0.multiply:0.#}x attack. One time in four a second rocket goes off for {1.multiply:0.#}x.", "flame_all", gems: 13,
                Strike("8 + LVL / 10").ToAll(), StartsSkill("second_rocket", turns: 1, power: "6 + LVL / 12"))
            .HasPassive("Spare Parts", "One in four of her attacks gilds a fire gem.", "critical", "HeroWillAttack, Random(0.25)", MakePowerGems("1", Fire));
        Skill("second_rocket", "Second Rocket", "Goes off, or doesn't.", "flame_all", "OnInstance, Random(0.25)", Strike("POW").ToAll()).HideInUi = true;

        Hero("r1_earth_nomad", "Barnaby Husk", Earth, stars: 1, Warrior)
            .Is("A leaf-bearded wanderer under an acorn cap. He plants a tree wherever he has slept well.")
            .Grows(attack: (98, 16), health: (840, 60), recovery: (70, 7))
            .Leads("The Old Road", health: "0.2")
            .Casts("Seed Pouch", "Turns {0.count} gems into earth gems and heals the team for {1.multiply:0.#}x recovery.", "convert_earth", gems: 9,
                Turn("5", Earth), Heal("4 + LVL / 12"));

        Hero("r2_earth_warden", "Hazel Thornbury", Earth, stars: 2, Guard, Beast)
            .Is("A hedgehog gardener with shears as tall as herself. Nobody has stepped on her tulips twice.")
            .Grows(attack: (138, 24), health: (1120, 82), recovery: (72, 7))
            .Leads("Thorny Hedge", attack: "0.1", health: "0.3")
            .Casts("Garden Shears", "Cuts through the armour of an enemy for {0.multiply:0.#}x attack and clears the bottom row.", "leaf_pierce", gems: 12,
                Pierce("10 + LVL / 8"), ClearRow(TargetPattern.r0))
            .Counters("Weeding", "When an enemy curses gems, she pulls the curse out and strikes for {1.multiply:0.#}x attack.", "dispel", SkillTypeIds.Curse, Strike("2 + LVL / 30"));

        Hero("r4_earth_elder", "Old Grandroot", Earth, stars: 4, Guard)
            .Is("A giant who carries a sleeping village. He walks softly, and only downhill.")
            .HasAmbientEffect()
            .Grows(attack: (164, 28), health: (1260, 90), recovery: (90, 9))
            .Leads("All Under One Roof", health: "0.3")
            .Casts("Sleeping Village", "Puts off all attacks by {0} turn. The team takes {1.multiply:0%} less damage for {1.duration} turns.", "shield", gems: 20,
                DelayAll("1"), StartsSkill("under_his_roofs", turns: 2, power: "0.1 + LVL / 500"))
            .HasPassive("Deep Roots", "When the team falls below a third of its health, he heals {0.amount:%} of it. Once in 10 turns.", "revive",
                "TurnEnd, HealthPercentLess(0.33)", HealShare("0.1"), ReadyAgainAfter(10));
        CreatedSkill("under_his_roofs", "Under His Roofs", "The village takes the team in.", "shield", BlockDamage("POW"), Shows("shield"));

        Hero("r1_water_mage", "Ottoline Brook", Water, stars: 1, Healer, Beast)
            .Is("An otter who wears a wave as a hat. It has fish in it, and she knows them by name.")
            .Grows(attack: (94, 15), health: (700, 48), recovery: (84, 8.5))
            .Leads("Gentle Current", recovery: "0.3")
            .Casts("Hat Trick", "Heals the team for {0.multiply:0.#}x recovery and turns {1.count} gems into hearts.", "heal", gems: 9,
                Heal("3.5 + LVL / 20"), Turn("2", Health));

        Hero("r2_water_warden", "Captain Mallow", Water, stars: 2, Warrior, Beast)
            .Is("A stern heron in a diving helmet. He has been to the bottom of things and did not like it.")
            .Grows(attack: (146, 26), health: (1010, 73), recovery: (80, 8))
            .Leads("Steady Course", attack: "0.25", recovery: "0.2")
            .Casts("Depth Charge", "Strikes every enemy for {0.multiply:0.#}x attack and puts off their attacks by {1} turn.", "wave_all", gems: 14,
                Strike("6 + LVL / 10").ToAll(), DelayAll("1"));

        Hero("r4_water_tamer", "Marisol Reef", Water, stars: 4, Mage)
            .Is("A girl on a dragon of ribbons. She found it in a drawer, and it has followed her ever since.")
            .HasAmbientEffect()
            .Grows(attack: (206, 36), health: (1210, 86), recovery: (112, 12))
            .Leads("Tide and Tail", attack: "0.4", health: "0.1")
            .Casts("Ribbon Dragon", "Winds through {0.count} enemies for {0.multiply:0.#}x attack and turns all fire gems into water gems.", "wave_chain", gems: 14,
                Strike("7 + LVL / 10").To(3), TurnAll(Fire, Water))
            .HasPassive("Wet Whiskers", "The dragon licks the team at the end of each turn and heals {0.multiply:0.#}x recovery.", "heal_over_time",
                "TurnEnd", Heal("0.3 + LVL / 200"));

        Hero("r1_light_guardian", "Sir Pennywhistle", Light, stars: 1, Guard)
            .Is("A very small knight under a bell, behind a very large shield. Knock before you strike.")
            .Grows(attack: (90, 15), health: (900, 65), recovery: (64, 6))
            .Leads("Ring and Rise", health: "0.2")
            .Casts("Very Large Shield", "The team takes {0.multiply:0%} less damage for {0.duration} turns.", "defence_up", gems: 10,
                StartsSkill("very_large_shield", turns: 3, power: "0.3 + LVL / 500"))
            .Counters("Wake-Up Bell", "When an enemy knocks heroes out, he rings them awake and strikes for {2.multiply:0.#}x attack.", "bell", SkillTypeIds.Stun,
                StartsSkill("wide_awake", turns: 1, power: "0").OnEachHero(), Strike("2 + LVL / 30"));
        CreatedSkill("very_large_shield", "Very Large Shield", "Hides the whole team.", "shield", BlockDamage("POW"), Shows("shield"));
        CreatedSkill("wide_awake", "Wide Awake", "Is back on stage.", "bell", Revive());

        Hero("r2_light_zealot", "Oriel Dawn", Light, stars: 2, Healer)
            .Is("She wears the sunrise and draws the night aside. She is never late, and always a little early.")
            .Grows(attack: (132, 22), health: (960, 68), recovery: (98, 10))
            .Leads("Early Light", attack: "0.15", recovery: "0.35")
            .Casts("Draw the Night Aside", "Turns all dark gems into light gems, lifts every curse and heals the team for {2.multiply:0.#}x recovery.", "sunbeam_sweep", gems: 13,
                Dispel(SkillTypeIds.Curse), TurnAll(Dark, Light), Heal("3.5 + LVL / 18"));

        Hero("r4_light_duellist", "Lucien Sparrow", Light, stars: 4, Rogue, Beast)
            .Is("A vain songbird fencer with a cape of mirrors. He has never lost a duel that anybody saw.")
            .Grows(attack: (232, 41), health: (1150, 81), recovery: (90, 9))
            .Leads("Applause, Please", attack: "0.45")
            .Casts("Hall of Mirrors", "Pierces an enemy for {0.multiply:0.#}x attack. Then his own attack with gems is {1.multiply:%} higher for {1.duration} turns.", "sunbeam_pierce", gems: 12,
                Pierce("20 + LVL / 3"), StartsSkill("admired", turns: 3, power: "0.5"))
            .HasPassive("Encore", "When an enemy falls, his attack with gems is {0.amount:0%} higher for the next {1.amount} turns. Once in 3 turns.", "attack_up",
                "EnemyDeath", OwnAttack("0.25 + LVL / 400"), LastsAfterThisTurn(2));
        CreatedSkill("admired", "Admired", "Fences better when he can see himself.", "attack_up", OwnAttack("POW"), Shows("attack_up"));

        Hero("r1_dark_moth", "Pip Moonmoth", Dark, stars: 1, Mage)
            .Is("A shy child in a moth costume much too big. The dust that comes off it is real.")
            .HasAmbientEffect()
            .Grows(attack: (120, 21), health: (790, 56), recovery: (64, 6.5))
            .Leads("Small Wings", attack: "0.2")
            .Casts("Moth Dust", "Makes every enemy itch for {0.multiply:0.#}x attack, {0.duration} turns in a row.", "poison", gems: 10,
                StartsSkill("moth_cloud", turns: 3, power: "3 + LVL / 9"));
        CreatedSkill("moth_cloud", "Moth Dust", "Itches.", "poison", StartsOnEachEnemy("moth_dust", "POW"), Lasts(3));
        CreatedSkill("moth_dust", "Moth Dust", "Itches.", "poison", Strike("POW"), Lasts(3), Marks("poison"));

        Hero("r2_dark_warden", "Nettie Shade", Dark, stars: 2, Rogue)
            .Is("A marionette who holds her own strings. She will hold yours too, if you let her.")
            .Grows(attack: (156, 28), health: (900, 63), recovery: (74, 7))
            .Leads("My Own Strings", attack: "0.35")
            .Casts("Pull the Strings", "Strikes an enemy for {0.multiply:0.#}x attack and holds it back for {1} turns.", "shadow_strike", gems: 11,
                StartsSkill("on_her_strings", turns: 1, power: "12 + LVL / 8").OnOneEnemy(), ShowsNumber(HeldBack));
        CreatedSkill("on_her_strings", "On Her Strings", "Moves when she says so.", "shadow_strike", Strike("POW"), DelayOne(HeldBack));

        Hero("r4_dark_herald", "Corvin Quill", Dark, stars: 4, Mage, Beast)
            .Is("A crow who writes bad news with his own feather. He regrets to inform you.")
            .Grows(attack: (222, 39), health: (1220, 88), recovery: (98, 10))
            .Leads("Headlines", attack: "0.4", recovery: "0.15")
            .Casts("Bad News", "Strikes every enemy for {0.multiply:0.#}x attack and makes them {1.multiply:%} weaker for {1.duration} turns.", "feather", gems: 14,
                Strike("15 + LVL / 5").ToAll(), StartsSkill("bad_news", turns: 3, power: Gloom).OnEachEnemy())
            .HasPassive("Special Edition", "In raids his attack with gems is {0.amount:0%} higher.", "attack_up", "Always", OwnAttack("0.3 + LVL / 300"), LastsAllBattle()).In(Situations.Raid);
        CreatedSkill("bad_news", "Disheartened", "Attacks with less conviction.", "attack_down", EnemyAttack($"-{Gloom}"), Marks("attack_down"));

        Defence(Fire, "defend_fire", "Hot Reception", "Every third turn the team burns for {0.multiply:0.#}x attack.", "flame_sweep", Strike("1.5"), ReadyAgainAfter(3));
        Data.EnemySkills[EnemySkill(Refreshed, "Refreshed", "Feels better.", "heal", "OnInstance", HealEnemy("POW"))].HideInUi = true;
        Defence(Earth, "defend_earth", "Home Ground", "Every third turn the defenders heal {0.multiply:%} of their health.", "leaf_all",
            StartsSkill(Refreshed, turns: 1, power: "0.1").OnEachEnemy(), ReadyAgainAfter(3));
        Defence(Water, "defend_water", "Cold Shower", "Every third turn the heroes lose {0:%} of their charge.", "wave_sweep", DischargeAll("0.25"), ReadyAgainAfter(3));
        Defence(Light, "defend_light", "Blinding Entrance", "Every fourth turn a hero is knocked out for {0.amount} turns.", "blind", KnockOut(turns: 3), ReadyAgainAfter(4));
        Defence(Dark, "defend_dark", "Stage Fright", "Every third turn {0.count} gems are cursed for {0.amount} turns. Each hurts for {0.multiply:0.#}x attack a turn.", "shadow_sweep", Poison("3", "0.1", turns: 3), ReadyAgainAfter(3));

        LanternNight();
        AddPermanentEventSkill();
    }

    private void LanternNight()
    {
        const string id = "lantern_night", hero = "r2_fire_warden";
        Data.EventSkillTypes[id] = new(id, Text("Lantern Night"), AssetOf("pictures/icons/skills/lantern"), 0);
        Skill(id, "Lantern Night", "Her attack with gems is {0.amount:%} higher while the lanterns are out.", "lantern", "Always", OwnAttack("0.5"), LastsAllBattle());
        Data.HeroEventSkills[hero] = [new(hero, [id], "", "", [Festivals.Matinee], EventPhases.Main, [id])];
    }

    /// <summary>Adds an event skill that belongs to no event, so that it is always active.</summary>
    private void AddPermanentEventSkill()
    {
        const string id = "of_the_house", hero = "r1_light_guardian";
        Data.EventSkillTypes[id] = new(id, Text("Of the House"), AssetOf("pictures/icons/skills/bell"), 1);
        Skill(id, "Doorman", "He is on duty whatever is played: the team takes {0.amount:%} less damage.", "bell", "Always", BlockDamage("0.05"), LastsAllBattle());
        Data.HeroEventSkills[hero] = [new(hero, [id], "", "", [], EventPhases.Main, [id])];
    }

    /// <summary>Adds the skill that all heroes of an affinity have when they defend against other players.</summary>
    private void Defence(AffinityID affinity, string id, string name, string description, string icon, params SkillEffect[] effects)
    {
        Data.EnemySkills[EnemySkill(id, name, description, icon, "TurnEnd", [.. effects, ShowsName()])].Types.Add(SkillTypeIds.Defence);
        foreach (var hero in Data.Heroes.Values.Where(hero => hero.AffinityId == affinity)) hero.DefenderSkillIds.Add(id);
    }

    private HeroBuilder Hero(string id, string name, AffinityID affinity, int stars, params int[] types)
    {
        var hero = Character(id, name, "", affinity, "heroes");
        (hero.RarityId, hero.MaxRarityId, hero.HideInUi) = (stars, Math.Min(stars + 3, 6), false);
        hero.HeroTypeIds = [.. types];
        hero.GenerationId = stars < 4 ? FirstCast : Stars;
        hero.HeroLevelCurveId = stars switch { 1 => Growth.Short, 2 => Growth.Middle, _ => Growth.Long };
        hero.HeroPvpTypeId = types.Contains(Healer) ? Growth.Helper : Growth.Fighter;
        hero.AwakeningMaxLevel = Growth.Awakenings;
        (hero.SellBase, hero.SellGrowth) = (100 * stars, 25 * stars);
        (hero.FeedXpBase, hero.FeedXpGrowth) = (80 * stars, 15);
        (hero.AffinityXpBase, hero.AffinityXpGrowth) = (120 * stars, 22);
        return new(this, hero);
    }

    /// <summary>Adds stats and skills to a hero.</summary>
    private sealed record HeroBuilder(Heroes Chapter, Hero Hero)
    {
        private Skill? _last;

        public HeroBuilder Is(string description)
        {
            Hero.Description = Text(description);
            return this;
        }

        /// <summary>Shows an ambient effect around the hero: the template with the hero's id.</summary>
        public HeroBuilder HasAmbientEffect()
        {
            Chapter.Data.HeroAssets[Hero.HeroId!].AmbientFxAssetPath = $"templates/ambient/{Hero.HeroId}";
            return this;
        }

        /// <summary>Sets the stats: the value at the first level, and what each further level adds.</summary>
        public HeroBuilder Grows((int Base, double Growth) attack, (int Base, double Growth) health, (int Base, double Growth) recovery)
        {
            (Hero.AttackBase, Hero.AttackGrowth) = attack;
            (Hero.HealthBase, Hero.HealthGrowth) = health;
            (Hero.RecoveryBase, Hero.RecoveryGrowth) = recovery;
            return this;
        }

        /// <summary>Sets the leader skill, a bonus for all heroes of the same affinity.</summary>
        public HeroBuilder Leads(string name, string? attack = null, string? health = null, string? recovery = null)
        {
            List<(SkillEffect Effect, string Text)> bonuses = [];
            if (attack is not null) bonuses.Add((TeamAttack(attack), $"{{{bonuses.Count}.amount:%}} more attack with gems"));
            if (health is not null) bonuses.Add((TeamHealth(health), $"{{{bonuses.Count}:%}} more health"));
            if (recovery is not null) bonuses.Add((TeamRecovery(recovery), $"{{{bonuses.Count}:%}} more recovery"));
            bonuses[0].Effect.Affinity = Hero.AffinityId;
            var icon = attack is not null ? "attack_up" : health is not null ? "defence_up" : "heal_over_time";
            var skill = Add("leader", name, $"As the leader: {{0.affinity}} heroes have {string.Join(" and ", bonuses.Select(bonus => bonus.Text))}.", icon, "Leadership", [.. bonuses.Select(bonus => bonus.Effect)]);
            skill.ApplyHeroAffinity = [Hero.AffinityId];
            Hero.LeaderSkillId = skill.SkillId!;
            return this;
        }

        /// <param name="gems">How many gems of the hero's affinity charge it fully.</param>
        public HeroBuilder Casts(string name, string description, string icon, int gems, params SkillEffect[] effects)
        {
            var skill = Add("active", name, description, icon, "HeroTap, ChargePercentGreaterEqual(1)", [.. effects, ShowsName()]);
            skill.Initializers = [Shorthand.Effect($"SetHeroStat(CPG, value=1 / {gems})"), Shorthand.Effect($"SetVar({Level}, value=LVL)")];
            skill.Types.Add(SkillTypeIds.Active);
            Hero.ActiveSkillId = skill.SkillId!;
            return this;
        }

        /// <summary>Adds a passive skill, which fires on its triggers.</summary>
        public HeroBuilder HasPassive(string name, string description, string icon, string triggers, params SkillEffect[] effects)
        {
            Hero.AdditionalSkillIds.Add(Add($"passive_{Hero.AdditionalSkillIds.Count + 1}", name, description, icon, triggers, triggers == "Always" ? effects : [.. effects, ShowsName()]).SkillId!);
            return this;
        }

        /// <summary>Adds a passive skill that ends skills of a type when an enemy uses one.</summary>
        public HeroBuilder Counters(string name, string description, string icon, string skillType, params SkillEffect[] effects)
        {
            var skill = Add($"counter_{Hero.CounterSkillIds.Count + 1}", name, description, icon, $"EnemySkillActivated({skillType})", [Dispel(skillType), .. effects, ShowsName()]);
            skill.CounterTypes = [skillType];
            Hero.CounterSkillIds.Add(skill.SkillId!);
            return this;
        }

        /// <summary>Limits the last skill to this situation.</summary>
        public HeroBuilder In(string situation)
        {
            _last!.SituationIds = [situation];
            return this;
        }

        private Skill Add(string kind, string name, string description, string icon, string triggers, SkillEffect[] effects)
        {
            var id = $"{Hero.HeroId}_{kind}";
            _last = Chapter.Skill(id, name, description, icon, triggers, effects);
            _last.SkillId = id;
            return _last;
        }
    }
}
