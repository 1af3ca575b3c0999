namespace QV.Config;

public partial class Crate : IConfigSetup
{
    public Asset? IconAsset { get; private set; }

    /// <summary>The effect shown when the crate is opened.</summary>
    public Asset? RedeemFXAsset { get; private set; }

    public void Setup(Data data) => (IconAsset, RedeemFXAsset) = (Data.Link(data.Assets, IconAssetId), Data.Link(data.Assets, RedeemFXAssetId));
}
