using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class GamerHudBarTests : ChromeTest
{
    private static GamerHudBar Bar => Chrome.GamerHudBar;

    private void FramesUntil(Func<bool> condition)
    {
        for (var i = 0; i < 200 && !condition(); i++) Frames(1, 0.05);
    }

    [Theory]
    [InlineData(0, "0:00")]
    [InlineData(125, "2:05")]
    [InlineData(3659, "60:59")]
    [InlineData(3660, "1:01:00")]
    public void Hours_are_shown_from_61_minutes_on(long seconds, string text) => Assert.Equal(text, GamerHudBar.TimeText(seconds));

    [Fact]
    public void The_bar_follows_the_profile_and_alternates_with_the_recharge_time()
    {
        Assert.Equal(("RANK 27", "VIP 4", "48,210", "365", "38/60"),
            (Bar.GamerRank.Text, Bar.VipLevelText.Text, Bar.GoldAmount.Text, Bar.GemAmount.Text, Bar.StaminaAmount.Text));
        Assert.Equal("pictures/icons/gold", ConfigManager.Data.Currencies["gold"].Asset?.AssetPath);
        Page.Earn();
        Frames();
        Assert.Equal(("1,048,210", "12/60"), (Bar.GoldAmount.Text, Bar.StaminaAmount.Text));

        FramesUntil(() => Bar.StaminaRechargeTimer.Color.A == 1);
        Assert.Equal(0, Bar.StaminaAmount.Color.A);
        Assert.Matches("^[34]:[0-5][0-9]$", Bar.StaminaRechargeTimer.Text);
        FramesUntil(() => Bar.StaminaAmount.Color.A == 1);
        Assert.Equal(0, Bar.StaminaRechargeTimer.Color.A);
    }

    [Fact]
    public void The_recharge_time_leaves_when_the_balance_is_full()
    {
        FramesUntil(static () => Bar.StaminaRechargeTimer.Color.A == 1);
        ProfileManager.Instance.ApplyUpdate(new() { Currencies = new() { ["stamina"] = new("stamina", 300_000, 60, 60) } });
        Frames(15, 0.1);
        Assert.Equal((1, 0), (Bar.StaminaAmount.Color.A, Bar.StaminaRechargeTimer.Color.A));
    }

    [Fact]
    public void A_press_while_the_recharge_time_fades_in_keeps_it_apart_from_the_balance()
    {
        FramesUntil(static () => Bar.StaminaRechargeTimer.Color.A is > 0 and < 1);
        var place = World.Pointer.PlaceOf(Bar.StaminaButton.Object);
        World.Press(place);
        Frames(8, 0.05);
        World.MoveTo(place - new Vector2(0, 300));
        World.Release(place - new Vector2(0, 300));
        Assert.Equal((0, 1), (Bar.StaminaAmount.Color.A, Bar.StaminaRechargeTimer.Color.A));
    }

    [Fact]
    public void Full_energy_shows_no_recharge_time()
    {
        ProfileManager.Instance.ApplyUpdate(new() { Currencies = new() { ["stamina"] = new("stamina", 300_000, 60, 60) } });
        for (var i = 0; i < 100; i++)
        {
            Frames(1, 0.1);
            Assert.Equal(1, Bar.StaminaAmount.Color.A);
        }
    }

    [Fact]
    public void Currencies_on_the_bar_are_not_shown_twice() =>
        Assert.Equal([true, true, false, false], new[] { "stamina", "gold", "honor", "" }.Select(GamerHudBar.CurrencyShownOnBar));

    [Theory]
    [InlineData(LootItemType.Hero, 3, "hero/ada/1:3")]
    [InlineData(LootItemType.InboxCampaign, 3, "inboxcampaign/ada/1")]
    [InlineData(LootItemType.Nothing, 0, "")]
    public void A_cards_id_describes_its_item(LootItemType type, int awakening, string key) =>
        Assert.Equal(key, CardUtil.KeyForLoot(type, "ada", 1, awakening));

    [Fact]
    public void Cards_are_pooled_and_reused()
    {
        var cards = ChromeManager.Instance.Cards;
        Driver.Until(() => cards.CurrencyCardObjectPool.PooledObjects.Count == 3, "cards in advance");
        var gold = ConfigManager.Data.Currencies["gold"];
        var out3 = Enumerable.Range(1, 3).Select(amount => cards.CardForCurrency(gold, amount).Object).ToHashSet();
        Assert.Equal("1.2k", cards.CreateSmallCardFor(LootItemType.Currency, "gem", 1250).Object.NeedBelow<Label>(inactiveToo: true).Text);
        cards.PurgeObjectPools();
        foreach (var card in out3) card.Need<CurrencyCard>().Destroy();
        Assert.True(out3.SetEquals(Enumerable.Range(1, 3).Select(amount => cards.CardForCurrency(gold, amount).Object)));
    }
}
