using QV.Config;

namespace QV;

/// <summary>Opens the screens between a mission's selection and its battle.</summary>
public static class MissionFlow
{
    /// <summary>The first mission of the campaign, for previews of single screens.</summary>
    internal static Mission First
    {
        get
        {
            var data = ConfigManager.Data;
            return data.Regions[data.WorldRegionIdsLookup[data.Settings.CampaignWorldId].RegionIds[0]].FirstMission!;
        }
    }

    /// <summary>Whether the player can enter the mission now. The event of a dungeon may end during the preparation.</summary>
    public static bool IsOpen(string missionId) => ConfigManager.Data.Missions.TryGetValue(missionId, out var mission) && mission.IsUnlocked();

    /// <summary>Starts with the selection of an ally, unless the mission allows none.</summary>
    public static void Prepare(Mission mission) =>
        SceneManager.Instance.PushScene(mission.SoloMission ? new BattlePreparationSceneModel(mission.MissionId) : new HelperSelectionModel(mission.MissionId));
}
