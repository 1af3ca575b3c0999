namespace QV.Config;

public partial class HeroAsset
{
    public string GetCardAssetPath() => Asset.PathOf(CardAssetPath, CardAssetPathSp, IsSetCardAssetPathSp);

    public string GetPortraitAssetPath() => Asset.PathOf(PortraitAssetPath, PortraitAssetPathSp, IsSetPortraitAssetPathSp);

    public string GetBurnAssetPath() => Asset.PathOf(BurnAssetPath, BurnAssetPathSp, IsSetBurnAssetPathSp);

    public string GetAnimAssetPath() => Asset.PathOf(AnimAssetPath, AnimAssetPathSp, IsSetAnimAssetPathSp);

    public string GetAmbientFxAssetPath() => Asset.PathOf(AmbientFxAssetPath, AmbientFxAssetPathSp, IsSetAmbientFxAssetPathSp);
}
