using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Finishes a mission with three stars without a battle, for raid tickets.</summary>
public sealed class MissionNodeLootButton : MissionNodeElement
{
    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var button = Object.Need<DarkenButton>();
        button.Disabled = !mission.RaidTicketEligible || !mission.PlayerMasteredMission() || mission.IsOverFor(ProfileManager.Player);
        if (!button.Disabled) button.Setup(_ => PlayerUtils.EnterRegionMissionLootFlowIfAllowed(mission.MissionId, SceneManager.Instance.CurrentScene));
    }
}
