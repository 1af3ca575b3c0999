using Vantorial.Engine;

namespace QV;

/// <summary>Two products to buy, with the prices of the platform's store.</summary>
public sealed class DebugIAPModal : Component
{
    private static readonly string[] Products = ["gem-10-USD-anchor", "test-subscription1-1499-USD"];

    /// <summary>One for each product.</summary>
    [Set] public required DarkenButton[] Buttons { get; init; }

    public static SceneModel CreateModel() => new GenericPrefabModel("TestIAPModal")
    {
        TitleText = "Test IAP", Prefab = "debug/iap", ConfigureCB = static (content, _) => content.Need<DebugIAPModal>().Setup(),
    };

    public void Setup()
    {
        StoreManager.Instance.PricesChanged += Refresh;
        foreach (var (button, product) in Buttons.Zip(Products)) button.Setup(_ => StoreManager.Instance.BuyIAPProduct(product));
        Refresh();
    }

    protected override void OnDestroyed() => StoreManager.Instance.PricesChanged -= Refresh;

    private void Refresh()
    {
        foreach (var (button, product) in Buttons.Zip(Products))
            button.Object.NeedBelow<Label>(inactiveToo: true).Text =
                ConfigManager.Data.IapProducts.GetValueOrDefault(product) is not { } found ? "-"
                : StoreManager.Instance.PriceDisplayForVendorProductId(found.VendorProductId);
    }
}
