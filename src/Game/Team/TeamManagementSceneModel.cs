namespace QV;

[Place("TeamManagement")]
public sealed class TeamManagementSceneModel() : TeamPlaceModel(Scene.TeamManagement, TeamSegmentedBar.Team);
