namespace QV;

public sealed class PopupMessageStaminaStoreButton : PopupMessagePlaceButton
{
    protected override string AnalyticsName => "PopupStaminaStoreButton";
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation("Store/Stamina");
}
