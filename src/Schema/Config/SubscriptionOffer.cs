using QV.Profile;

namespace QV.Config;

/// <summary>Sells the subscription for real money. It is sold out while the subscription is active.</summary>
public partial class SubscriptionOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    public bool IsIAP => true;

    public int AvailableInventory => GetAvailableInventory(_data.LivePlayer);

    public int AffordableInventory => AvailableInventory;

    OfferType IOffer.Kind => OfferType.Subscription;
    string IOffer.Id => OfferId;
    Gate2? IOffer.Gate2 => null;
    string IOffer.CurrencyId => "";
    int IOffer.CurrencyCost => 0;
    string? IOffer.NextOfferId => null;
    bool IOffer.DoesNotRestock => true;

    public void Setup(Data data) => _data = data;

    public int GetAvailableInventory(Player player) => player.VipInfo?.IsStatusActive == true ? 0 : 1;

    public int GetAffordableInventory(Player player) => GetAvailableInventory(player);
}
