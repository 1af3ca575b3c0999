namespace QV;

/// <summary>Lists the groups of teams. The selected one becomes <see cref="UIPreferences.DefaultTeamGroupIndex"/>.</summary>
public sealed class TeamGroupModalModel(int teamGroupIndex) : SceneModel
{
    public int TeamGroupIndex => teamGroupIndex;
    public override Scene Scene => Scene.TeamGroupModal;
    public override bool IsModal => true;

    /// <param name="teamGroupIndex">The group that the screen below shows.</param>
    public static void Open(int teamGroupIndex, SceneModel from)
    {
        Analytics.Instance.NavigationButtonPress($"{from.Scene}", from.AnalyticsDetails, $"{Scene.TeamGroupModal}", "");
        ModalManager.Instance.PushModal(new TeamGroupModalModel(teamGroupIndex));
    }
}
