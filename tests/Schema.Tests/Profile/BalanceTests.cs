using QV.Config;
using Vantorial.Tests;
using Currency = QV.Profile.Currency;

namespace Vantorial.Schema.Tests;

public sealed class BalanceTests
{
    private readonly SmallGame _game = new();

    private Currency Start(Currency currency)
    {
        currency.Setup(_game.Data);
        return currency;
    }

    /// <summary>One unit per five minutes, and 300 ms of tolerance for delays of the server.</summary>
    [Theory]
    [InlineData(300, 10, 300, 0f)]
    [InlineData(299_000, 10, 1, 0.995_666f)]
    [InlineData(300_299, 10, 0, 0.999_996f)]
    [InlineData(300_300, 11, 300, 1f)]
    [InlineData(600_300, 12, 300, 1f)]
    [InlineData(86_400_000, 20, -1, 1f)]
    public void Stamina_recharges_up_to_its_limit(int milliseconds, long amount, long secondsToNext, float progress)
    {
        var stamina = Start(new Currency("stamina", 300_000, amount: 10, max: 20) { LastRecharge = DateTimeUTC.FromDateTime(_game.Now) });
        _game.Time = _game.Time.AddMilliseconds(milliseconds);
        Assert.Equal(amount, stamina.GetEstimatedAmountNow(stamina.Max));
        Assert.Equal(secondsToNext, stamina.GetEstimatedSecondsToNextRecharge());
        Assert.Equal(progress, stamina.GetPercentProgressToNextRecharge(stamina.Max), 0.000_01f);
    }

    [Theory]
    [InlineData(0, 3, 1)]
    [InlineData(1300, 2, 1)]
    [InlineData(60_000, 0, -1)]
    public void Discharging_balances_stop_at_0(int milliseconds, long amount, long secondsToNext)
    {
        var heat = Start(new Currency("heat", 0, amount: 3, max: 3) { DischargeRate = 1000 });
        _game.Time = _game.Time.AddMilliseconds(milliseconds);
        Assert.Equal(amount, heat.GetEstimatedAmountNow(heat.Max));
        Assert.Equal(secondsToNext, heat.GetEstimatedSecondsToNextDischarge());
    }

    [Fact]
    public void Amounts_above_the_limit_are_kept()
    {
        var stamina = Start(new Currency("stamina", 1000, amount: 50, max: 20));
        _game.Time = _game.Time.AddHours(1);
        Assert.Equal(50, stamina.GetEstimatedAmountNow(stamina.Max));
        Assert.Equal(-1, stamina.GetEstimatedSecondsToNextRecharge());
        Assert.Equal(new TimeSpan(-1), stamina.GetEstimatedTimeSpanToNextRecharge());
    }

    [Fact]
    public void Every_currency_has_a_balance()
    {
        foreach (var id in new[] { "gold", "cup", "festival", "stamina" })
            _game.Data.Currencies[id] = new() { CurrencyId = id, IsGuild = id == "cup", IsGlobal = id == "festival", RechargeRate = id == "stamina" ? 1 : 0 };
        _game.Me.Currencies = new() { ["gold"] = new("gold", 0, 7, 0), ["cup"] = new("cup", 0, 1, 0) };
        _game.Me.GlobalCurrencies = new() { ["festival"] = new("festival", 0, 1000, 0) };
        var player = _game.Start();
        Assert.Equal(["Currency omitted from profile, but has a recharge rate: stamina"], _game.Log);
        Assert.Equal([7, 1, 1000, 0], new[] { "gold", "cup", "festival", "stamina" }.Select(id => player.GetCurrency(id)!.Amount));
        Assert.Null(player.GetCurrency("unheard of"));

        new QV.Profile.Player { Currencies = [] }.Setup(_game.Data);
        Assert.Single(_game.Log);

        player.GuildInfo = new() { Currencies = new() { ["cup"] = new("cup", 0, 50, 0) } };
        player.GuildBasicInfo = new();
        Assert.Equal(50, player.GetCurrency("cup")!.Amount);
    }
}
