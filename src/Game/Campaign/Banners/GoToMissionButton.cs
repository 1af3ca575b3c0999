using Vantorial.Engine;

namespace QV;

/// <summary>A mission in which an item can be found. The list that contains it handles presses. Locked missions can't be pressed.</summary>
public sealed class GoToMissionButton : Component
{
    [Set] public required Image LeftImage { get; init; }
    [Set] public required Image LockImage { get; init; }
    [Set] public required Image RightArrowImage { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Details { get; init; }

    public void Setup(string missionId)
    {
        var mission = ConfigManager.Data.Missions[missionId];
        var isOpen = mission.IsUnlocked();
        LeftImage.Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Affinities.GetValueOrDefault(mission.AffinityId)?.IconAsset);
        (RightArrowImage.Object.Active, LockImage.Object.Active) = (isOpen, !isOpen);
        if (Object.Get<DarkenButton>() is { } button) button.Disabled = !isOpen;
        (Title.Text, Details.Text) = (mission.Display.ToString(), mission.ParentName());
    }
}
