using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Explains one rule at the beginning of a tutorial battle.</summary>
public sealed class BattleTip : Component
{
    private static readonly LocalizedString TIP_POWER_GEMS = LocalizedString.Create("TIP_POWER_GEMS", "Four in a row leave a power gem behind!");
    private static readonly LocalizedString TIP_AFFINITIES =
        LocalizedString.Create("TIP_AFFINITIES", "Fire beats earth, earth beats water, water beats fire. Light and dark beat each other!");

    /// <summary>The time to read the longest rule. The first turn begins earlier.</summary>
    private const float ReadingSeconds = 6;

    [Set] public required LessonSpeech Speech { get; init; }

    /// <param name="seconds">The delay of the first turn.</param>
    public IEnumerator Explain(Mission mission, float seconds)
    {
        StartRoutine(Show(mission.MissionId == ConfigManager.Data.TutorialOverrides.Battle3Mission ? TIP_AFFINITIES : TIP_POWER_GEMS));
        yield return Wait.Seconds(seconds);
    }

    private IEnumerator Show(LocalizedString rule)
    {
        Speech.Say(rule);
        yield return Wait.Seconds(ReadingSeconds);
        Speech.Say(null);
    }
}
