using QV.Profile;

namespace QV.Config;

public partial class StoreProduct
{
    /// <summary>Whether the product is sold for real money.</summary>
    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);

    /// <summary>Returns the amount that the player gets in total, by all payments of a recurring product.</summary>
    public int GetLifetimeAmount() => Recurring ? Amount * RecurringCount : Amount;

    /// <summary>Whether the player has this recurring product, with payments still to come.</summary>
    public bool IsActiveFor(Player player, DateTime now) =>
        Recurring && player.RecurringProducts?.GetValueOrDefault(StoreProductId) is { RemainingClaims: > 0 } owned && now < owned.EndTime.ToDateTime();

    /// <summary>Limits a stock to what the player can pay for.</summary>
    internal int GetAffordable(int available, Player player) => IsIAP ? available : OfferStock.Affordable(available, player, BillingCurrencyId, BillingPrice);
}
