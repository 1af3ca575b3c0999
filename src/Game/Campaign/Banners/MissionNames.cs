using QV.Config;

namespace QV;

internal static class MissionNames
{
    /// <summary>The region or dungeon quest that a mission belongs to; empty for any other.</summary>
    public static string ParentName(this Mission mission) => mission.Region?.Display.ToString() ?? mission.DungeonQuest?.Display.ToString() ?? "";
}
