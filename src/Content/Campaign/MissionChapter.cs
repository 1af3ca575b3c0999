using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>The base class of chapters with missions.</summary>
public abstract class MissionChapter : CastChapter
{
    /// <summary>Adds waves, rules and rewards to a mission.</summary>
    /// <param name="Level">The level that players see.</param>
    /// <param name="Strength">The level at which the enemies usually have this health, attack and defence.</param>
    protected sealed record MissionDraft(MissionChapter Chapter, Mission Mission, MissionRules Rules, int Level, int Strength)
    {
        private const int BossLevels = 2, MovesPerWave = 3, TicketPercent = 50;

        /// <summary>The stops of an environment, apart from the first one, where the camera starts.</summary>
        private const int MostWaves = 9;

        /// <summary>The turns for missions in which some teams could neither win nor lose.</summary>
        public const int LongestBattle = 60;

        /// <summary>Adds a wave of enemies of the mission's level, from left to right.</summary>
        public MissionDraft Wave(params string[] enemies) => Add(MissionWaveType.Standard, Level, enemies);

        /// <summary>Adds the last wave, with a boss slightly above the level of the mission.</summary>
        public MissionDraft Boss(params string[] enemies)
        {
            if (Mission.ParentType == MissionParentType.Region) Mission.NodeAssetId = Chapter.AssetOf("templates/map/boss");
            return Add(MissionWaveType.Boss, Level + BossLevels, enemies).Drops(TicketPercent, Currency(Currencies.RaidTickets, 1));
        }

        /// <summary>Shows templates on the board before and after the last wave.</summary>
        public MissionDraft Callouts(string intro, string outro)
        {
            var wave = Rules.Waves[^1];
            (wave.IntroAssetId, wave.OutroAssetId) = (Chapter.AssetOf($"templates/battle/{intro}"), Chapter.AssetOf($"templates/battle/{outro}"));
            return this;
        }

        /// <summary>
        /// Limits the mission's gems to these affinities and hearts. A team of other affinities can't attack, but it can heal itself, so the turns are
        /// limited too.
        /// </summary>
        public MissionDraft Gems(params AffinityID[] affinities) => OnlyGems([.. affinities, AffinityID.Health]).Within(LongestBattle);

        public MissionDraft WithoutHearts() => OnlyGems([AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark]);

        /// <summary>Lets the mission play in another environment than the others of its chapter.</summary>
        /// <param name="environment">Also the name of its stage.</param>
        public MissionDraft At(string environment)
        {
            Chapter.AddEnvironment(environment);
            Mission.EnvironmentAssetId = environment;
            return this;
        }

        public MissionDraft Within(int turns)
        {
            Mission.TurnLimit = turns;
            return this;
        }

        public MissionDraft WithoutHelper()
        {
            Mission.SoloMission = true;
            return this;
        }

        /// <summary>Adds a skill of the enemies that is active throughout the mission, whichever of them are left.</summary>
        public MissionDraft Rule(string name, string description, string icon, string triggers, params SkillEffect[] effects)
        {
            var id = Chapter.EnemySkill($"{Mission.MissionId}_rule", name, description, icon, $"Mission({Mission.MissionId}), {triggers}", effects);
            // No hero can lift a mission's own curse, so none reacts to it.
            Chapter.Data.EnemySkills[id].Types.Remove(SkillTypeIds.Curse);
            return this;
        }

        /// <summary>Adds a skill that helps the player throughout the mission.</summary>
        public MissionDraft Luck(string name, string description, string icon, string triggers, params SkillEffect[] effects)
        {
            Chapter.Skill($"{Mission.MissionId}_luck", name, description, icon, $"Mission({Mission.MissionId}), {triggers}", effects);
            return this;
        }

        public MissionDraft Drops(int percent, Reward reward)
        {
            Rules.Drops.Add(new(percent, reward));
            return Features(reward);
        }

        /// <summary>Lists rewards of each victory.</summary>
        public MissionDraft Features(params Reward[] rewards)
        {
            foreach (var reward in rewards) Feature(Mission, reward);
            return this;
        }

        public MissionDraft FirstWin(params Reward[] rewards)
        {
            Rules.FirstVictory.AddRange(rewards);
            foreach (var reward in rewards)
            {
                // Heroes and relics come before all others.
                var types = Mission.FeaturedFirstVictoryRewardTypes ??= [];
                Feature(types, Mission.FeaturedFirstVictoryRewardIds ??= [], Mission.FeaturedFirstVictoryRewardAmounts ??= [], reward,
                    IsRare(reward.Type) ? types.FindLastIndex(IsRare) + 1 : types.Count);
            }
            return this;
        }

        private MissionDraft OnlyGems(AffinityID[] affinities)
        {
            Mission.AffinityPercentageInitial = Mission.AffinityPercentageGeneral =
                [.. Mission.AffinityPercentageGeneral.Select((frequency, index) => affinities.Contains((AffinityID)(index + 1)) ? frequency : 0)];
            return this;
        }

        private MissionDraft Add(MissionWaveType type, int level, string[] enemies)
        {
            if (Rules.Waves.Count == MostWaves) throw new ArgumentException($"{Mission.MissionId} has more than {MostWaves} waves, for which environments have no stop");
            Rules.Waves.Add(new(type, Enemies.FormationOf(enemies.Length), [.. enemies.Select(enemy => new EnemyRules(new EnemyVariant(enemy, Strength - Level).Id, level))]));
            (Mission.ThreeStarMoveAmount, Mission.TwoStarMoveAmount) = (MovesPerWave * Rules.Waves.Count + 1, 2 * MovesPerWave * Rules.Waves.Count);
            return this;
        }
    }

    /// <summary>Adds an environment, unless another mission has done so.</summary>
    /// <param name="id">The name of a template in <c>templates/environments</c>.</param>
    protected void AddEnvironment(string id) =>
        Data.EnvironmentAssets.TryAdd(id, Members.Complete(new EnvironmentAsset { EnvironmentAssetId = id, AssetPath = $"templates/environments/{id}" }));

    /// <summary>Lists a possible reward of each victory. Gold and experience come first, then heroes and relics, then items, then other currencies.</summary>
    internal static void Feature(Mission mission, Reward reward)
    {
        var (types, ids) = (mission.FeaturedRewardTypes ??= [], mission.FeaturedRewardIds ??= []);
        var rank = RankOf(reward.Type, reward.Id);
        Feature(types, ids, mission.FeaturedRewardAmounts ??= [], reward, types.Zip(ids).Count(other => RankOf(other.First, other.Second) <= rank));
    }

    private static int RankOf(LootItemType type, string id) => type switch
    {
        LootItemType.Currency when id is Currencies.Gold or Currencies.Experience => 0,
        LootItemType.Hero or LootItemType.Relic => 1,
        LootItemType.Currency => 3,
        _ => 2,
    };

    private static bool IsRare(LootItemType type) => type is LootItemType.Hero or LootItemType.Relic;

    private static void Feature(List<LootItemType> types, List<string> ids, List<int> amounts, Reward reward, int at)
    {
        types.Insert(at, reward.Type);
        ids.Insert(at, reward.Id);
        // The configuration counts levels from 1.
        amounts.Insert(at, (int)reward.Amount + (IsRare(reward.Type) ? 1 : 0));
    }
}
