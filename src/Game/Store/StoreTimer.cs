using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the end of a store, and to its next restock or new offer. If both are ahead, the two alternate.</summary>
public sealed class StoreTimer : StoreElement
{
    /// <summary>Changes that are further ahead are none for a player.</summary>
    private static readonly TimeSpan Farthest = TimeSpan.FromDays(365);

    /// <summary>Has the two countdowns as children.</summary>
    [Set] public required FadeBetweenChildren Texts { get; init; }

    [Set] public required CountdownTimerDisplay EndTimer { get; init; }
    [Set] public required CountdownTimerDisplay RestockTimer { get; init; }

    /// <summary>Whether the store changes by itself.</summary>
    public bool IsShown { get; private set; }

    public override void Setup(Store store)
    {
        // A restock doesn't open a closed store.
        var (end, restock, newOffers) = store.StoreIsAvailable()
            ? (store.GetSecondsToEndRefresh(), store.GetSecondsToRestockRefresh(), StoreUtil.GetSecondsToNewOffers(store))
            : (Store.Never, Store.Never, Store.Never);
        var hasEnd = Show(EndTimer, end, LocalizedStoreStrings.STORE_CURRENCIES_ENDS_IN_FORMAT);
        // New offers matter more than a restock, even if that is sooner.
        var hasNewOffers = newOffers < Math.Min(end, Farthest.TotalSeconds);
        var hasRestock = hasNewOffers ? Show(RestockTimer, newOffers, LocalizedStoreStrings.STORE_CURRENCIES_NEW_OFFERS_IN_FORMAT)
            : Show(RestockTimer, restock < end ? restock : Store.Never, LocalizedStoreStrings.STORE_CURRENCIES_RESTOCKS_IN_FORMAT);
        Object.Active = IsShown = hasEnd || hasRestock;
        var settings = ConfigManager.Data.Settings;
        (Texts.HoldSeconds, Texts.FadeSeconds) =
            ((float)settings.GachaExpirationTextFadeIntervalSeconds, (float)settings.GachaExpirationTextFadeDurationSeconds);
        if (IsShown) Texts.Activate();
    }

    private static bool Show(CountdownTimerDisplay timer, double seconds, LocalizedString format)
    {
        timer.Object.Active = seconds < Farthest.TotalSeconds;
        if (!timer.Object.Active) return false;
        timer.FormatString = $"{format}";
        timer.SetupWithTargetDateTime(StoreUtil.TimeIn(seconds));
        return true;
    }
}
