using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>All enemies, and the formations in which they stand.</summary>
public sealed class Enemies : CastChapter
{
    /// <summary>The formation of summoned enemies: behind the others, on both sides.</summary>
    private const string Wings = "wings";

    /// <summary>
    /// How important an enemy is: the camera introduces the most important new enemy of a wave, and heroes strike it first.
    /// Enemies without importance are never introduced, and bosses each time.
    /// </summary>
    private const int Unimportant = 0, Ordinary = 1, Special = 5;

    private const string Buttons = "0.2", Effect = "templates/battle/enemyEffect", Vanish = "templates/battle/death", BossVanish = "templates/battle/bossDeath";

    /// <summary>Enemies are added after the heroes, since the first hero is used as the game's mascot.</summary>
    public override void Revise()
    {
        Enemy("teapot_frog", "Teapot Frog", "It only ever wanted to be asked to tea.", Water, turns: 3)
            .Is(attack: (590, 60), health: (2_400, 630), defence: (20, 9))
            .Does("Top-Up", "Every third turn it pours itself a cup and heals {0.multiply:%} of its health.", "heal", "TurnEnd", StartsSkill(Refreshed, turns: 1, power: "0.08"), ReadyAgainAfter(3));
        Enemy("stove_boxer", "Stove Boxer", "It has never lost a fight, nor its temper, because it has never found it.", Fire, turns: 2)
            .Is(attack: (530, 58), health: (2_100, 555), defence: (30, 12))
            .Does("Heating Up", "Below half of its health it hits {0:%} harder.", "attack_up", "HealthPercentLess(0.5)", EnemyAttack("0.5"), LastsAllBattle(), Shows("attack_up"));
        Enemy("candle_ghost", "Candle Ghost", "It cries hot wax over things that happened long ago.", Light, turns: 3)
            .Is(attack: (470, 50), health: (1_700, 450), defence: (10, 4))
            .Does("Hot Wax", "With about every other attack, {0.count} gems are stuck in wax for {0.duration} turns.", "freeze", "SelfAttack", Petrify("2", turns: 3));
        Enemy("scissor_crab", "Scissor Crab", "The Cutter's tailor. It takes your measurements before it takes anything else.", Earth, turns: 2)
            .Is(attack: (510, 54), health: (2_300, 600), defence: (60, 21))
            .Does("Snip", "When it attacks, it cuts {0.count} gems out of the board.", "scissors", "SelfAttack", Clear("3"));
        Enemy("clockwork_goose", "Clockwork Goose", "It goes off at six, at noon, and whenever somebody laughs.", Light, turns: 4)
            .Is(attack: (730, 78), health: (2_000, 525), defence: (40, 15))
            .Does("Wind-Up", "Every fourth turn it hurries all attacks along by {0.amount} turn.", "extra_time", "TurnEnd", HurryAll("1"), ReadyAgainAfter(4));
        Enemy("thimble_knight", "Thimble Knight", "It guards a sewing box that has been empty for years.", Earth, turns: 3)
            .Is(attack: (550, 58), health: (2_600, 675), defence: (80, 27))
            .Does("Button Shield", "It takes {1:%} less damage.", "shield", "Always", Armour(Buttons), ShowsNumber(Buttons), LastsAllBattle(), Shows("shield"));
        Enemy("umbrella_bat", "Umbrella Bat", "It sleeps in the stand by the door and opens when it rains.", Dark, turns: 2, priority: Unimportant)
            .Is(attack: (370, 41), health: (1_500, 405), defence: (10, 4))
            .Does("Drip", "With about every other attack, {0.count} gems drip with poison for {0.amount} turns. Each hurts for {0.multiply:0.#}x its attack a turn.", "poison", "SelfAttack", Poison("2", "0.1", turns: 3));
        Enemy("pincushion", "Pincushion", "It would rather sleep. So would you, with that many pins in you.", Dark, turns: 4)
            .Is(attack: (650, 68), health: (2_900, 750), defence: (0, 0))
            .Does("Pins and Needles", "When gems strike it, its pins prick the team for {0.multiply:0.#}x its attack. Once a turn.", "reflect", "SelfDamaged", Strike("0.2"));

        Enemy("sock_wolf", "Sock Wolf", "A darned sock with odd buttons for eyes. Pull the right thread and it comes undone.", Dark, turns: 2)
            .Is(attack: (500, 52), health: (1_900, 495), defence: (15, 6))
            .Does("Loose Thread", "Below half of its health it hits {0:%} harder.", "attack_up", "HealthPercentLess(0.5)", EnemyAttack("0.6"), LastsAllBattle(), Shows("attack_up"));
        Enemy("matchbox_twins", "The Matchbox Twins", "A schemer and a clown in one box. They knock heads to light up.", Fire, turns: 3)
            .Is(attack: (610, 64), health: (2_000, 525), defence: (15, 6))
            .Does("Strike a Light", "Every third turn they burn the team for {0.multiply:0.#}x their attack.", "flame_strike", "TurnEnd", Strike("0.4"), ReadyAgainAfter(3));
        Enemy("popcorn_cart", "Runaway Popcorn Cart", "Nobody pushes it any more, and it is delighted.", Fire, turns: 3)
            .Is(attack: (510, 54), health: (2_500, 645), defence: (25, 9))
            .Does("Pop!", "When it attacks, it turns {0.count} gems into fire gems.", "convert_fire", "SelfAttack", Turn("4", Fire));
        Enemy("bathtub_walrus", "Admiral Bathtub", "He has never been to sea. The sea has never asked.", Water, turns: 4)
            .Is(attack: (690, 74), health: (3_000, 780), defence: (70, 22))
            .Does("Tin Hull", "He takes {1:%} less damage.", "shield", "Always", Armour("0.25"), ShowsNumber("0.25"), LastsAllBattle(), Shows("shield"));
        Enemy("soap_jelly", "Soap Jelly", "Whoever touches it is clean, and on the floor.", Water, turns: 2)
            .Is(attack: (430, 46), health: (1_700, 450), defence: (10, 4))
            .Does("Lather", "When it attacks, it turns {0.count} gems into water gems.", "convert_water", "SelfAttack", Turn("3", Water));
        Enemy("ink_squid", "The Critic", "Five quills, no mercy. He left before the end, as always.", Dark, turns: 3)
            .Is(attack: (580, 60), health: (2_100, 555), defence: (20, 8))
            .Does("Scathing Review", "Every third turn all heroes lose {0:%} of their charge.", "charge_drain", "TurnEnd", DischargeAll("0.15"), ReadyAgainAfter(3));
        Enemy("turnip_bouncer", "Turnip Bouncer", "Nobody gets past the rope. He cries easily, but only afterwards.", Earth, turns: 3)
            .Is(attack: (590, 60), health: (2_900, 750), defence: (60, 21))
            .Does("Not on the List", "He takes {1:%} less damage.", "shield", "Always", Armour("0.3"), ShowsNumber("0.3"), LastsAllBattle(), Shows("shield"));
        Enemy("rake_beetle", "Rake Beetle", "A bad-tempered gardener in red wellingtons.", Earth, turns: 2)
            .Is(attack: (510, 57), health: (2_000, 525), defence: (35, 14))
            .Does("Tidy Up", "When it attacks, it rakes {0.count} gems off the board.", "destroy_row", "SelfAttack", Clear("5"));
        Enemy("watering_elephant", "Watering Elephant", "Never forgets to water the painted flowers, and cannot think why they run.", Water, turns: 3)
            .Is(attack: (590, 62), health: (2_600, 665), defence: (45, 16))
            .Does("April Shower", "Every third turn it waters the board and turns {0.count} gems into water gems.", "convert_water", "TurnEnd", Turn("5", Water), ReadyAgainAfter(3));
        Enemy("sunflower_lion", "Sunflower Lion", "He got the part for his hair, and combs it with a garden fork.", Fire, turns: 3)
            .Is(attack: (610, 64), health: (2_100, 555), defence: (20, 8))
            .Does("Hair on Fire", "Every third turn his mane burns the team for {0.multiply:0.#}x his attack, and {1.count} gems catch fire.", "flame_sweep", "TurnEnd",
                Strike("0.3"), Turn("2", Fire), ReadyAgainAfter(3));
        Enemy("mirror_magpie", "Mirror Magpie", "The crown is stolen. So is the mirror. The price tags are still on.", Light, turns: 3)
            .Is(attack: (550, 60), health: (1_900, 495), defence: (20, 8))
            .Does("Look at You", "When gems strike it, it gives back {0.multiply:0.#}x its attack. Once a turn.", "reflect", "SelfDamaged", Strike("0.2"));
        Enemy("music_box_dancer", "Music Box Dancer", "One broken spring, and very much in earnest.", Light, turns: 4)
            .Is(attack: (650, 69), health: (2_200, 585), defence: (20, 8))
            .Does("Pirouette", "Every fourth turn she makes a hero dizzy: he is out for {0.amount} turns.", "stun", "TurnEnd", KnockOut(turns: 2), ReadyAgainAfter(4));
        Enemy("spotlight_idol", "Matinee Idol", "A spotlight who finds himself dazzling, and wears dark glasses against his own light.", Light, turns: 3)
            .Is(attack: (580, 62), health: (2_200, 580), defence: (35, 12))
            .Does("All Eyes on Him", "Every third turn he shines on {0.count} gems, which turn into light gems.", "convert_light", "TurnEnd", Turn("5", Light), ReadyAgainAfter(3))
            .Does("Dark Glasses", "He takes {1:%} less damage.", "shield", "Always", Armour("0.15"), ShowsNumber("0.15"), LastsAllBattle(), Shows("shield"));
        Enemy("prompter_shell", "The Prompter", "He has read every play, and whispers how it ends.", Water, turns: 4)
            .Is(attack: (690, 72), health: (2_800, 730), defence: (60, 20))
            .Does("How It Ends", "When he attacks, he gives the end away: all heroes lose {0:%} of their charge.", "charge_drain", "SelfAttack", DischargeAll("0.25"));
        Enemy("curtain_ghost", "Curtain Ghost", "It is afraid of its audience, and hides behind itself.", Dark, turns: 3, priority: Special)
            .Is(attack: (610, 64), health: (2_400, 630), defence: (30, 12))
            .Does("Behind the Folds", "Every third turn it pulls itself together and heals {0.multiply:%} of its health.", "heal", "TurnEnd", StartsSkill(Refreshed, turns: 1, power: "0.1"), ReadyAgainAfter(3))
            .Does("Borrowed Costume", "Below half of its health it dresses up as the Moth Queen and hits {1:%} harder.", "attack_up", "HealthPercentLess(0.5)", DressAs("moth_queen"), EnemyAttack("0.2"), LastsAllBattle(), Shows("attack_up"));
        Enemy("powder_moth", "Powder Moth", "She powders the Queen's wings, and the whole court sneezes.", Dark, turns: 3)
            .Is(attack: (570, 61), health: (1_900, 500), defence: (10, 4))
            .Does("Powder Cloud", "When she falls, the others have to sneeze, and attack {0} turn later.", "slow", "SelfDeath, EnemyCountGreaterEqual(1)", DelayAll("1"), CallsOut(AssetOf("templates/battle/achoo")));

        Enemy("moth_queen", "The Moth Queen", "She has eaten a moon, and has her eye on the lamps.", Dark, turns: 2, isBoss: true)
            .Is(attack: (690, 81), health: (7_400, 1_920), defence: (60, 21))
            .Does("Moonless Night", "Every third turn all heroes lose {0:%} of their charge.", "charge_drain", "TurnEnd", DischargeAll("0.3"), ReadyAgainAfter(3))
            .Does("Dust of Dreams", "With about every other attack, {0.count} gems are poisoned for {0.amount} turns. Each hurts for {0.multiply:0.#}x her attack a turn.", "shadow_all", "SelfAttack", Poison("3", "0.1", turns: 3));
        Enemy("jack_in_the_box", "Jack-in-the-Box", "Nobody remembers who wound him up, and he won't say.", Fire, turns: 3, isBoss: true)
            .Is(attack: (1_070, 125), health: (6_700, 1_740), defence: (70, 24))
            .Does("Surprise!", "Every fourth turn the Matchbox Twins jump out of his box.", "summon", "TurnEnd", Summon("matchbox_twins", 1, Wings), ReadyAgainAfter(4))
            .Does("Last Laugh", "Below a third of his health he knocks a hero out for {0.amount} turns. Once in 5 turns.", "stun", "TurnEnd, HealthPercentLess(0.33)", KnockOut(turns: 3), ReadyAgainAfter(5));
        Enemy("drum_whale", "The Drum Whale", "He has been wound up to believe that he is the whole parade.", Water, turns: 3, isBoss: true)
            .Is(attack: (1_300, 150), health: (8_600, 2_250), defence: (80, 27))
            .Does("On the Beat", "Every third turn he hurries all attacks along by {0.amount} turn.", "extra_time", "TurnEnd", HurryAll("1"), ReadyAgainAfter(3))
            .Does("Big Finish", "Below a third of his health he drums {0:%} harder.", "attack_up", "HealthPercentLess(0.33)", EnemyAttack("0.5"), LastsAllBattle(), Shows("attack_up"));
        Enemy("topiary_bear", "The Topiary Bear", "A hedge that was cut into a bear, badly, and resents it.", Earth, turns: 3, isBoss: true)
            .Is(attack: (1_090, 125), health: (9_400, 2_415), defence: (90, 30))
            .Does("Overgrown", "Every third turn he grows back {0.multiply:%} of his health.", "heal_over_time", "TurnEnd", StartsSkill(Refreshed, turns: 1, power: "0.08"), ReadyAgainAfter(3))
            .Does("Thorns", "When gems strike him, thorns prick the team for {0.multiply:0.#}x his attack. Once a turn.", "reflect", "SelfDamaged", Strike("0.1"));
        Enemy("chandelier_spider", "The Chandelier Spider", "An ageing diva of cut glass, who has come down to the audience.", Light, turns: 2, isBoss: true)
            .Is(attack: (960, 110), health: (9_000, 2_370), defence: (70, 24))
            .Does("Crystal Shower", "With about every other attack, {0.count} gems become glass for {0.duration} turns.", "freeze", "SelfAttack", Petrify("3", turns: 2))
            .Does("House Lights", "Every third turn she turns {0.count} gems into light gems.", "convert_light", "TurnEnd", Turn("8", Light), ReadyAgainAfter(3));
        Enemy("the_cutter", "The Cutter", "He wears what he has cut out as the lining of his cape.", Dark, turns: 2, isBoss: true)
            .Is(attack: (1_150, 140), health: (12_000, 3_030), defence: (100, 33))
            .Does("Cut!", "When he attacks, he cuts {0.count} gems out of the board.", "scissors", "SelfAttack", Clear("7"))
            .Does("Snip the Strings", "Every third turn he takes a hero off the stage for {0.amount} turns.", "stun", "TurnEnd", KnockOut(turns: 2), ReadyAgainAfter(3))
            .Does("The Missing Piece", "Below a third of his health he hits {0:%} harder.", "attack_up", "HealthPercentLess(0.33)", EnemyAttack("0.5"), LastsAllBattle(), Shows("attack_up"));
        Enemy("paper_dragon", "The Paper Dragon", "A thousand letters nobody answered, folded into one.", Fire, turns: 2, isBoss: true)
            .Is(attack: (1_170, 140), health: (19_500, 4_950), defence: (90, 30))
            .Does("Frenzy", "Below half of its health it hits {0:%} harder and its paper burns.", "burn", "HealthPercentLess(0.5)", EnemyAttack("0.6"), LastsAllBattle(), Shows("burn"))
            .Does("Breath of Lanterns", "Every fourth turn it breathes fire for {0.multiply:0.#}x its attack.", "flame_sweep", "TurnEnd", Strike("1.2"), ReadyAgainAfter(4));

        AddVariants();

        Data.EnemyFormations = [];
        Formation("one", (0, 0));
        Formation("two", (-2, 0), (2, 0));
        Formation(Wings, (-3.9, 4.8), (3.9, 4.8));
        Formation("three", (-2.7, 0), (0, 1), (2.7, 0));
        Formation("four", (-2.9, 0), (-1.2, 4.6), (0.9, 0), (4, 4.6));
        Formation("five", (-3.1, 0), (-2.1, 4.8), (0, 0), (2.1, 4.8), (3.1, 0));
    }

    /// <summary>Adds the variants that missions use.</summary>
    private void AddVariants()
    {
        foreach (var variant in Rules.Missions.Values.SelectMany(static mission => mission.Waves).SelectMany(static wave => wave.Enemies)
            .Select(static enemy => EnemyVariant.Parse(enemy.EnemyId)).Where(static variant => variant.Shift != 0).Distinct())
        {
            // The check reports the missions that name unknown enemies.
            if (Data.Enemies.GetValueOrDefault(variant.Enemy) is not { } enemy) continue;
            var shift = variant.Shift;
            Data.Enemies[variant.Id] = Members.Complete(new Enemy
            {
                EnemyId = variant.Id, HeroAssetId = enemy.HeroAssetId, HeroTypeIds = enemy.HeroTypeIds, SkillIds = enemy.SkillIds,
                Turn = enemy.Turn, InitialTurn = enemy.InitialTurn, FocusPriority = enemy.FocusPriority,
                EnemyFxAssetId = enemy.EnemyFxAssetId, DeathFxAssetId = enemy.DeathFxAssetId,
                Attack = Shifted(enemy.Attack, enemy.AttackGrowth), AttackGrowth = enemy.AttackGrowth,
                HealthAsDouble = Shifted(enemy.HealthAsDouble, enemy.HealthGrowth), HealthGrowth = enemy.HealthGrowth,
                Defense = Shifted(enemy.Defense, enemy.DefenseGrowth), DefenseGrowth = enemy.DefenseGrowth,
            });

            long Shifted(double value, double growth) => (long)Math.Round(value + shift * growth);
        }
    }

    /// <summary>Returns the id of the formation for this number of enemies.</summary>
    public static string FormationOf(int enemies) => Formations[enemies - 1];

    private static readonly string[] Formations = ["one", "two", "three", "four", "five"];

    /// <summary>Adds a formation. Places are in steps of 30 units from the middle of the stage; Z points away from the viewer.</summary>
    private void Formation(string id, params (double X, double Z)[] places) =>
        Data.EnemyFormations![id] = [.. places.Select(place => new EnemyFormation(id, place.X, place.Z, 0))];

    private EnemyBuilder Enemy(string id, string name, string description, AffinityID affinity, int turns, bool isBoss = false, int priority = Ordinary)
    {
        Character(id, name, description, affinity, "enemies").RarityId = isBoss ? 5 : priority switch { Unimportant => 2, Ordinary => 3, _ => 4 };
        return new(this, Data.Enemies[id] = Members.Complete(new Enemy
        {
            EnemyId = id, HeroAssetId = id, HeroTypeIds = isBoss ? [HeroTypes.Boss] : [], Turn = turns, InitialTurn = turns, FocusPriority = isBoss ? ConfigConstants.FocusBoss : priority,
            EnemyFxAssetId = AssetOf(Effect), DeathFxAssetId = AssetOf(isBoss ? BossVanish : Vanish),
        }));
    }

    /// <summary>Adds stats and skills to an enemy.</summary>
    private sealed record EnemyBuilder(Enemies Chapter, Enemy Enemy)
    {
        /// <summary>Sets the stats: the value at the first level, and what each further level adds.</summary>
        public EnemyBuilder Is((long Base, double Growth) attack, (double Base, double Growth) health, (long Base, double Growth) defence)
        {
            (Enemy.Attack, Enemy.AttackGrowth) = attack;
            (Enemy.HealthAsDouble, Enemy.HealthGrowth) = health;
            (Enemy.Defense, Enemy.DefenseGrowth) = defence;
            return this;
        }

        public EnemyBuilder Does(string name, string description, string icon, string triggers, params SkillEffect[] effects)
        {
            Enemy.SkillIds.Add(Chapter.EnemySkill($"{Enemy.EnemyId}_{Enemy.SkillIds.Count + 1}", name, description, icon, triggers, [.. effects, ShowsName()]));
            return this;
        }
    }
}
