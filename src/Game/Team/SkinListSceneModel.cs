namespace QV;

public sealed class SkinListSceneModel() : TeamPlaceModel(Scene.SkinList)
{
    public Profile.Player? Player { get; init; }
}
