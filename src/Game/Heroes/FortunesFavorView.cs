using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the bonus draws after a power-up as a lucky wheel. Its owner sets up the buttons.</summary>
public sealed class FortunesFavorView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        FORTUNES_FAVOR_SUBHEADER_EVOLUTION = LocalizedString.Create(
            "FORTUNES_FAVOR_SUBHEADER_EVOLUTION", "Spin the Fortune's Favor wheel for a chance at bonus LVLs!"),
        FORTUNES_FAVOR_SUBHEADER_FUSION = LocalizedString.Create(
            "FORTUNES_FAVOR_SUBHEADER_FUSION", "Spin the Fortune's Favor wheel for a chance at bonus XP!"),
        FORTUNES_FAVOR_SPIN = LocalizedString.Create("FORTUNES_FAVOR_SPIN", "Spin."),
        FORTUNES_FAVOR_SPIN_AGAIN_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_SPIN_AGAIN_FORMAT", "Spin Again?\n{0:N0}"),
        FORTUNES_FAVOR_BONUS_LEVEL_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_BONUS_LEVEL_FORMAT", "+{0} LVL"),
        FORTUNES_FAVOR_BONUS_XP_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_BONUS_XP_FORMAT", "+{0}% XP"),
        FORTUNES_FAVOR_NONE = LocalizedString.Create("FORTUNES_FAVOR_NONE", "None"),
        FORTUNES_FAVOR_DONE = LocalizedString.Create("FORTUNES_FAVOR_DONE", "Done");

    [Set] public FavorType ViewType { get; init; }
    [Set] public required Label SubHeader { get; init; }
    [Set] public required Label LastText { get; init; }

    /// <summary>Spins the wheel for the first time, and later accepts the best bonus.</summary>
    [Set] public required DarkenButton AcceptButton { get; init; }
    [Set] public required Label BestText { get; init; }
    [Set] public required SceneObject AcceptText { get; init; }

    [Set] public required DarkenButton SpinAgainButton { get; init; }
    [Set] public required Label SpinAgainText { get; init; }
    [Set] public required AsyncImage SpinAgainIcon { get; init; }

    /// <summary>Spins the wheel for a video.</summary>
    [Set] public required DarkenButton AdButton { get; init; }

    /// <summary>What the player has of the currency for the next draw.</summary>
    [Set] public required SceneObject Balance { get; init; }
    [Set] public required AsyncImage BalanceIcon { get; init; }
    [Set] public required Label BalanceText { get; init; }

    /// <summary>Shows the wheel before the first draw.</summary>
    public void ShowInitial()
    {
        Balance.Active = AdButton.Object.Active = AcceptText.Active = SpinAgainButton.Object.Active = false;
        SubHeader.Text = $"{(ViewType == FavorType.HeroEvolution ? FORTUNES_FAVOR_SUBHEADER_EVOLUTION : FORTUNES_FAVOR_SUBHEADER_FUSION)}";
        SpinAgainText.Text = BestText.Text = $"{FORTUNES_FAVOR_SPIN}";
        LastText.Text = "";
    }

    public void Show(FortunesFavorSpin spin)
    {
        var (last, best) = (spin.AvailableRewards[spin.LastSpinReward], spin.AvailableRewards[spin.BestSpinReward]);
        LastText.Text = GetBonusText(last, FORTUNES_FAVOR_NONE);
        BestText.Text = GetBonusText(best, FORTUNES_FAVOR_DONE);
        AcceptText.Active = best >= 1;
        SpinAgainButton.Object.Active = spin.NextSpinAvailable;
        AdButton.Object.Active = spin is { NextSpinAvailable: true, SpinCount: 1 };
        Balance.Active = ConfigManager.Data.Currencies.TryGetValue(spin.NextSpinCurrencyId ?? "", out var currency);
        if (currency is null) return;
        BalanceIcon.Setup(currency.Asset);
        SpinAgainIcon.Setup(currency.Asset);
        BalanceText.Text = Util.Format("{0:N0}", ProfileManager.Player.GetCurrency(currency.CurrencyId)?.AmountNow ?? 0);
        SpinAgainText.Text = FORTUNES_FAVOR_SPIN_AGAIN_FORMAT.Format(spin.NextSpinCurrencyAmount);
        SpinAgainButton.Disabled = !PlayerUtils.Has(currency.CurrencyId, spin.NextSpinCurrencyAmount);
    }

    private string GetBonusText(int bonus, LocalizedString none) => bonus < 1 ? $"{none}"
        : (ViewType == FavorType.HeroEvolution ? FORTUNES_FAVOR_BONUS_LEVEL_FORMAT : FORTUNES_FAVOR_BONUS_XP_FORMAT).Format(bonus);
}
