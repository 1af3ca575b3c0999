using QV.Config;

namespace QV;

/// <summary>Leads from a mission that the player may enter to its battle.</summary>
public static class MissionFlow
{
    public static void Prepare(Mission mission)
    {
        var preferences = ProfileManager.Player!.Preferences;
        SceneManager.Instance.PushScene(BattleSceneModel.CreateMissionModel(mission.MissionId, helper: null, preferences?.LastUsedGroupIndex ?? 0, preferences?.LastUsedTeamIndex ?? 0,
            scrollsList: null, Vantorial.Engine.World.Current.Random.Next(), debug: false));
    }
}
