using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the next new offer of a store. Without one, to its next restock or its end, whichever comes first.</summary>
public sealed class StoreTimer : StoreElement, IStaticLocalizer
{
    private static readonly LocalizedString EndsIn = LocalizedString.CreateString("Ends in");
    private static readonly LocalizedString RestocksIn = LocalizedString.CreateString("Restocks in");
    private static readonly LocalizedString NewOffersIn = LocalizedString.CreateString("New offers in");

    [Set] public required Label Text { get; init; }
    [Set] public required CountdownTimerDisplay Countdown { get; init; }

    /// <summary>Whether the store changes by itself.</summary>
    public bool IsShown { get; private set; }

    public override void Setup(Store store)
    {
        var newOffers = StoreUtil.GetSecondsToNewOffers(store);
        // Changes that are years ahead are none for a player.
        var hasNewOffers = newOffers < TimeSpan.FromDays(365).TotalSeconds;
        var seconds = hasNewOffers ? newOffers : StoreUtil.GetSecondsToNextRefresh(store);
        IsShown = seconds < TimeSpan.FromDays(365).TotalSeconds;
        Object.Active = IsShown;
        if (!IsShown) return;
        Text.Text = hasNewOffers ? $"{NewOffersIn}" : seconds >= store.GetSecondsToEndRefresh() ? $"{EndsIn}" : $"{RestocksIn}";
        Countdown.SetupWithTargetDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(seconds));
    }
}
