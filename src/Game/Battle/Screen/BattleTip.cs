using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Explains one rule before the first turn of the second and the third tutorial battle.</summary>
public sealed class BattleTip : Component
{
    private static readonly LocalizedString TIP_POWER_GEMS = LocalizedString.Create("TIP_POWER_GEMS", "Four in a row leave a power gem behind!");
    private static readonly LocalizedString TIP_AFFINITIES =
        LocalizedString.Create("TIP_AFFINITIES", "Fire beats earth, earth beats water, and water beats fire!");

    [Set] public required LessonSpeech Speech { get; init; }

    /// <summary>The rule that the player's next battle explains, or null.</summary>
    public static LocalizedString? Rule =>
        TutorialManager.Instance.IsTutorialState("main_2_battle2") ? TIP_POWER_GEMS
        : TutorialManager.Instance.IsTutorialState("main_3_battle3") ? TIP_AFFINITIES : null;

    public IEnumerator Explain(float seconds)
    {
        Speech.Say(Rule);
        yield return Wait.Seconds(seconds);
        Speech.Say(null);
    }
}
