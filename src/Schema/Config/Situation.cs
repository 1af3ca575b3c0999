namespace QV.Config;

public partial class Situation
{
    /// <summary>Returns the first situation of an activity for which teams are saved, or null.</summary>
    public static string? ForTeams(Data data, ISituationProvider? activity) =>
        activity?.GetAttackerSituationIds().Find(id => data.Situations.GetValueOrDefault(id) is { IsTeamActivity: true });

    /// <summary>Whether a skill is active in an activity. Skills without situations are active everywhere.</summary>
    public static bool SkillAppliesToSituations(List<string>? skillSituationIds, List<string>? activitySituationIds) =>
        skillSituationIds is not { Count: > 0 } || (activitySituationIds is not null && skillSituationIds.Exists(activitySituationIds.Contains));
}
