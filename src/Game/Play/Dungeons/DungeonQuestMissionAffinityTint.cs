using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tints the image beside it with the colour of the mission's affinity.</summary>
public sealed class DungeonQuestMissionAffinityTint : DungeonQuestMissionElement
{
    private Image _image = null!;
    private Color _baseColor;

    public override void Setup(Mission mission, Component source) => DarkenButton.Recolor(_image, _baseColor * mission.AffinityId.GetBaseColor());

    protected override void OnCreated()
    {
        _image = Object.Need<Image>();
        _baseColor = _image.Color;
    }
}
