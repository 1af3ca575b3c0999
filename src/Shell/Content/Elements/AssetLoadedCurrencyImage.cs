using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedCurrencyImage : AssetLoadedImage
{
    public enum PictureSize { Small, Large }

    [Set] public string CurrencyId { get; set; } = "";
    [Set] public PictureSize AssetType { get; set; }

    protected override Asset? GetAsset()
    {
        if (CurrencyId == "") return null;
        var currency = ConfigManager.Data.Currencies.Need(CurrencyId);
        return AssetType == PictureSize.Large ? currency.LargeAsset : currency.Asset;
    }
}
