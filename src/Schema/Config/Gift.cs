namespace QV.Config;

public partial class Gift : IConfigSetup
{
    public Asset? GiftAsset { get; private set; }

    public void Setup(Data data) => GiftAsset = Data.Link(data.Assets, IconAssetId);
}
