using System.Globalization;

namespace QV.Config;

public partial class Currency : IConfigSetup
{
    /// <summary>The icon in bars and lists.</summary>
    public Asset? Asset { get; private set; }

    /// <summary>The icon for a single currency in large size.</summary>
    public Asset? LargeAsset { get; private set; }

    /// <summary>Returns the name that fits the amount, such as "1 Wardrobe Key".</summary>
    public string NameOf(long amount) => $"{(PluralForms.IsSingular(amount, CultureInfo.CurrentCulture) ? DisplayOne ?? Display : Display)}";

    public void Setup(Data data)
    {
        Asset = Find(SmallAssetId);
        LargeAsset = Find(LargeAssetId);

        Asset? Find(string? id) => string.IsNullOrEmpty(id) ? null : data.Assets.GetValueOrDefault(id);
    }
}
