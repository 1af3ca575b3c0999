namespace QV.Config;

public partial class Situation
{
    /// <summary>The first situation of an activity for which players' teams are remembered; null if there is none.</summary>
    public static string? ForTeams(Data data, ISituationProvider? activity) =>
        activity?.GetAttackerSituationIds().Find(id => data.Situations.GetValueOrDefault(id) is { IsTeamActivity: true });

    /// <summary>Whether something is of use in an activity. What names no situation is of use everywhere.</summary>
    public static bool SkillAppliesToSituations(List<string>? skillSituationIds, List<string>? activitySituationIds) =>
        skillSituationIds is not { Count: > 0 } || (activitySituationIds is not null && skillSituationIds.Exists(activitySituationIds.Contains));
}
