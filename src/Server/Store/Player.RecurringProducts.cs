using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Products that pay in instalments, one in each period. Missed ones are lost.</summary>
public sealed partial class Player
{
    /// <summary>By which part the first period is shorter, so that players who return at the usual time find the next payment.</summary>
    private const double Lead = 1.0 / 6;

    /// <summary>Begins the payments of a product, or adds to those that are still to come.</summary>
    internal void BeginPayments(StoreProduct product)
    {
        var (products, now) = (Profile.RecurringProducts ??= [], Game.Now);
        var former = product.IsActiveFor(Profile, now) ? products[product.StoreProductId] : null;
        var end = (former is null ? now.AddSeconds(-Lead * product.RecurringSeconds) : EndOf(former, product, periods: former.RemainingClaims + 1))
            .AddSeconds((double)product.RecurringSeconds * product.RecurringCount);
        products[product.StoreProductId] = new(product.StoreProductId, former?.NextClaimTime ?? Game.Time, DateTimeUTC.FromDateTime(end),
            (former?.RemainingClaims ?? 0) + product.RecurringCount, NewId());
    }

    /// <summary>Moves on to the product's next period.</summary>
    /// <returns>False if nothing is due.</returns>
    internal bool TakePayment(StoreProduct product)
    {
        if (!product.IsActiveFor(Profile, Game.Now) || product.RecurringSeconds <= 0) return false;
        var owned = Profile.RecurringProducts![product.StoreProductId];
        if (owned.NextClaimTime.ToDateTime() > Game.Now) return false;
        var end = EndOf(owned, product, periods: owned.RemainingClaims);
        // The periods are counted back from the end. The current one is paid now.
        owned.RemainingClaims = (int)Math.Ceiling((end - Game.Now).TotalSeconds / product.RecurringSeconds) - 1;
        owned.NextClaimTime = DateTimeUTC.FromDateTime(end.AddSeconds(-(double)owned.RemainingClaims * product.RecurringSeconds));
        owned.EndTime = DateTimeUTC.FromDateTime(end);
        return true;
    }

    /// <summary>Returns the end of the payments. The stored one is too late if the machine's clock was ahead when the product was bought.</summary>
    /// <param name="periods">The most that can be left.</param>
    private DateTime EndOf(RecurringProduct owned, StoreProduct product, int periods)
    {
        var end = owned.EndTime.ToDateTime();
        return end <= After(periods) ? end : After(periods - Lead);

        DateTime After(double count) => Game.Now.AddSeconds(count * product.RecurringSeconds);
    }
}
