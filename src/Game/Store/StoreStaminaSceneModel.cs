namespace QV;

public sealed class StoreStaminaSceneModel() : PlaceModel(Scene.StoreStamina, "")
{
    public override bool IsModal => true;
}
