using QV.Config;

namespace QV.Profile;

/// <summary>
/// A balance as the server last told it. What time has added or taken since then is estimated, a little late rather than
/// early: nobody shall be shown what the server doesn't grant yet.
/// </summary>
public partial class Currency
{
    private const float ElapseOffset = -300;

    /// <summary>The same margin for moments to come.</summary>
    private const long TickOffset = 300;

    private Data? _data;

    /// <summary>None for one that the configuration doesn't know.</summary>
    public Config.Currency? ConfigCurrency { get; private set; }

    private DateTime Now => (_data?.Circumstances ?? Circumstances.Default).Now;

    public void Setup(Data data)
    {
        _data = data;
        ConfigCurrency = data.Currencies.GetValueOrDefault(ConfigCurrencyId);
        if (LastRecharge is null && RechargeRate > 0) LastRecharge = DateTimeUTC.FromDateTime(Now);
        if (LastDecrement is null && DischargeRate > 0) LastDecrement = DateTimeUTC.FromDateTime(Now);
    }

    /// <summary>What was earned beyond the limit stays; time adds up to it.</summary>
    public long GetEstimatedAmountNow(long rechargeMaxAllowed)
    {
        if (Amount < rechargeMaxAllowed && RechargeRate > 0) return Math.Min(rechargeMaxAllowed, Amount + Ticks(LastRecharge, RechargeRate));
        if (Amount > 0 && DischargeRate > 0) return Math.Max(0, Amount - Ticks(LastDecrement, DischargeRate));
        return Amount;
    }

    /// <summary>-1 when nothing is missing.</summary>
    public long GetEstimatedSecondsToNextRecharge() => NextRecharge() is { } next ? SecondsUntil(next) : -1;

    /// <summary>Below zero when nothing is missing, or when the server is late.</summary>
    public TimeSpan GetEstimatedTimeSpanToNextRecharge() => NextRecharge() is { } next ? next - Now : new TimeSpan(-1);

    /// <summary>From 0 to 1. It stays at 1 until the server tells of a newer tick.</summary>
    public float GetPercentProgressToNextRecharge(long rechargeMaxAllowed)
    {
        if (Amount >= rechargeMaxAllowed) return 1;
        return RechargeRate < 1 ? 0 : Math.Clamp(Elapsed(LastRecharge) / RechargeRate, 0, 1);
    }

    /// <summary>-1 when there is nothing left to lose.</summary>
    public long GetEstimatedSecondsToNextDischarge()
    {
        var now = GetEstimatedAmountNow(0);
        return now < 1 || LastDecrement is null ? -1 : SecondsUntil(Moment(LastDecrement, (Amount - now + 1) * DischargeRate));
    }

    public bool IsPurchaseable() =>
        _data is { Settings: { } settings } && (ConfigCurrencyId == settings.HardCurrencyId || ConfigCurrencyId == settings.StaminaCurrencyId);

    /// <summary>What scripts see where they need a number.</summary>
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
