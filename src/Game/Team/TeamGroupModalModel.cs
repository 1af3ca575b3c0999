namespace QV;

/// <summary>The groups of teams. The one that is chosen becomes <see cref="UIPreferences.DefaultTeamGroupIndex"/>.</summary>
public sealed class TeamGroupModalModel(int teamGroupIndex) : SceneModel
{
    public int TeamGroupIndex => teamGroupIndex;
    public override Scene Scene => Scene.TeamGroupModal;
    public override bool IsModal => true;
}
