namespace QV.Config;

public partial class Situation
{
    /// <summary>Returns the first situation of an activity for which teams are saved, or null.</summary>
    public static string? ForTeams(Data data, ISituationProvider? activity) =>
        activity is null ? null : GetSituations(data, activity.GetAttackerSituationIds(), isTeamActivity: true).FirstOrDefault()?.SituationId;

    /// <summary>Returns the situations with these ids in their order. Unknown ids are left out.</summary>
    /// <param name="isTeamActivity">Whether to return only those for which teams are saved.</param>
    public static IEnumerable<Situation> GetSituations(Data data, IEnumerable<string> situationIds, bool isTeamActivity) =>
        from id in situationIds
        let situation = data.Situations.GetValueOrDefault(id)
        where situation is not null && (situation.IsTeamActivity || !isTeamActivity)
        select situation;

    /// <summary>Whether a skill is active in an activity. Skills without situations are active everywhere.</summary>
    public static bool SkillAppliesToSituations(List<string>? skillSituationIds, List<string>? activitySituationIds) =>
        skillSituationIds is not { Count: > 0 } || (activitySituationIds is not null && skillSituationIds.Exists(activitySituationIds.Contains));
}
