using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the mission is unlocked, or while it isn't. Missions outside of dungeons count as locked.</summary>
public sealed class DungeonQuestMissionUnlocked : DungeonQuestMissionElement
{
    [Set] public bool EnableIfUnlocked { get; set; } = true;

    public override void Setup(Mission mission, Component source) =>
        Object.Active = (mission.ParentType == MissionParentType.DungeonQuest && mission.IsUnlocked()) == EnableIfUnlocked;
}
