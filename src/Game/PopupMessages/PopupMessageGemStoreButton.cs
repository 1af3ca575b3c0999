namespace QV;

public sealed class PopupMessageGemStoreButton : PopupMessagePlaceButton
{
    protected override string AnalyticsName => "PopupGemStoreButton";
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation("Store/Gem");
}
