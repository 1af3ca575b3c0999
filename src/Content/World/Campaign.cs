using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>The stages of the theatre, and what is played on them.</summary>
public sealed class Campaign : Chapter
{
    public const string World = "theatre";

    public override void Write()
    {
        Data.Worlds[World] = Members.Complete(new World { WorldId = World, Display = Text("The Paper Theatre"), MapType = WorldMapType.CampaignMap });
        Data.WorldRegionIdsLookup[World] = new(World, []);

        Region("ember_bazaar", "Ember Bazaar", startsUnlocked: true,
            ("Market Morning", Fire), ("Lamps and Lanterns", Fire), ("The Spice Thief", Earth));
        Region("tide_pool", "Tide Pool", startsUnlocked: false,
            ("Low Water", Water), ("The Net Menders", Water), ("Lighthouse Duty", Light));
    }

    private void Region(string id, string name, bool startsUnlocked, params ReadOnlySpan<(string Name, AffinityID Affinity)> missions)
    {
        var regions = Data.WorldRegionIdsLookup[World].RegionIds;
        Data.Regions[id] = Members.Complete(new Region
        {
            RegionId = id, WorldId = World, Display = Text(name), StartsUnlocked = startsUnlocked, DisplayOrder = regions.Count,
            RewardCurrencyId = Currencies.Gems, RewardCurrencyAmount = 20,
        });
        regions.Add(id);
        Data.RegionMissionIdsLookup[id] = new(id, []);
        foreach (var (title, affinity) in missions)
        {
            var ids = Data.RegionMissionIdsLookup[id].MissionIds;
            var mission = $"{id}_{ids.Count + 1}";
            Data.Missions[mission] = Members.Complete(new Mission
            {
                MissionId = mission, ParentType = MissionParentType.Region, ParentId = id, DisplayOrder = ids.Count, Display = Text(title),
                AffinityId = affinity, PlayerXpGained = 10, CurrencyId = Currencies.Stamina, CurrencyCost = 3, TwoStarMoveAmount = 20, ThreeStarMoveAmount = 14,
                AffinityPercentageInitial = [1, 1, 1, 1, 1, 1], AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1],
            });
            ids.Add(mission);
        }
    }
}
