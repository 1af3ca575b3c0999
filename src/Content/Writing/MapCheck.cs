using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Finds parts of the map without a template, which keep it from opening, and missions without enemies, which can't be started.</summary>
internal static class MapCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        foreach (var (place, record) in Members.Walk(data))
        {
            var member = record switch
            {
                World or DungeonQuest or AllyMission or RaidBossActivity or GuildWarActivity => nameof(World.TotemAssetId),
                ActivityMapBackground => nameof(ActivityMapBackground.AssetId),
                _ => null,
            };
            // The map never loads what a negative order hides.
            if (member is not null && record[member] is "" && record[nameof(World.DisplayOrder)] is not < 0) yield return $"{place}.{member}: the map needs a template";
        }
        foreach (var (id, world) in data.WorldRegionIdsLookup)
            if (world.RegionIds.Count == 0) yield return $"WorldRegionIdsLookup[{id}]: a world needs regions";
        foreach (var (id, mission) in rules.Missions)
            if (mission.Waves.Count == 0) yield return $"Rules.Missions[{id}]: it has no enemies";
    }
}
