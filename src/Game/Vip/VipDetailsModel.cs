namespace QV;

[Place("VipDetails")]
public sealed class VipDetailsModel() : PlaceModel(Scene.VipDetails, "VIP_DETAILS", NavigationBarLayout.VipTitleOnly)
{
    public override string Title => $"{PlaceholderTitles.Circle}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.VipBgTile();
}
