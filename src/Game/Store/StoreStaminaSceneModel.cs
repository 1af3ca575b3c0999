namespace QV;

public sealed class StoreStaminaSceneModel() : PlaceModel(Scene.StoreStamina, "")
{
    public override string Title => $"{PlaceholderTitles.Shop}";
    public override bool IsModal => true;
}
