using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The preview: what the power-up brings and costs.</summary>
public sealed partial class HeroPowerupController
{
    private static readonly LocalizedString EXP_GAINED_FORMAT = LocalizedString.Create("HERO_POWERUP_EXP_GAINED_FORMAT", "+{0:N0} XP");
    private static readonly LocalizedString HERO_POWERUP_AFFINITY_BONUS_FORMAT = LocalizedString.Create("HERO_POWERUP_AFFINITY_BONUS_FORMAT",
        "+{0:N0} AFFINITY BONUS!");

    private static readonly Color Missing = Color.Parse("#ff8a5c");

    private long _goldAmount;

    // --- What is powered up, as it is and as it will be

    [Set] public required HeroCard SourceHeroCard { get; init; }
    [Set] public required HeroCard TargetHeroCard { get; init; }
    [Set] public required RelicCard SourceRelicCard { get; init; }
    [Set] public required RelicCard TargetRelicCard { get; init; }

    /// <summary>The gains of a hero. A relic only has its power.</summary>
    [Set] public required SceneObject HeroGains { get; init; }

    [Set] public required StatGain Attack { get; init; }
    [Set] public required StatGain Health { get; init; }
    [Set] public required StatGain Recovery { get; init; }
    [Set] public required StatGain Power { get; init; }

    /// <summary>The effects of a relic, with their present and next values.</summary>
    [Set] public required Label RelicEffects { get; init; }

    [Set] public required Label ExpGainedText { get; init; }
    [Set] public required Label ExpAffinityBonusText { get; init; }
    [Set] public required DarkenButton PowerUpButton { get; init; }
    [Set] public required AsyncImage GoldIcon { get; init; }
    [Set] public required Label GoldAmount { get; init; }

    /// <summary>Points at the button when the tutorial wants it to be pressed.</summary>
    [Set] public required SceneObject ButtonHighlight { get; init; }

    private ItemCard SourceCard => _sourceRelic is null ? SourceHeroCard : SourceRelicCard;
    private ItemCard TargetCard => _sourceRelic is null ? TargetHeroCard : TargetRelicCard;

    /// <summary>Whether the selection is enough for the highest level. Experience beyond it would be lost.</summary>
    private bool ReachesHighestLevel => _sourceRelic is null
        ? ComputeHeroPowerUpStats().Level >= _sourceHero!.ConfigHero.LevelMax
        : ComputeRelicPowerUpStats().Level >= _sourceRelic.ConfigRelic.LevelMax;

    private void SetupStats()
    {
        var isHero = _sourceRelic is null;
        (SourceHeroCard.Object.Active, TargetHeroCard.Object.Active, HeroGains.Active) = (isHero, isHero, isHero);
        (SourceRelicCard.Object.Active, TargetRelicCard.Object.Active, Power.Object.Active) = (!isHero, !isHero, !isHero);
        RelicEffects.Object.Active = !isHero;
        if (_sourceRelic is null) SourceHeroCard.Setup(_sourceHero, this, showScrim: false, showSkin: true);
        else SourceRelicCard.Setup(_sourceRelic, this, showScrim: false);
        PowerUpButton.Setup(_ => PowerUpTapped());
        GoldIcon.Setup(Data.Currencies[Data.Settings.GoldCurrencyId].Asset);
    }

    private PowerupStats ComputeHeroPowerUpStats()
    {
        var stats = PowerupStats.ForHero(_sourceHero!, _selectedItems.Where(static item => item.IsPotion).Select(static item => item.Id), SelectedHeroes, Data);
        return IsTutorial ? stats with { GoldAmount = 0 } : stats;
    }

    private PowerupStats ComputeRelicPowerUpStats() => PowerupStats.ForRelic(_sourceRelic!, [.. SelectedRelics]);

    private void RefreshStats()
    {
        if (_sourceRelic is null) RefreshStatsForHero(_sourceHero!);
        else RefreshStatsForRelic(_sourceRelic);
    }

    private void RefreshStatsForHero(Profile.Hero hero)
    {
        var stats = ComputeHeroPowerUpStats();
        var target = hero.Clone();
        (target.Level, target.Xp) = (stats.Level, stats.Xp);
        TargetHeroCard.Setup(target, this, showScrim: false, showSkin: true);
        Attack.Show(hero.Attack, stats.Attack);
        Health.Show(hero.Health, stats.Health);
        Recovery.Show(hero.Recovery, stats.Recovery);
        RefreshPowerUpGoldAmount(stats.GoldAmount);
        var bonus = Math.Max(0, stats.AffinityBonus);
        ShowExperience(stats.XpGained - bonus);
        ExpAffinityBonusText.Text = bonus > 0 ? HERO_POWERUP_AFFINITY_BONUS_FORMAT.Format(bonus) : "";
    }

    private void RefreshStatsForRelic(Profile.Relic relic)
    {
        var stats = ComputeRelicPowerUpStats();
        var target = relic.Clone();
        (target.Level, target.Xp) = (stats.Level, stats.Xp);
        TargetRelicCard.Setup(target, this, showScrim: false);
        Power.Show(relic.DisplayPower, target.DisplayPower);
        RelicEffects.Text = SkillGrowth.Describe(relic, target);
        RefreshPowerUpGoldAmount(stats.GoldAmount);
        ShowExperience(stats.XpGained);
        ExpAffinityBonusText.Text = "";
    }

    private void ShowExperience(long xp) => ExpGainedText.Text = xp > 0 ? EXP_GAINED_FORMAT.Format(xp) : "";

    private void RefreshPowerUpGoldAmount(long goldAmount)
    {
        _goldAmount = goldAmount;
        GoldAmount.Text = Util.Format("{0:N0}", goldAmount);
        RefreshPowerUpButton();
    }

    private void RefreshPowerUpButton()
    {
        var canPay = PlayerUtils.Has(Data.Settings.GoldCurrencyId, _goldAmount);
        PowerUpButton.Disabled = _selectedItems.Count == 0 || !canPay;
        DarkenButton.Recolor(GoldAmount, canPay ? Color.White : Missing);
        ButtonHighlight.Active = IsTutorial && !PowerUpButton.Disabled;
    }
}
