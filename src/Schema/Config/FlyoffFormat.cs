namespace QV.Config;

public partial class FlyoffFormat : IConfigSetupKey
{
    public const string DefaultKey = "Default";

    public Asset? Animation { get; private set; }

    public void Setup(Data data, string key)
    {
        FlyoffFormatId = key;
        Animation = null;
        if (!string.IsNullOrEmpty(AnimationAssetId)) data.FlyoffAssets.Add(Animation = data.Assets[AnimationAssetId]);
        if (RangeMaxAsDouble < 0) RangeMaxAsDouble = double.MaxValue;
        if (key == DefaultKey) data.DefaultFlyoff = this;
    }
}
