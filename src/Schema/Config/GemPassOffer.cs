using QV.Profile;

namespace QV.Config;

/// <summary>Sells a product that pays out over several days. Players can have it once at a time.</summary>
public partial class GemPassOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    public StoreProduct StoreProduct => _data.StoreProducts[StoreProductId];

    public bool IsIAP => StoreProduct.IsIAP;

    public int AvailableInventory => GetAvailableInventory(_data.LivePlayer);

    public int AffordableInventory => GetAffordableInventory(_data.LivePlayer);

    string IOffer.CurrencyId => StoreProduct.BillingCurrencyId;
    int IOffer.CurrencyCost => StoreProduct.BillingPrice;
    string IOffer.IapProductId => StoreProduct.IapProductId;
    OfferType IOffer.Kind => OfferType.GemPass;
    string IOffer.Id => OfferId;
    string? IOffer.NextOfferId => null;
    bool IOffer.DoesNotRestock => true;

    public void Setup(Data data) => _data = data;

    public int GetAvailableInventory(Player player) => StoreProduct.IsActiveFor(player, _data.Context.Now) ? 0 : 1;

    public int GetAffordableInventory(Player player) => StoreProduct.GetAffordable(GetAvailableInventory(player), player);
}
