using System.Globalization;
using QV.AnalyticsEvents;
using QV.Wire;
using Hero = QV.Profile.Hero;

namespace QV;

public sealed partial class TallixAnalytics
{
    private const int ReportedMaterials = 6;

    public override void HeroMaxUpgrade(Config.HeroMaxUpgrade heroMaxUpgrade)
    {
        var instance = NewInstance();
        _tallix.ResetSequenceNumber();
        var amount = heroMaxUpgrade.Amount.ToString("N0", CultureInfo.InvariantCulture);
        Spend(amount, instance, $"{Scene.HeroMaxModal}", "HeroMaxUpgrade", heroMaxUpgrade.CurrencyId, heroMaxUpgrade.CurrencyAmount);
        LogEvent(new HeroMaxUpgrade { Itmtyp = amount, Itmqty = heroMaxUpgrade.CurrencyAmount, Itmid = heroMaxUpgrade.CurrencyId, Iid = instance });
    }

    public override void HeroFusion(string guid, Hero initialHero, Hero finalHero, int cost, int fortuneResult, List<Hero> materials) =>
        LogFusion(new HeroFusion(), guid, initialHero, finalHero, cost, fortuneResult, materials.Select(static hero => (hero.ConfigHeroId, hero.Level)));

    public override void XpPotionsFusion(string guid, Hero initialHero, Hero finalHero, int cost, int fortuneResult,
        IReadOnlyDictionary<string, int> materials) =>
        LogFusion(new XpPotionsFusion(), guid, initialHero, finalHero, cost, fortuneResult, materials.Select(static potion => (potion.Key, potion.Value)));

    public override void FortuneRespin(string guid, Hero hero, int fortuneResult, string currencyId, int currencyCost)
    {
        Spend(hero.ConfigHeroId, guid, $"{Scene.FortunesFavor}", "FortunesFavor", currencyId, currencyCost);
        LogEvent(new HeroFortuneRespin
        {
            Id = hero.ConfigHeroId, Iid = guid, Finalqty = hero.Level, Fortuneresult = fortuneResult, Itmid = currencyId,
            Itmqty = currencyCost
        });
    }

    public override void HeroSell(Hero hero, string guid) =>
        LogEvent(new HeroSell { Id = hero.ConfigHeroId, Heroid1 = hero.HeroId, Itmid = hero.ConfigHero.SellCurrencyId, Itmqty = hero.Sell, Iid = guid });

    public override void HeroAwakening(string guid, Hero initialHero, Hero finalHero, string currencyId, int currencyCost, Hero consumedHero) =>
        LogEvent(new HeroAwakening
        {
            Id = initialHero.ConfigHeroId,
            Iid = guid,
            Herolevel1 = initialHero.Level,
            Initialqty = initialHero.AwakeningLevel,
            Finalqty = finalHero.AwakeningLevel,
            Itmid = currencyId,
            Itmqty = currencyCost,
            Mtitmid1 = consumedHero.ConfigHeroId,
            Mtlvl1 = consumedHero.Level,
        });

    private void LogFusion(Record record, string guid, Hero initialHero, Hero finalHero, int cost, int fortuneResult,
        IEnumerable<(string Id, int Count)> materials)
    {
        (record["Id"], record["Iid"]) = (initialHero.ConfigHeroId, guid);
        (record["Initialqty"], record["Finalqty"]) = ((long)initialHero.Level, (long)finalHero.Level);
        (record["Itmid"], record["Itmqty"], record["Fortuneresult"]) = (Data.Settings.GoldCurrencyId, (long)cost, (long)fortuneResult);
        foreach (var (index, material) in materials.Take(ReportedMaterials).Index())
            (record[$"Mtitmid{index + 1}"], record[$"Mtlvl{index + 1}"]) = (material.Id, (long)material.Count);
        LogEvent(record);
    }

    private void Spend(string id, string instance, string details, string reason, string currency, long amount) =>
        LogEvent(new SpendPurchase { Id = id, Iid = instance, Details = details, Reason = reason, Itmtyp = Currency, Itmid = currency, Itmqty = amount });
}
