using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>One region of the campaign, with its missions in the order in which they are played.</summary>
public abstract class RegionChapter : CastChapter
{
    private const int AllStarsGems = 30, CordialPercent = 40, PaintPercent = 40, ScrollPercent = 20, ScrollLevel = 12;

    private static readonly AffinityID[] Cordials = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark];

    /// <summary>The gold of a mission. It pays for using the potions of the same mission.</summary>
    private static int GoldAt(int level) => 80 + 30 * level;

    /// <summary>The potions of a mission. Heroes that get them keep up with the level of the enemies.</summary>
    private static int CordialsAt(int level) => 1 + level / 4;

    private string _region = "";
    private string _music = "";

    /// <param name="id">Also the name of the region's stage.</param>
    protected void Region(string id, string name, string music)
    {
        (_region, _music) = (id, music);
        var order = Array.IndexOf(Campaign.Regions, id);
        Data.Regions[id] = Members.Complete(new Region
        {
            RegionId = id, WorldId = Campaign.WorldOf(id), Display = Text(name), DisplayOrder = order, StartsUnlocked = order == 0,
            RewardCurrencyId = Currencies.Gems, RewardCurrencyAmount = AllStarsGems,
            MapAssetId = AssetOf($"templates/map/{id}"), MapTemplateIds = [],
        });
        // The other kind of map has its own header.
        if (Campaign.WorldOf(id) == Campaign.World) AddMapHeader(Data.Regions[id]);
        Data.RegionMissionIdsLookup[id] = new(id, []);
        Data.EnvironmentAssets[id] = Members.Complete(new EnvironmentAsset { EnvironmentAssetId = id, AssetPath = $"templates/environments/{id}" });
    }

    /// <param name="id">The key of players' stored progress: never change or reuse it.</param>
    /// <param name="level">The level of its enemies, counted from 1.</param>
    protected MissionDraft Mission(string id, string name, AffinityID affinity, int level, string story = "")
    {
        var ids = Data.RegionMissionIdsLookup[_region].MissionIds;
        var mission = Members.Complete(new Mission
        {
            MissionId = id, ParentType = MissionParentType.Region, ParentId = _region, DisplayOrder = ids.Count, Display = Text(name), AffinityId = affinity,
            EnvironmentAssetId = _region, MusicAssetId = _music, BossMusicAssetId = Music.Boss,
            PlayerXpGained = 8 + level, CurrencyId = Currencies.Stamina, CurrencyCost = 3 + level / 15, RaidTicketId = Currencies.RaidTickets, RaidTicketAmount = 1,
            CurrencyCardOfferId = Shops.MoreStamina, RaidTicketCardOfferId = Shops.MoreTickets,
            AffinityPercentageInitial = [1, 1, 1, 1, 1, 1], AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1],
        });
        if (story != "") mission.Details = Text(story);
        (mission.NodeAssetId, mission.NodeTemplateIds) = (AssetOf("templates/map/mission"), []);
        (mission.PopoverAssetId, mission.PopoverTemplateIds) = (AssetOf("templates/map/popover"), []);
        if (!Data.Missions.TryAdd(id, mission)) throw new InvalidOperationException($"there are two missions {id}");
        ids.Add(id);
        var rules = Rules.Missions[id] = new([], GoldAt(level), [], []);
        foreach (var kind in Cordials) rules.Drops.Add(new(CordialPercent, Currency(Currencies.PotionOf(kind), CordialsAt(level))));
        var kindName = affinity.ToString().ToLowerInvariant();
        rules.Drops.Add(new(PaintPercent, new($"paint_{kindName}", LootItemType.Catalyst, 1)));
        if (level >= ScrollLevel) rules.Drops.Add(new(ScrollPercent, new($"scroll_{kindName}", LootItemType.Scroll, 1)));
        return new MissionDraft(this, mission, rules, level)
            .Features(Currency(Currencies.Gold, rules.Gold), Currency(Currencies.Experience, mission.PlayerXpGained), Currency(Currencies.PotionOf(affinity), CordialsAt(level)));
    }

    /// <summary>Adds the header above the region's map.</summary>
    private void AddMapHeader(Region region)
    {
        var id = region.RegionId;
        (region.OverlayAssetId, region.OverlayTemplateIds) = (AssetOf("templates/map/sign"), [$"region_{id}"]);
        var siblings = Campaign.Regions.Where(region => Campaign.WorldOf(region) == Campaign.WorldOf(id)).ToList();
        var at = siblings.IndexOf(id);
        (string Symbol, string Text)[] words = [("region", id), ("chapter", $"CHAPTER {at + 1}"), ("previous", siblings.ElementAtOrDefault(at - 1) ?? ""), ("next", siblings.ElementAtOrDefault(at + 1) ?? "")];
        Data.Templates[$"region_{id}"] = [.. words.Select(static word => Members.Complete(new TemplateReplacement { SymbolId = word.Symbol, Replacement = word.Text }))];
    }

    /// <summary>Creates a reward at the first level.</summary>
    protected static Reward Relic(string id) => new(id, LootItemType.Relic, 0);

    /// <summary>Adds waves, rules and rewards to a mission.</summary>
    protected sealed record MissionDraft(RegionChapter Chapter, Mission Mission, MissionRules Rules, int Level)
    {
        private const int BossLevels = 2, MovesPerWave = 3, TicketPercent = 50;

        /// <summary>Adds a wave of enemies of the mission's level, from left to right.</summary>
        public MissionDraft Wave(params string[] enemies) => Add(MissionWaveType.Standard, Level, enemies);

        /// <summary>Adds the last wave, with a boss slightly above the level of the mission.</summary>
        public MissionDraft Boss(params string[] enemies)
        {
            Mission.NodeAssetId = Chapter.AssetOf("templates/map/boss");
            return Add(MissionWaveType.Boss, Level + BossLevels, enemies).Drops(TicketPercent, Currency(Currencies.RaidTickets, 1));
        }

        /// <summary>Limits the mission's gems to these affinities and hearts.</summary>
        public MissionDraft Gems(params AffinityID[] affinities) => OnlyGems([.. affinities, AffinityID.Health]);

        public MissionDraft WithoutHearts() => OnlyGems(Cordials);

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
            Chapter.EnemySkill($"{Mission.MissionId}_rule", name, description, icon, $"Mission({Mission.MissionId}), {triggers}", effects);
            return this;
        }

        /// <summary>Adds a skill that helps the player throughout the mission.</summary>
        public MissionDraft Luck(string name, string description, string icon, string triggers, params SkillEffect[] effects)
        {
            var id = $"{Mission.MissionId}_luck";
            Chapter.Skill(id, name, description, icon, $"Mission({Mission.MissionId}), {triggers}", effects);
            return this;
        }

        public MissionDraft Drops(int percent, Reward reward)
        {
            Rules.Drops.Add(new(percent, reward));
            return Features(reward);
        }

        /// <summary>Lists the rewards that every victory pays.</summary>
        public MissionDraft Features(params Reward[] rewards)
        {
            foreach (var reward in rewards) Feature(Mission.FeaturedRewardTypes ??= [], Mission.FeaturedRewardIds ??= [], Mission.FeaturedRewardAmounts ??= [], reward);
            return this;
        }

        public MissionDraft FirstWin(params Reward[] rewards)
        {
            Rules.FirstVictory.AddRange(rewards);
            foreach (var reward in rewards)
                Feature(Mission.FeaturedFirstVictoryRewardTypes ??= [], Mission.FeaturedFirstVictoryRewardIds ??= [], Mission.FeaturedFirstVictoryRewardAmounts ??= [], reward);
            return this;
        }

        private MissionDraft OnlyGems(AffinityID[] affinities)
        {
            Mission.AffinityPercentageInitial = Mission.AffinityPercentageGeneral =
                [.. Enumerable.Range(1, (int)AffinityID.Health).Select(affinity => affinities.Contains((AffinityID)affinity) ? 1.0 : 0)];
            return this;
        }

        private MissionDraft Add(MissionWaveType type, int level, string[] enemies)
        {
            Rules.Waves.Add(new(type, Enemies.FormationOf(enemies.Length), [.. enemies.Select(enemy => new EnemyRules(enemy, level))]));
            (Mission.ThreeStarMoveAmount, Mission.TwoStarMoveAmount) = (MovesPerWave * Rules.Waves.Count + 1, 2 * MovesPerWave * Rules.Waves.Count);
            return this;
        }

        private static void Feature(List<LootItemType> types, List<string> ids, List<int> amounts, Reward reward)
        {
            types.Add(reward.Type);
            ids.Add(reward.Id);
            // The configuration counts levels from 1.
            amounts.Add((int)reward.Amount + (reward.Type is LootItemType.Hero or LootItemType.Relic ? 1 : 0));
        }
    }
}
