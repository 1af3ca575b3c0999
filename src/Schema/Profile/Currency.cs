using QV.Config;

namespace QV.Profile;

/// <summary>
/// A balance received from the server. The current amount is estimated from the recharge and discharge rates, with a
/// small delay, so that the client never shows more than the server grants.
/// </summary>
public partial class Currency
{
    /// <summary>The delay in milliseconds, added to the time that has passed, and to future times.</summary>
    private const float ElapseOffset = -300;
    private const long TickOffset = 300;

    private Data? _data;

    /// <summary>The currency's configuration, or null if it doesn't exist.</summary>
    public Config.Currency? ConfigCurrency { get; private set; }

    /// <summary>Whether the player can always buy more, in a store of its own.</summary>
    public bool IsPurchaseable =>
        _data is { Settings: var settings } && (ConfigCurrencyId == settings.HardCurrencyId || ConfigCurrencyId == settings.StaminaCurrencyId);

    private DateTime Now => (_data?.Context ?? DataContext.Default).Now;

    public void Setup(Data data)
    {
        _data = data;
        ConfigCurrency = data.Currencies.GetValueOrDefault(ConfigCurrencyId);
        if (LastRecharge is null && RechargeRate > 0) LastRecharge = DateTimeUTC.FromDateTime(Now);
        if (LastDecrement is null && DischargeRate > 0) LastDecrement = DateTimeUTC.FromDateTime(Now);
    }

    /// <summary>The current amount. <see cref="Amount"/> is that of the last change.</summary>
    public long AmountNow => GetEstimatedAmountNow(Max);

    /// <summary>Returns the current amount. Recharging stops at the limit, but amounts above the limit are kept.</summary>
    public long GetEstimatedAmountNow(long rechargeMaxAllowed)
    {
        if (Amount < rechargeMaxAllowed && RechargeRate > 0) return Math.Min(rechargeMaxAllowed, Amount + Ticks(LastRecharge, RechargeRate));
        if (Amount > 0 && DischargeRate > 0) return Math.Max(0, Amount - Ticks(LastDecrement, DischargeRate));
        return Amount;
    }

    /// <summary>-1 if the balance is full.</summary>
    public long GetEstimatedSecondsToNextRecharge() => NextRecharge() is { } next ? SecondsUntil(next) : -1;

    /// <summary>Negative if the balance is full or the server's update is overdue.</summary>
    public TimeSpan GetEstimatedTimeSpanToNextRecharge() => NextRecharge() is { } next ? next - Now : new TimeSpan(-1);

    /// <summary>Returns the progress from 0 to 1. Stays at 1 until the server sends an update.</summary>
    public float GetPercentProgressToNextRecharge(long rechargeMaxAllowed)
    {
        if (Amount >= rechargeMaxAllowed) return 1;
        return RechargeRate < 1 ? 0 : Math.Clamp(Elapsed(LastRecharge) / RechargeRate, 0, 1);
    }

    /// <summary>-1 if there is nothing left to discharge.</summary>
    public long GetEstimatedSecondsToNextDischarge()
    {
        var now = GetEstimatedAmountNow(0);
        return now < 1 || LastDecrement is null ? -1 : SecondsUntil(Moment(LastDecrement, (Amount - now + 1) * DischargeRate));
    }

    /// <summary>The value in scripts that need a number.</summary>
    public long ValueOf() => Amount;

    private DateTime? NextRecharge()
    {
        var now = Math.Max(0, GetEstimatedAmountNow(Max));
        return now >= Max || LastRecharge is null ? null : Moment(LastRecharge, RechargeRate * (now - Amount + 1));
    }

    private int Ticks(DateTimeUTC? since, float rate) => (int)MathF.Floor(Elapsed(since) / rate);

    private float Elapsed(DateTimeUTC? since) => since is null ? 0 : Math.Max(0, (float)(Now - Moment(since)).TotalMilliseconds + ElapseOffset);

    private long SecondsUntil(DateTime moment) => Math.Max(0, (long)Math.Round((float)(moment - Now).TotalMilliseconds / 1000.0));

    private static DateTime Moment(DateTimeUTC tick) => DateTime.UnixEpoch.AddMilliseconds(tick.Unix);

    private static DateTime Moment(DateTimeUTC tick, long later) => DateTime.UnixEpoch.AddMilliseconds(tick.Unix + later + TickOffset);
}
