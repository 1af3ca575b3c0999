namespace QV;

/// <summary>Lists the groups of teams. The selected one becomes <see cref="UIPreferences.DefaultTeamGroupIndex"/>.</summary>
public sealed class TeamGroupModalModel(int teamGroupIndex) : SceneModel
{
    public int TeamGroupIndex => teamGroupIndex;
    public override Scene Scene => Scene.TeamGroupModal;
    public override bool IsModal => true;
}
