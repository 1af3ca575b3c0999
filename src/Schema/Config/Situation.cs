namespace QV.Config;

public partial class Situation
{
    /// <summary>Whether something is of use in an activity. What names no situation is of use everywhere.</summary>
    public static bool SkillAppliesToSituations(List<string>? skillSituationIds, List<string>? activitySituationIds) =>
        skillSituationIds is not { Count: > 0 } || (activitySituationIds is not null && skillSituationIds.Exists(activitySituationIds.Contains));
}
