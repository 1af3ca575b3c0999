using QV.Config;
using static QV.Config.AffinityID;
using static QV.Config.RaidBossObjectiveType;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The raid bosses: enemies that many players fight together, each with tricks that the campaign doesn't have.</summary>
public sealed class Raids : CastChapter
{
    public const string PaperDragon = "raid_paper_dragon", MothQueen = "raid_moth_queen", DrumWhale = "raid_drum_whale", SockWolf = "raid_sock_wolf",
        ChandelierSpider = "raid_chandelier_spider",
        NightOrchestra = "night_orchestra";

    private const string Growing = "raid_levels", Attack = "raid_attack", Health = "raid_health", TimedHealth = "raid_timed_health", Even = "raid_even", Damage = "raid_damage",
        Display = "templates/battle/raidBoss", Row = "templates/raidBosses/row";

    /// <summary>Above the highest level of players, since frenzied bosses are stronger.</summary>
    private const int HighestLevel = 110;

    /// <summary>Raid bosses borrow the look of enemies, which are written in this phase too.</summary>
    public override void Revise()
    {
        Curve(Growing, static level => level);
        Curve(Even, static _ => 0);
        Curve(Attack, RaidStrength.AttackAt);
        Curve(Health, RaidStrength.HealthAt);
        Curve(TimedHealth, RaidStrength.TimedHealthAt);
        Data.RaidBossCurves[Damage] = [new(Damage, 0, 0), new(Damage, 5_000, 1), new(Damage, 20_000, 3), new(Damage, 80_000, 7), new(Damage, 400_000, 15),
            new(Damage, 2_000_000, 40), new(Damage, 20_000_000, 60), new(Damage, 200_000_000, 80), new(Damage, 2_000_000_000, 100)];
        Rarity("gold", "Golden Treasure");
        Rarity("platinum", "Platinum Treasure");
        Rarity("ruby", "Ruby Treasure");
        Data.RaidBossNotifications["usual"] = new("usual", toastPriority: 1);
        Data.RaidBossNotifications["great"] = new("great", toastPriority: 2);

        Objective(Participation, "You were there", "For everybody who has fought.", "sword_cross");
        Objective(FirstStrike, "First strike", "For whoever dares to begin.", "search");
        Objective(Rally, "Good company", "For everybody, when a friend answers the call.", "megaphone");
        Objective(DamageThreshold, "A quarter of the work", "For everybody who does a quarter of the damage.", "attack").ThresholdPercentage = 0.25;
        Objective(OverkillThreshold, "More than enough", "For a last strike with a twentieth of its health to spare.", "power").ThresholdPercentage = 0.05;
        Objective(LastStrike, "Last strike", "For whoever ends it.", "target");
        Objective(MostDamage, "Most damage", "For the best of all who fight.", "trophy");
        Objective(HighScore, "High score", "The more damage in one battle, the more gold.", "crown").ObjectiveCurveId = Damage;

        WriteProps();
        WriteMatinee();
        foreach (var (index, boss) in Data.RaidBosses.Values.Index())
            Data.DebugRaidBossOptions[boss.RaidBossId] = new(boss.RaidBossId, index, [1, 5, Data.RaidBossCurves[boss.HealthCurveId].Count]);
    }

    /// <summary>The bosses of every day.</summary>
    private void WriteProps()
    {
        Boss(DrumWhale, "Drum Whale", "drum_whale", Places.Props, stage: "tide_pool", Music.Raid, turns: 2)
            .Fights(seconds: 0, players: 5, hours: 12)
            .Does("Tide of Drums", "When he attacks, he washes {0.count} gems off the board.", "scissors", "SelfAttack", Clear("7"))
            .Does("Thick Skin", "Takes {1:%} less damage.", "shield", "Always", Armour("0.2"), ShowsNumber("0.2"), LastsAllBattle(), Shows("shield"))
            .Does("Crescendo", "Every fourth turn he drums for {0.multiply:0.#}x his attack.", "flame_sweep", "TurnEnd", Strike("0.8"), ReadyAgainAfter(4))
            .Pays(Participation, (Currencies.Gold, 400, 100), (Currencies.Honor, 15, 5))
            .Pays(FirstStrike, (Currencies.PotionOf(Water), 1, 0.2))
            .Pays(Rally, (Currencies.Honor, 10, 2))
            .Pays(LastStrike, (Currencies.Gems, 8, 0.2))
            .Pays(MostDamage, LootItemType.Scroll, "scroll_health");
        Boss(SockWolf, "Loose Sock", "sock_wolf", Places.Props, stage: "carpet_alley", Music.Raid, turns: 2)
            .Is("gold", strength: 0.6).Fights(seconds: 0, players: 1, hours: 3)
            .Does("Hole in the Toe", "When it attacks, {0.count} gems fall through.", "scissors", "SelfAttack", Clear("5"))
            .Does("Odd One Out", "Every third turn it bites for {0.multiply:0.#}x its attack.", "burn", "TurnEnd", Strike("0.6"), ReadyAgainAfter(3))
            .Pays(Participation, (Currencies.Gold, 300, 60))
            .Pays(OverkillThreshold, (Currencies.RaidTickets, 1, 0.05));
        Boss(ChandelierSpider, "Chandelier Spider", "chandelier_spider", Places.Props, stage: "attic_of_stars", Music.Raid, turns: 3)
            // She strikes so seldom that a battle without a clock takes half an hour.
            .Is("platinum", strength: 2.4).Fights(seconds: 90, players: 30, hours: 20).IsForGuilds()
            .Does("Crystal Web", "When she attacks, a web covers {0.count} gems for {0.duration} turns.", "freeze", "SelfAttack", Petrify("4", turns: 2))
            .Does("Lights Out", "Every third turn all heroes lose {0:%} of their charge.", "charge_drain", "TurnEnd", DischargeAll("0.15"), ReadyAgainAfter(3))
            .Pays(Participation, (Currencies.Gold, 500, 120), (Currencies.Honor, 25, 5))
            .Pays(DamageThreshold, (Currencies.RaidTickets, 2, 0.05))
            .Pays(MostDamage, LootItemType.Relic, "snow_globe");

        Orchestra("raid_night_harp", "Night Harp", "music_box_dancer")
            .Does("Encore", "Every fourth turn she dances for {0.multiply:0.#}x her attack.", "flame_sweep", "TurnEnd", Strike("0.7"), ReadyAgainAfter(4))
            .Pays(Participation, (Currencies.Gold, 200, 50));
        Orchestra("raid_night_bass", "Night Bass", "jack_in_the_box")
            .Does("Out of the Box", "When he attacks, he throws {0.count} gems off the board.", "scissors", "SelfAttack", Clear("6"))
            .Pays(Participation, (Currencies.Gold, 250, 60), (Currencies.Honor, 10, 3));
        Orchestra("raid_night_timpani", "Night Timpani", "matchbox_twins")
            .Does("Two Heads", "Below half of their health they hit {0:%} harder.", "burn", "HealthPercentLess(0.5)", EnemyAttack("0.4"), LastsAllBattle(),
                Shows("burn"))
            .Pays(Participation, (Currencies.Gold, 350, 80), (Currencies.Gems, 5, 0.1))
            .Pays(LastStrike, LootItemType.Relic, "music_box");
        Data.MultiBosses[NightOrchestra] = new(NightOrchestra, ["raid_night_harp", "raid_night_bass", "raid_night_timpani"],
            AssetOf("templates/raidBosses/plate"));
    }

    /// <summary>The bosses of the dragon's matinee.</summary>
    private void WriteMatinee()
    {
        Boss(PaperDragon, "Paper Dragon", "paper_dragon", Places.PaperDragon, stage: "grand_theatre", Music.Raid, turns: 3)
            .Is("ruby", strength: 1.25).Fights(seconds: 90, players: 10, hours: 24)
            .Does("Origami", "Every third turn it folds {0.count} gems into fire gems.", "convert_fire", "TurnEnd", Turn("6", Fire), ReadyAgainAfter(3))
            .Does("Thousand Letters", "When it attacks, letters cover {0.count} gems for {0.duration} turns.", "freeze", "SelfAttack", Petrify("4", turns: 2))
            .Does("Burnt Edges", "Below half of its health it hits {0:%} harder.", "burn", "HealthPercentLess(0.5)", EnemyAttack("0.5"), LastsAllBattle(),
                Shows("burn"))
            .Pays(Participation, (Currencies.Gold, 600, 150), (Currencies.Honor, 20, 5))
            .Pays(DamageThreshold, (Currencies.RaidTickets, 2, 0.05))
            .Pays(Rally, (Currencies.Honor, 20, 5))
            .Pays(LastStrike, (Currencies.PotionOf(Fire), 2, 0.2))
            .Pays(MostDamage, LootItemType.Hero, "r1_fire_seer");
        Boss(MothQueen, "Moth Queen's Ball", "moth_queen", Places.PaperDragon, stage: "lamp_tower", Music.Raid, turns: 3)
            .Is("platinum").Fights(seconds: 60, players: 50, hours: 48, isScored: true)
            .Does("Last Dance", "Every third turn all heroes lose {0:%} of their charge.", "charge_drain", "TurnEnd", DischargeAll("0.25"), ReadyAgainAfter(3))
            .Does("Moth Dust", "When she attacks, {0.count} gems are poisoned for {0.amount} turns. Each hurts for {0.multiply:0.#}x her attack a turn.",
                "poison", "SelfAttack", Poison("3", "0.1", turns: 3))
            // The steps are the points of the leaderboards.
            .Pays(HighScore, (Currencies.Steps, 0, 4_000), (Currencies.Gold, 300, 400))
            .Boss.HeroBackgroundAssetId = AssetOf("templates/raidBosses/ball");
        // The results of her battles are compared with these.
        var activity = Data.RaidBossActivities[Places.PaperDragon];
        (activity.HsmLeaderboardId, activity.HsmAllTimeLeaderboardId, activity.HsmPointsCurrencyId) =
            (Leaderboards.MothBall, Leaderboards.HallOfMasks, Currencies.Steps);
    }

    private void Curve(string id, Func<int, double> multiplier) =>
        Data.RaidBossCurves[id] = [.. Enumerable.Range(0, HighestLevel).Select(level => new RaidBossCurve(id, level, multiplier(level)))];

    /// <summary>Adds a rarity, with the chest that its bosses leave and the frame of their portraits.</summary>
    private void Rarity(string id, string name)
    {
        var chest = $"rb-reward-{id}";
        Data.Assets[chest] = Members.Complete(new Asset { AssetId = chest, AssetPath = $"pictures/icons/items/treasures/{id}_closed" });
        Data.RaidBossRarities[id] = new(id, Text(name), chest, AssetOf($"pictures/ui/boss_frame_{id}"));
    }

    /// <param name="icon">The icon before its name.</param>
    private RaidBossObjective Objective(RaidBossObjectiveType type, string name, string details, string icon) => Data.RaidBossObjectives[IdOf(type)] =
        new(IdOf(type), type, Text(name), Data.RaidBossObjectives.Count,
            Text(details))
        { ThumbnailRewards = true, HeaderTemplateIds = [AddTemplate(IdOf(type), ("icon", AssetOf($"pictures/icons/{icon}")))] };

    private static string IdOf(RaidBossObjectiveType type) => $"raid_{type}";

    /// <summary>Adds a boss of the series in which each hero plays only once. One attack is usually enough, since a team can't try again.</summary>
    private BossBuilder Orchestra(string id, string name, string like)
    {
        var builder = Boss(id, name, like, Places.Props, stage: "attic_of_stars", Music.Raid, turns: 2).Is("platinum", strength: 0.03)
            .Fights(seconds: 0, players: 1, hours: 24);
        builder.Boss.IsMultiBoss = true;
        return builder;
    }

    /// <param name="like">The enemy that lends its look.</param>
    private BossBuilder Boss(string id, string name, string like, string activity, string stage, string music, int turns)
    {
        var enemy = Data.Enemies[like];
        return new BossBuilder(this, Data.RaidBosses[id] = Members.Complete(new RaidBoss
        {
            RaidBossId = id, RaidBossActivityId = activity, Display = Text(name), HeroAssetId = enemy.HeroAssetId, EnemyFxAssetId = enemy.EnemyFxAssetId,
            DeathFxAssetId = enemy.DeathFxAssetId,
            HeroTypeIds = enemy.HeroTypeIds, EnemyFormationId = Enemies.FormationOf(1), EnvironmentAssetId = stage, MusicAssetId = music, Turn = turns,
            InitialTurn = turns,
            AffinityPercentageInitial = [1, 1, 1, 1, 1, 1], AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1],
            AttackCurveId = Attack, DefenseCurveId = Even, HealthCurveId = Health, BattleAssetId = AssetOf(Display), ListAssetId = AssetOf(Row),
            DetailsAssetId = AssetOf("templates/raidBosses/details"),
        })).Is("gold");
    }

    private sealed record BossBuilder(Raids Chapter, RaidBoss Boss)
    {
        /// <param name="strength">Multiplies the usual health of a boss of its level.</param>
        public BossBuilder Is(string rarity, double strength = 1)
        {
            (Boss.RaidBossRarityId, Boss.RaidBossNotificationId) = (rarity, rarity == "gold" ? "usual" : "great");
            (Boss.AttackGrowth, Boss.HealthGrowth) = (1, strength);
            return this;
        }

        /// <summary>Lets a mate of the finder's guild find it, and calls the whole guild.</summary>
        public BossBuilder IsForGuilds()
        {
            Boss.GuildOnly = true;
            return this;
        }

        /// <param name="seconds">The time for the moves of one battle. 0 if it lasts until the team has fallen.</param>
        /// <param name="hours">The time until the boss escapes.</param>
        /// <param name="isScored">Whether it can't be defeated, and players compete for the most damage.</param>
        public BossBuilder Fights(double seconds, int players, int hours, bool isScored = false)
        {
            (Boss.BattleTimerSeconds, Boss.MaxParticipants, Boss.LifespanSeconds) = (seconds, players, hours * 60 * 60);
            if (seconds > 0) Boss.HealthCurveId = TimedHealth;
            if (isScored) (Boss.IsHighScoreMode, Boss.HealthAsDouble, Boss.HealthGrowth) = (true, 1_000_000, 0);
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
            // The gold for a high score grows with the damage instead.
            Add(objective, id => [.. rewards.Select(reward => new RaidBossReward(id, LootItemType.Currency, reward.Currency, reward.Growth,
                objective == HighScore ? Even : Growing, reward.Base))]);
            return this;
        }

        /// <summary>Adds an objective that pays a single hero, relic or the like.</summary>
        public BossBuilder Pays(RaidBossObjectiveType objective, LootItemType type, string item)
        {
            Add(objective, id => [new(id, type, item, rewardGrowth: 0, Even, rewardBaseAsDouble: 1)]);
            return this;
        }

        private void Add(RaidBossObjectiveType objective, Func<string, List<RaidBossReward>> rewards)
        {
            var id = $"{Boss.RaidBossId}_{objective}";
            Boss.ObjectiveIds.Add(IdOf(objective));
            Boss.RewardIds.Add(id);
            Chapter.Data.RaidBossRewards[id] = rewards(id);
        }
    }
}
