using QV.Config;

namespace QV.Server;

/// <summary>
/// Balances that change with time. A balance below its maximum recharges by one unit per recharge interval; one that
/// doesn't recharge loses a unit per discharge interval. Reading a balance doesn't change it.
/// </summary>
internal static class Balances
{
    public static long AmountAt(this Profile.Currency balance, DateTime now) =>
        Recharges(balance) ? Math.Min(balance.Max, balance.Amount + Units(balance.LastRecharge, balance.RechargeRate, now))
        : Drains(balance) ? Math.Max(0, balance.Amount - Units(balance.LastDecrement, balance.DischargeRate, now))
        : balance.Amount;

    public static Profile.Currency New(Currency currency, long max, DateTime now)
    {
        var balance = new Profile.Currency(currency.CurrencyId, currency.RechargeRate, currency.StartingValue, max);
        balance.Reconfigure(currency, max, now);
        return balance;
    }

    /// <summary>Applies changed rates and limits.</summary>
    public static void Reconfigure(this Profile.Currency balance, Currency currency, long max, DateTime now) => Update(balance, now, () =>
    {
        (balance.RechargeRate, balance.Max) = (currency.RechargeRate, max);
        if (balance.DischargeRate != currency.DischargeRate) balance.DischargeRate = currency.DischargeRate;
        if (balance.RechargeRate > 0) balance.LastRecharge ??= DateTimeUTC.FromDateTime(now);
        if (balance.DischargeRate > 0) balance.LastDecrement ??= DateTimeUTC.FromDateTime(now);
    });

    /// <summary>Adds to the balance, or subtracts from it. Rewards may exceed the maximum.</summary>
    public static void Change(this Profile.Currency balance, long amount, DateTime now) => Update(balance, now, () => balance.Amount += amount);

    /// <summary>Sets a new maximum, and fills the balance up to it. A balance above it is kept.</summary>
    public static void Refill(this Profile.Currency balance, long max, DateTime now) =>
        Update(balance, now, () => (balance.Max, balance.Amount) = (max, Math.Max(max, balance.Amount)));

    /// <summary>If the change starts a new interval, it is counted from now on.</summary>
    private static void Update(Profile.Currency balance, DateTime now, Action change)
    {
        ApplyElapsedTime(balance, now);
        var (recharged, drained) = (Recharges(balance), Drains(balance));
        change();
        if (!recharged && Recharges(balance)) balance.LastRecharge = DateTimeUTC.FromDateTime(now);
        if (!drained && Drains(balance)) balance.LastDecrement = DateTimeUTC.FromDateTime(now);
    }

    /// <summary>A tick in the future was stored while the clock was wrong. The next interval is counted from now on.</summary>
    public static void CorrectClock(this Profile.Currency balance, DateTime now)
    {
        if (Moment(balance.LastRecharge) > now) balance.LastRecharge = DateTimeUTC.FromDateTime(now);
        if (Moment(balance.LastDecrement) > now) balance.LastDecrement = DateTimeUTC.FromDateTime(now);
    }

    /// <summary>Stores the current balance, and keeps the elapsed part of the current interval.</summary>
    private static void ApplyElapsedTime(Profile.Currency balance, DateTime now)
    {
        var amount = balance.AmountAt(now);
        if (Recharges(balance)) balance.LastRecharge = LastTick(balance.LastRecharge, balance.RechargeRate, now);
        else if (Drains(balance)) balance.LastDecrement = LastTick(balance.LastDecrement, balance.DischargeRate, now);
        balance.Amount = amount;
    }

    private static bool Recharges(Profile.Currency balance) => balance.RechargeRate > 0 && balance.Amount < balance.Max;

    private static bool Drains(Profile.Currency balance) => balance.DischargeRate > 0 && balance.Amount > 0 && !Recharges(balance);

    private static long Units(DateTimeUTC? lastTick, long interval, DateTime now) =>
        Moment(lastTick) is { } last ? Math.Max(0, (long)(now - last).TotalMilliseconds / interval) : 0;

    private static DateTimeUTC LastTick(DateTimeUTC? lastTick, long interval, DateTime now) =>
        DateTimeUTC.FromDateTime(Moment(lastTick)?.AddMilliseconds((double)Units(lastTick, interval, now) * interval) ?? now);

    /// <summary>Converts a tick from its milliseconds, which the calendar fields lack.</summary>
    private static DateTime? Moment(DateTimeUTC? tick) => tick is null ? null : DateTime.UnixEpoch.AddMilliseconds(tick.Unix);
}
