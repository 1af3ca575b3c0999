using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the currency that the mission takes in the image beside it.</summary>
public sealed class MissionNodeImage : MissionNodeElement
{
    [Set] public Mission.CostCurrency ImageType { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var asset = Data.Currencies.GetValueOrDefault(mission.CostIn(ImageType).CurrencyId)?.SmallAssetId;
        Object.GetOrAdd<AsyncImage>().Setup(asset is null ? null : Data.Assets[asset]);
    }
}
