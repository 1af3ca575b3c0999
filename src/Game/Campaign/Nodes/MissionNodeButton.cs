using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Starts the mission.</summary>
public sealed class MissionNodeButton : MissionNodeElement
{
    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var button = Object.Need<DarkenButton>();
        button.Setup(OnButtonPressed, mission);
        button.Disabled = !mission.IsUnlocked() || mission.IsOverFor(ProfileManager.Player);
    }

    private void OnButtonPressed(object? param)
    {
        var mission = (Mission)param!;
        PlayerUtils.EnterRegionMissionFlowIfAllowed(mission.MissionId, SceneManager.Instance.CurrentScene, () =>
        {
            NavigationUtil.LeaveModal(this);
            MissionFlow.Prepare(mission);
        });
    }
}
