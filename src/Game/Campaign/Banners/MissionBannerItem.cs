using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A mission in a list. Parts that its template leaves out are not shown.</summary>
public sealed class MissionBannerItem : Component
{
    [Set] public Image? AffinityImage { get; set; }
    [Set] public Label? QuestName { get; set; }
    [Set] public Label? MissionName { get; set; }
    [Set] public Image? LockImage { get; set; }

    public void LoadWithMission(Mission mission, bool unlocked, Picture? affinitySprite)
    {
        if (AffinityImage.Live() is { } affinity) (affinity.Picture, affinity.Color) = (affinitySprite, Color.White.WithAlpha(affinitySprite is null ? 0 : 1));
        if (QuestName.Live() is { } quest) quest.Text = mission.ParentName();
        if (MissionName.Live() is { } name) name.Text = mission.Display.ToString();
        if (LockImage.Live() is { } image) image.Enabled = !unlocked;
    }
}
