using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A row with a mission, which can be pressed if it is unlocked.</summary>
public sealed class CatalystMissionCell : Component
{
    private const float LockedOpacity = 0.6f;

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Group Face { get; init; }
    [Set] public required AsyncImage LeftImage { get; init; }
    [Set] public required Image LockImage { get; init; }
    [Set] public required Image RightArrowImage { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Details { get; init; }

    private static Data Data => ConfigManager.Data;

    public void Setup(Mission mission, Action press)
    {
        var isOpen = mission.IsUnlocked();
        LeftImage.Setup(mission.AffinityId.GetIconAsset());
        Title.Text = $"{mission.Display}";
        Details.Text = mission.ParentType switch
        {
            MissionParentType.Region => $"{Data.Regions.GetValueOrDefault(mission.ParentId)?.Display}",
            MissionParentType.DungeonQuest => $"{Data.DungeonQuests.GetValueOrDefault(mission.ParentId)?.Display}",
            _ => "",
        };
        (RightArrowImage.Object.Active, LockImage.Object.Active, Face.Opacity) = (isOpen, !isOpen, isOpen ? 1 : LockedOpacity);
        Button.Enabled = isOpen;
        Button.Setup(_ => press());
    }
}
