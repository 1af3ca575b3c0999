using QV.Config;

namespace QV;

/// <summary>Texts that several mission screens share.</summary>
internal sealed class MissionTexts : IStaticLocalizer
{
    public static readonly LocalizedString LEVEL_FORMAT = LocalizedString.Create("MISSION_LEVEL_FORMAT", "Lv {0}");
}
