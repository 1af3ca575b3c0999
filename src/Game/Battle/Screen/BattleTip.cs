using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Explains one rule before the first turn of a tutorial battle.</summary>
public sealed class BattleTip : Component
{
    private static readonly LocalizedString TIP_POWER_GEMS = LocalizedString.Create("TIP_POWER_GEMS", "Four in a row leave a power gem behind!");
    private static readonly LocalizedString TIP_AFFINITIES =
        LocalizedString.Create("TIP_AFFINITIES", "Fire beats earth, earth beats water, water beats fire. Light and dark beat each other!");

    [Set] public required LessonSpeech Speech { get; init; }

    public IEnumerator Explain(Mission mission, float seconds)
    {
        Speech.Say(mission.MissionId == ConfigManager.Data.TutorialOverrides.Battle3Mission ? TIP_AFFINITIES : TIP_POWER_GEMS);
        yield return Wait.Seconds(seconds);
        Speech.Say(null);
    }
}
