using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows as many stars as the player has earned.</summary>
public sealed class DungeonQuestMissionStars : DungeonQuestMissionElement
{
    /// <summary>In the order in which they are earned.</summary>
    [Set] public required Image[] Stars { get; init; }

    public override void Setup(Mission mission, Component source)
    {
        var earned = mission.StarCount(ProfileManager.Player);
        foreach (var (index, star) in Stars.Index()) star.Object.Active = index < earned;
    }
}
