using QV.Profile;

namespace QV.Config;

/// <summary>Sells a product of the gem store.</summary>
public partial class GemOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    public StoreProduct StoreProduct => _data.StoreProducts[StoreProductId];

    public bool IsIAP => StoreProduct.IsIAP;

    public int AvailableInventory => int.MaxValue;

    public int AffordableInventory => GetAffordableInventory(_data.LivePlayer);

    string IOffer.CurrencyId => StoreProduct.BillingCurrencyId;
    int IOffer.CurrencyCost => StoreProduct.BillingPrice;
    string IOffer.IapProductId => StoreProduct.IapProductId;
    OfferType IOffer.Kind => OfferType.Gem;
    string IOffer.Id => OfferId;
    string? IOffer.NextOfferId => null;
    bool IOffer.DoesNotRestock => true;

    public void Setup(Data data) => _data = data;

    public int GetAvailableInventory(Player player) => int.MaxValue;

    public int GetAffordableInventory(Player player) => StoreProduct.GetAffordable(int.MaxValue, player);
}
