using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Finds parts of maps and dungeons without a template, which keep them from opening, and missions without enemies, which can't be started.</summary>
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
            if (member is not null && record[member] is "" && record[nameof(World.DisplayOrder)] is not < 0)
                yield return $"{place}.{member}: the map needs a template";
        }
        foreach (var (id, dungeon) in data.DungeonQuests)
        {
            if (dungeon.DisplayOrder < 0) continue;
            if (dungeon.AssetId == "") yield return $"DungeonQuests[{id}].AssetId: its page needs a template";
            // Missions can have a row of their own.
            if (dungeon.MissionRowAssetId == ""
                && Shown(data, data.DungeonQuestMissionIdsLookup.GetValueOrDefault(id)?.MissionIds)
                    .Any(static mission => string.IsNullOrEmpty(mission.MissionRowAssetId)))
                yield return $"DungeonQuests[{id}].MissionRowAssetId: its page needs a template";
        }
        foreach (var (id, region) in data.Regions)
        {
            // A hidden world may be unfinished.
            if (data.Worlds.GetValueOrDefault(region.WorldId) is not { DisplayOrder: >= 0 } world) continue;
            var missions = Shown(data, data.RegionMissionIdsLookup.GetValueOrDefault(id)?.MissionIds).ToList();
            if (region.MapAssetId == "" && missions.Count > 0) yield return $"Regions[{id}].MapAssetId: its missions need a map";
            // Other maps look the same for all missions.
            if (world.MapType != WorldMapType.RegionMap) continue;
            foreach (var mission in missions)
                if (string.IsNullOrEmpty(mission.NodeAssetId)) yield return $"Missions[{mission.MissionId}].NodeAssetId: the map needs a template";
        }
        foreach (var (id, world) in data.WorldRegionIdsLookup)
            if (world.RegionIds.Count == 0) yield return $"WorldRegionIdsLookup[{id}]: a world needs regions";
        foreach (var (id, mission) in rules.Missions)
            if (mission.Waves.Count == 0) yield return $"Rules.Missions[{id}]: it has no enemies";
    }

    private static IEnumerable<Mission> Shown(Data data, List<string>? ids) =>
        (ids ?? []).Select(data.Missions.GetValueOrDefault).OfType<Mission>().Where(static mission => mission.DisplayOrder >= 0);
}
