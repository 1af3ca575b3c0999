using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture for the mission's affinity in the image beside it.</summary>
public sealed class DungeonQuestMissionAffinity : DungeonQuestMissionElement
{
    private Image _image = null!;

    [Set] public Picture? AffinityFire { get; set; }
    [Set] public Picture? AffinityEarth { get; set; }
    [Set] public Picture? AffinityWater { get; set; }
    [Set] public Picture? AffinityLight { get; set; }
    [Set] public Picture? AffinityDark { get; set; }

    public override void Setup(Mission mission, Component source)
    {
        var picture = mission.AffinityId.Choose(AffinityFire, AffinityEarth, AffinityWater, AffinityLight, AffinityDark);
        if (picture is null) return;
        _image.Picture = picture;
        DarkenButton.Recolor(_image, Color.White);
    }

    protected override void OnCreated()
    {
        _image = Object.Need<Image>();
        _image.Color = Color.White.WithAlpha(0);
    }
}
