using QV.Config;
using static QV.Config.AffinityID;
using static QV.Config.RaidBossObjectiveType;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The raid bosses: enemies that many players fight together, each with tricks that the campaign doesn't have.</summary>
public sealed class Raids : CastChapter
{
    public const string PaperDragon = "raid_paper_dragon", MothQueen = "raid_moth_queen", DrumWhale = "raid_drum_whale";

    private const string Levels = "raid_levels", Even = "raid_even", Damage = "raid_damage", Display = "templates/battle/raidBoss";
    private const int HighestLevel = 50;

    /// <summary>Raid bosses borrow the look of enemies, which are written in this phase too.</summary>
    public override void Revise()
    {
        Data.RaidBossCurves[Levels] = [.. Enumerable.Range(0, HighestLevel).Select(static level => new RaidBossCurve(Levels, level, level))];
        Data.RaidBossCurves[Even] = [.. Enumerable.Range(0, HighestLevel).Select(static level => new RaidBossCurve(Even, level, 0))];
        Data.RaidBossCurves[Damage] = [new(Damage, 0, 0), new(Damage, 5_000, 1), new(Damage, 20_000, 3), new(Damage, 80_000, 7), new(Damage, 400_000, 15)];

        Objective(Participation, "You were there", "Everybody who fought is paid.");
        Objective(FirstStrike, "First strike", "For whoever dares to begin.");
        Objective(MostDamage, "Most damage", "For the best of all who fight.");
        Objective(LastStrike, "Last strike", "For whoever ends it.");
        Objective(DamageThreshold, "A quarter of the work", "For everybody who does a quarter of the damage.").ThresholdPercentage = 0.25;
        Objective(Rally, "Good company", "For everybody, when a friend answers the call.");
        Objective(HighScore, "High score", "The more damage in one battle, the more gold.").ObjectiveCurveId = Damage;

        Boss(PaperDragon, "The Paper Dragon", "paper_dragon", Places.PaperDragon, stage: "grand_theatre", Music.Raid, turns: 3)
            .Is(attack: (420, 90), health: (20_000, 16_000), defence: (20, 8))
            .Fights(seconds: 90, players: 10, hours: 24)
            .Does("Origami", "Every third turn it folds {0.count} gems into fire gems.", "convert_fire", "TurnEnd", Turn("6", Fire), ReadyAgainAfter(3))
            .Does("Thousand Letters", "When it attacks, letters cover {0.count} gems for {0.duration} turns.", "freeze", "SelfAttack", Petrify("4", turns: 2))
            .Does("Burnt Edges", "Below half of its health it hits {0:%} harder.", "burn", "HealthPercentLess(0.5)", EnemyAttack("0.5"), LastsAllBattle(), Shows("burn"))
            .Pays(Participation, (Currencies.Gold, 600, 150), (Currencies.Honor, 20, 5))
            .Pays(DamageThreshold, (Currencies.RaidTickets, 2, 0))
            .Pays(Rally, (Currencies.Honor, 20, 5))
            .Pays(MostDamage, (Currencies.Gems, 10, 1))
            .Pays(LastStrike, (Currencies.PotionOf(Fire), 2, 1));
        Boss(DrumWhale, "The Drum Whale", "drum_whale", Places.PaperDragon, stage: "tide_pool", Music.Raid, turns: 2)
            .Is(attack: (380, 80), health: (9_000, 9_000), defence: (40, 12))
            .Fights(seconds: 0, players: 5, hours: 12)
            .Does("Tide of Drums", "When it attacks, it washes {0.count} gems off the board.", "scissors", "SelfAttack", Clear("7"))
            .Does("Thick Skin", "It takes {1:%} less damage.", "shield", "Always", Armour("0.2"), ShowsNumber("0.2"), LastsAllBattle(), Shows("shield"))
            .Does("Crescendo", "Every fourth turn it drums for {0.multiply:0.#}x its attack.", "flame_sweep", "TurnEnd", Strike("0.8"), ReadyAgainAfter(4))
            .Pays(Participation, (Currencies.Gold, 400, 100), (Currencies.Honor, 15, 5))
            .Pays(FirstStrike, (Currencies.PotionOf(Water), 1, 1))
            .Pays(LastStrike, (Currencies.Gems, 8, 1));
        Boss(MothQueen, "The Moth Queen's Ball", "moth_queen", Places.PaperDragon, stage: "moonlit_meadow", Music.Raid, turns: 3)
            .Is(attack: (300, 60), health: (1_000_000, 0), defence: (0, 0))
            .Fights(seconds: 60, players: 50, hours: 48, isScored: true)
            .Does("Last Dance", "Every third turn all heroes lose {0:%} of their charge.", "charge_drain", "TurnEnd", DischargeAll("0.25"), ReadyAgainAfter(3))
            .Does("Moth Dust", "When she attacks, {0.count} gems are poisoned for {0.duration} turns. Each hurts for {0.multiply:0.#}x her attack a turn.", "poison", "SelfAttack", Poison("3", "0.1", turns: 2))
            .Pays(HighScore, (Currencies.Gold, 300, 400));
    }

    private RaidBossObjective Objective(RaidBossObjectiveType type, string name, string details) =>
        Data.RaidBossObjectives[IdOf(type)] = new(IdOf(type), type, Text(name), Data.RaidBossObjectives.Count, Text(details));

    private static string IdOf(RaidBossObjectiveType type) => $"raid_{type}";

    /// <param name="like">The enemy that lends its look.</param>
    private BossBuilder Boss(string id, string name, string like, string activity, string stage, string music, int turns)
    {
        var enemy = Data.Enemies[like];
        return new(this, Data.RaidBosses[id] = Members.Complete(new RaidBoss
        {
            RaidBossId = id, RaidBossActivityId = activity, Display = Text(name), HeroAssetId = enemy.HeroAssetId, EnemyFxAssetId = enemy.EnemyFxAssetId, DeathFxAssetId = enemy.DeathFxAssetId,
            HeroTypeIds = enemy.HeroTypeIds, EnemyFormationId = Enemies.FormationOf(1), EnvironmentAssetId = stage, MusicAssetId = music, Turn = turns, InitialTurn = turns,
            AffinityPercentageInitial = [1, 1, 1, 1, 1, 1], AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1],
            AttackCurveId = Levels, DefenseCurveId = Levels, HealthCurveId = Levels, BattleAssetId = AssetOf(Display),
        }));
    }

    private sealed record BossBuilder(Raids Chapter, RaidBoss Boss)
    {
        /// <summary>Sets the stats: the value at the first level, and what each further level adds.</summary>
        public BossBuilder Is((long Base, double Growth) attack, (double Base, double Growth) health, (long Base, double Growth) defence)
        {
            (Boss.Attack, Boss.AttackGrowth) = attack;
            (Boss.HealthAsDouble, Boss.HealthGrowth) = health;
            (Boss.Defense, Boss.DefenseGrowth) = defence;
            return this;
        }

        /// <param name="seconds">The time for the moves of one battle. 0 if it lasts until the team has fallen.</param>
        /// <param name="hours">The time until the boss escapes.</param>
        /// <param name="isScored">Whether it can't be defeated, and players compete for the most damage.</param>
        public BossBuilder Fights(double seconds, int players, int hours, bool isScored = false)
        {
            (Boss.BattleTimerSeconds, Boss.MaxParticipants, Boss.LifespanSeconds) = (seconds, players, hours * 60 * 60);
            if (isScored) Boss.IsHighScoreMode = true;
            return this;
        }

        public BossBuilder Does(string name, string description, string icon, string triggers, params SkillEffect[] effects)
        {
            Boss.SkillIds.Add(Chapter.EnemySkill($"{Boss.RaidBossId}_{Boss.SkillIds.Count + 1}", name, description, icon, triggers, [.. effects, ShowsName()]));
            return this;
        }

        /// <summary>Adds an objective, and the currencies that it pays: the amount at the first level, and what each further level adds.</summary>
        public BossBuilder Pays(RaidBossObjectiveType objective, params (string Currency, double Base, double Growth)[] rewards)
        {
            var id = $"{Boss.RaidBossId}_{objective}";
            Boss.ObjectiveIds.Add(IdOf(objective));
            Boss.RewardIds.Add(id);
            // The gold for a high score grows with the damage instead.
            Chapter.Data.RaidBossRewards[id] = [.. rewards.Select(reward => new RaidBossReward(id, LootItemType.Currency, reward.Currency, reward.Growth, objective == HighScore ? Even : Levels, reward.Base))];
            return this;
        }
    }
}
