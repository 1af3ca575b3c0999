using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the end of a store, to its next restock, or to its next new offer, whichever comes first.</summary>
public sealed class StoreTimer : Component, IStaticLocalizer
{
    private static readonly LocalizedString EndsIn = LocalizedString.CreateString("Ends in");
    private static readonly LocalizedString RestocksIn = LocalizedString.CreateString("Restocks in");
    private static readonly LocalizedString NewOffersIn = LocalizedString.CreateString("New offers in");

    [Set] public required Label Text { get; init; }
    [Set] public required CountdownTimerDisplay Countdown { get; init; }

    /// <summary>Whether the store changes by itself.</summary>
    public bool IsShown { get; private set; }

    public void Setup(Store store)
    {
        var seconds = StoreUtil.GetSecondsToNextRefresh(store);
        // Changes that are years ahead are none for a player.
        IsShown = seconds < TimeSpan.FromDays(365).TotalSeconds;
        Object.Active = IsShown;
        if (!IsShown) return;
        Text.Text = seconds >= store.GetSecondsToEndRefresh() ? $"{EndsIn}" : seconds >= store.GetSecondsToRestockRefresh() ? $"{RestocksIn}" : $"{NewOffersIn}";
        Countdown.SetupWithTargetDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(seconds));
    }
}
