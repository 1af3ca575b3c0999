using QV.Config;

namespace QV.Content;

/// <summary>Lists the missions in which a hero can be won, for the back of its card.</summary>
public sealed class HeroMissions : Chapter
{
    public override void Revise()
    {
        foreach (var mission in Campaign.MissionsInOrder(Data))
        {
            Find(mission, mission.FeaturedFirstVictoryRewardTypes, mission.FeaturedFirstVictoryRewardIds);
            Find(mission, mission.FeaturedRewardTypes, mission.FeaturedRewardIds);
        }
    }

    private void Find(Mission mission, List<LootItemType>? types, List<string>? ids)
    {
        for (var i = 0; i < (types?.Count ?? 0); i++)
        {
            if (types![i] != LootItemType.Hero) continue;
            if (!Data.HeroMissionIdsLookup.TryGetValue(ids![i], out var list)) Data.HeroMissionIdsLookup[ids[i]] = list = new(ids[i], []);
            if (!list.MissionIds.Contains(mission.MissionId)) list.MissionIds.Add(mission.MissionId);
        }
    }
}
