namespace QV;

public sealed class SkinListSceneModel() : TeamPlaceModel(Scene.SkinList, TeamSegmentedBar.Skins)
{
    public Profile.Player? Player { get; init; }
}
