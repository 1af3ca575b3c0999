using QV.Config;

namespace QV.Content;

/// <summary>What the game asks of which machines. Later lines count more.</summary>
public sealed class Machines : Chapter
{
    public override void Write() => Data.QualitySettingsAndroid =
    [
        new("", QualitySettingChoice.On, QualitySettingChoice.On, QualitySettingChoice.Off, QualitySettingChoice.Off, sceneTransitionUnloadAssetThreshold: 10),
        new("isLowRamDevice: True", QualitySettingChoice.Off, QualitySettingChoice.Off, QualitySettingChoice.Ignore, QualitySettingChoice.Ignore, sceneTransitionUnloadAssetThreshold: 4),
    ];
}
