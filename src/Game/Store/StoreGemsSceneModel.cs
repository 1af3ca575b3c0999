namespace QV;

public sealed class StoreGemsSceneModel() : PlaceModel(Scene.StoreGems, "")
{
    public override bool IsModal => true;

    public static StoreGemsSceneModel GemStore() => new();
}
