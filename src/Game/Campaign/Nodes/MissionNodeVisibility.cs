using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the mission is in that state.</summary>
public sealed class MissionNodeVisibility : MissionNodeElement
{
    public enum Modes { Unlocked, Locked, Completed, NotCompleted, Mastered, NotMastered, Reward, NoReward, HighestUnlocked }

    [Set] public Modes Mode { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source) => Object.Active = Mode switch
    {
        Modes.Unlocked => mission.IsUnlocked(),
        Modes.Locked => !mission.IsUnlocked(),
        Modes.Completed => mission.PlayerClearedMission(),
        Modes.NotCompleted => !mission.PlayerClearedMission(),
        Modes.Mastered => mission.PlayerMasteredMission(),
        Modes.NotMastered => !mission.PlayerMasteredMission(),
        Modes.Reward => mission.Region is { RewardCurrencyId: not "" },
        Modes.NoReward => mission.Region is not { RewardCurrencyId: not "" },
        Modes.HighestUnlocked => mission.Region is { } region && ProfileManager.Player.GetHighestUnlockedMissionId(region.WorldId) == mission.MissionId,
        _ => Object.Active,
    };
}
