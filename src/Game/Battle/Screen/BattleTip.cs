using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Explains one rule before the first turn of a battle. A touch ends it early.</summary>
public sealed class BattleTip : Component, IPointerDown
{
    private static readonly LocalizedString TIP_POWER_GEMS = LocalizedString.Create("TIP_POWER_GEMS", "Four in a row leave a power gem behind!");
    private static readonly LocalizedString TIP_AFFINITIES =
        LocalizedString.Create("TIP_AFFINITIES", "Fire beats earth, earth beats water, and water beats fire!");
    private static readonly LocalizedString TIP_POISON = LocalizedString.Create("TIP_POISON", "Slime is poison. Match it before it hurts your team!");

    private bool _isTouched;

    [Set] public required LessonSpeech Speech { get; init; }

    /// <summary>Returns the rule that a mission of the main tutorial explains, or null.</summary>
    public static LocalizedString? RuleOf(Mission mission)
    {
        var lessons = ConfigManager.Data.TutorialOverrides;
        return mission.MissionId == lessons.Battle2Mission ? TIP_POWER_GEMS
            : mission.MissionId == lessons.Battle3Mission ? TIP_AFFINITIES
            : mission.MissionId == lessons.Battle4Mission ? TIP_POISON : null;
    }

    public IEnumerator Explain(LocalizedString rule, float seconds)
    {
        (_isTouched, Object.Active) = (false, true);
        Speech.Say(rule);
        for (var end = Clock.Time + seconds; !_isTouched && Clock.Time < end;) yield return null;
        Speech.Say(null);
        while (Speech.Object.Active) yield return null;
        Object.Active = false;
    }

    public void OnPointerDown(PointerEvent pointer) => _isTouched = true;
}
