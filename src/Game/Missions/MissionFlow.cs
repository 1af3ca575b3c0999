using QV.Config;

namespace QV;

/// <summary>Leads from a mission that the player may enter to its battle.</summary>
public static class MissionFlow
{
    /// <summary>The first mission of the campaign, for screens that are looked at alone.</summary>
    internal static Mission First
    {
        get
        {
            var data = ConfigManager.Data;
            return data.Regions[data.WorldRegionIdsLookup[data.Settings.CampaignWorldId].RegionIds[0]].FirstMission!;
        }
    }

    /// <summary>An ally is chosen first, unless the mission allows none.</summary>
    public static void Prepare(Mission mission) =>
        SceneManager.Instance.PushScene(mission.SoloMission ? new BattlePreparationSceneModel(mission.MissionId) : new HelperSelectionModel(mission.MissionId));
}
