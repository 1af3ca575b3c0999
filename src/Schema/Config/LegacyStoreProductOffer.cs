using QV.Profile;

namespace QV.Config;

/// <summary>Sells a product without a limit or a condition of its own.</summary>
public partial class LegacyStoreProductOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    public StoreProduct StoreProduct => _data.StoreProducts[StoreProductId];

    OfferType IOffer.Kind => OfferType.LegacyStoreProduct;
    string IOffer.Id => OfferId;
    Gate2? IOffer.Gate2 => null;
    string IOffer.CurrencyId => StoreProduct.BillingCurrencyId;
    int IOffer.CurrencyCost => StoreProduct.BillingPrice;
    string IOffer.IapProductId => StoreProduct.IapProductId;
    string? IOffer.NextOfferId => null;
    bool IOffer.DoesNotRestock => true;

    public void Setup(Data data) => _data = data;

    public int GetAvailableInventory(Player player) => int.MaxValue;

    public int GetAffordableInventory(Player player) => int.MaxValue;
}
