namespace QV;

public sealed class StoreGemsSceneModel() : PlaceModel(Scene.StoreGems, "")
{
    public override string Title => $"{PlaceholderTitles.Shop}";
    public override bool IsModal => true;

    public static StoreGemsSceneModel GemStore() => new();
}
