using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The layout of a row for one state of its mission.</summary>
public sealed class DungeonQuestMissionRowState : DungeonQuestMissionElement
{
    public enum State { RegularActive, RegularDisabled, RewardActive, RewardDisabled }

    [Set(Name = "state")] public State Shown { get; set; }

    public bool ActiveForMission(Mission mission)
    {
        var isRewardDue = mission is { FeaturedFirstVictoryRewardIds.Count: > 0, FeaturedFirstVictoryRewardAmounts: [> 0, ..] }
            && mission.StarCount(ProfileManager.Player) == 0;
        return Shown == (isRewardDue, mission.IsUnlocked()) switch
        {
            (false, true) => State.RegularActive,
            (false, false) => State.RegularDisabled,
            (true, true) => State.RewardActive,
            _ => State.RewardDisabled,
        };
    }

    public override void Setup(Mission mission, Component source) => Object.Active = ActiveForMission(mission);
}
