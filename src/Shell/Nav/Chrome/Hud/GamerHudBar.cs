using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the player's name, rank and currencies. It reads the live profile every frame and redraws what has changed,
/// so it needs no notifications.
/// </summary>
public sealed class GamerHudBar : Component, IUpdate
{
    private const float FadeSeconds = 0.3f;

    /// <summary>From this many seconds on, hours are shown; below it, minutes go beyond 59.</summary>
    private const long SecondsWithHours = 3660;

    private static readonly LocalizedString GAMER_HUD_RANK_FORMAT = LocalizedString.Create("GAMER_HUD_RANK_FORMAT", "RANK {0:N0}");
    private static readonly LocalizedString GAMER_HUD_VIP_FORMAT = LocalizedString.Create("GAMER_HUD_VIP_FORMAT", "VIP {0:N0}");

    private string _gamerRankLast = "", _nameLast = "";
    private HeroAsset? _leaderLast;
    private long _goldAmountLast = -1, _gemAmountLast = -1, _staminaAmountLast = -1, _staminaMaxLast = -1, _xpAmountLast = -1;
    private int _vipLevelLast = -1;
    private bool? _vipActiveStatusLast;
    private Config.Data? _configLast;

    [Set] public required Label GamerName { get; init; }
    [Set] public required Label GamerRank { get; init; }
    [Set] public required HudBar RankProgress { get; init; }
    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label VipLevelText { get; init; }
    [Set] public required Label GoldAmount { get; init; }
    [Set] public required Label GemAmount { get; init; }

    /// <summary>Shown alternately with the time until the next point.</summary>
    [Set] public required Label StaminaAmount { get; init; }

    [Set] public required Label StaminaRechargeTimer { get; init; }
    [Set] public required HudBar StaminaProgress { get; init; }
    [Set] public required AsyncImage StaminaImage { get; init; }
    [Set] public required AsyncImage GoldImage { get; init; }
    [Set] public required AsyncImage GemImage { get; init; }
    [Set] public required DarkenButton RankButton { get; init; }
    [Set] public required DarkenButton StaminaButton { get; init; }
    [Set] public required DarkenButton GemButton { get; init; }
    [Set] public required DarkenButton VipButton { get; init; }

    /// <summary>Opens the developers' page. Hidden from players.</summary>
    [Set] public required DarkenButton DebugButton { get; init; }

    /// <summary>The backgrounds of the VIP button while the status is active and while it isn't.</summary>
    [Set] public required SceneObject VipButtonBackground { get; init; }

    [Set] public required SceneObject VipButtonNonVipBackground { get; init; }

    /// <summary>
    /// Whether the bar follows the player's balances. While it slides out for a screen without it, it keeps the old ones: such a screen may still
    /// reveal what the player has won. Modals above such a screen can show the bar again.
    /// </summary>
    private static bool ShowsAmounts => ChromeManager.Instance.Chrome.Live() is { HudBarVisible: true }
        && (ModalManager.Instance.ModalIsActive || SceneManager.Instance.CurrentSceneModel.ChromeLayout.HasFlag(ChromeLayout.GamerHudBar));

    /// <summary>Lets screens avoid showing a currency twice.</summary>
    public static bool CurrencyShownOnBar(string? currencyId) =>
        !string.IsNullOrEmpty(currencyId) && ConfigManager.Data.Settings is var settings
        && (currencyId == settings.GoldCurrencyId || currencyId == settings.StaminaCurrencyId || currencyId == settings.HardCurrencyId);

    /// <summary>Returns the icon beside the amount of a currency, or null if the bar doesn't show it.</summary>
    public AsyncImage? FindCounter(string currencyId) => ConfigManager.Data.Settings is var settings && currencyId == settings.GoldCurrencyId ? GoldImage
        : currencyId == settings.HardCurrencyId ? GemImage
        : currencyId == settings.StaminaCurrencyId ? StaminaImage : null;

    /// <summary>Call it after a change of language.</summary>
    public void ForceUpdateLabels()
    {
        (_vipLevelLast, _gamerRankLast) = (-1, "");
        (_goldAmountLast, _gemAmountLast, _staminaMaxLast) = (-1, -1, -1);
        Update();
    }

    public void Update()
    {
        if (ProfileManager.Player is not { } player || ConfigManager.Data is not { } config) return;
        if (config != _configLast) LoadHudAssets(_configLast = config);
        UpdateGamer(player);
        if (player.Currencies is { } currencies && ShowsAmounts)
        {
            if (currencies.GetValueOrDefault(config.Settings.GoldCurrencyId) is { } gold)
                Show(GoldAmount, GoldImage, ref _goldAmountLast, gold.GetEstimatedAmountNow(int.MaxValue));
            if (currencies.GetValueOrDefault(config.Settings.HardCurrencyId) is { } gems) Show(GemAmount, GemImage, ref _gemAmountLast, gems.Amount);
            if (currencies.GetValueOrDefault(config.Settings.StaminaCurrencyId) is { } stamina) UpdateStamina(stamina);
        }
        UpdateVip(player);
    }

    public void UpdateVip(Player player)
    {
        var isHidden = ConfigManager.Data.VipSettings?.HideVipUI ?? false;
        if (VipButton.Object.Active == isHidden) VipButton.Object.Active = !isHidden;
        if (isHidden) return;
        var isActive = player.VipInfo?.IsStatusActive ?? false;
        if (isActive != _vipActiveStatusLast)
        {
            _vipActiveStatusLast = isActive;
            VipButtonBackground.Active = isActive;
            VipButtonNonVipBackground.Active = !isActive;
        }
        var level = player.Stats?.VipLevel ?? 0;
        if (level == _vipLevelLast) return;
        _vipLevelLast = level;
        VipLevelText.Text = GAMER_HUD_VIP_FORMAT.Format(player.GetLevelForDisplay(level));
    }

    /// <summary>Loads the configured icons of the currencies.</summary>
    private void LoadHudAssets(Config.Data config)
    {
        var (currencies, settings) = (config.Currencies, config.Settings);
        StaminaImage.Setup(currencies.GetValueOrDefault(settings.StaminaCurrencyId)?.Asset);
        GoldImage.Setup(currencies.GetValueOrDefault(settings.GoldCurrencyId)?.Asset);
        GemImage.Setup(currencies.GetValueOrDefault(settings.HardCurrencyId)?.Asset);
    }

    /// <summary>Shows the amount of stamina and the time until the next point alternately.</summary>
    public IEnumerator StaminaRechargeCR()
    {
        (StaminaAmount.Color, StaminaRechargeTimer.Color) = (StaminaAmount.Color.WithAlpha(1), StaminaRechargeTimer.Color.WithAlpha(0));
        while (ProfileManager.Player is null || ConfigManager.Data is null) yield return null;
        while (true)
        {
            // At least one second, whatever the configuration says.
            yield return Wait.Seconds(Math.Max(1, ConfigManager.Data.Settings.StaminaRechargeValueSeconds));
            yield return ShowTimer(StaminaAmount, StaminaRechargeTimer, static () =>
                ProfileManager.Player?.Currencies?.GetValueOrDefault(ConfigManager.Data.Settings.StaminaCurrencyId)?.GetEstimatedSecondsToNextRecharge() ?? -1);
        }
    }

    /// <summary>Fades from an amount to the time until its next change for a few seconds, and back. The amount may stop changing meanwhile.</summary>
    /// <param name="seconds">Returns the time. Negative if no change is expected.</param>
    internal static IEnumerator ShowTimer(Label amount, Label timer, Func<long> seconds)
    {
        if (seconds() is var first && first < 0) yield break;
        timer.Text = TimeText(first);
        yield return CrossFade(amount, timer);
        for (var i = 0; i < ConfigManager.Data.Settings.StaminaRechargeTimerSeconds && seconds() is >= 0 and var left; i++)
        {
            timer.Text = TimeText(left);
            yield return Wait.Seconds(1);
        }
        yield return CrossFade(timer, amount);
    }

    public static string TimeText(long seconds) => seconds >= SecondsWithHours
        ? Util.Format("{0}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60)
        : Util.Format("{0}:{1:D2}", seconds / 60, seconds % 60);

    protected override void OnCreated()
    {
        RankButton.Setup(OnRankPressed, null, "hud-rank");
        StaminaButton.Setup(OnStaminaPressed, null, "hud-stamina");
        GemButton.Setup(OnGemPressed, null, "hud-gems");
        VipButton.Setup(OnVipPressed, null, "hud-vip");
        DebugButton.Object.Active = DebugOptions.ShowDebugOptions;
        if (!DebugOptions.ShowDebugOptions) return;
        DebugButton.Setup(OnDebugPressed, null, "hud-debug");
        RankButton.SetupLongClick(OnDebugPressed, null, "hud-debug");
        RankButton.LongPressEnabled = true;
    }

    protected override void OnEnabled() => StartRoutine(StaminaRechargeCR());

    private static void OnRankPressed(object? _)
    {
        if (ProfileManager.Player is not { } player) return;
        LogPress(Scene.PlayerProfile, player.BasicInfo?.GamerId);
        SceneManager.Instance.PushScene(NavigationUtil.Need("PlayerProfile"));
    }

    private static void OnDebugPressed(object? _) => ModalManager.Instance.PushModal(new DebugScreenModel());

    private static void OnStaminaPressed(object? _)
    {
        LogPress(Scene.StoreStamina);
        ModalManager.Instance.PushModal(NavigationUtil.Need("Store/Stamina"));
    }

    private static void OnGemPressed(object? _)
    {
        LogPress(Scene.StoreGems);
        ModalManager.Instance.PushModal(NavigationUtil.Need("Store/Gem"));
    }

    private static void OnVipPressed(object? _)
    {
        LogPress(Scene.VipDetails);
        SceneManager.Instance.PushScene(NavigationUtil.Need("VipDetails"));
    }

    private static void LogPress(Scene to, string? tuid = null) =>
        Analytics.Instance.NavigationButtonPress(nameof(GamerHudBar), $"{SceneManager.Instance.CurrentScene}", $"{to}", toTuid: tuid ?? "");

    /// <summary>Plays an animation if the amount has increased.</summary>
    private static void Show(Label amount, AsyncImage icon, ref long last, long now)
    {
        const float Large = 1.45f, Seconds = 0.45f;
        if (last >= 0 && ChromeController.HoldsCounter(last, now)) return;
        var (previous, isNew) = (last, IsNew(ref last, now));
        if (!isNew) return;
        amount.Text = Util.Format("{0:N0}", now);
        if (!amount.FitsText) amount.Text = Util.Format("{0:+}", now);
        if (previous < 0 || now < previous) return;
        icon.Transform.LocalScale = new(Large, Large, 1);
        icon.Transform.ScaleTo(1, Seconds, Ease.BackOut, unscaled: true);
        AudioManager.Instance.PlayInterface(InterfaceSound.Coins);
    }

    private static bool IsNew(ref long last, long now)
    {
        if (last == now) return false;
        last = now;
        return true;
    }

    private static float ProgressToNextRank(Player player)
    {
        var (from, to) = (player.GetXpToRank(player.Stats?.Level ?? 0), player.GetXpToNextPlayerRank());
        return to > from ? Math.Clamp((float)(player.GetXp() - from) / (to - from), 0, 1) : 1;
    }

    private static IEnumerator CrossFade(Label from, Label to)
    {
        Fade(from, 0);
        yield return Fade(to, 1);
    }

    /// <summary>The text may be on a pressed button, which restores its colours when it is released.</summary>
    private static Tween Fade(Label text, float to) => text.Count(DarkenButton.ColorOf(text).A, to, FadeSeconds,
        opacity => DarkenButton.Recolor(text, DarkenButton.ColorOf(text).WithAlpha(opacity)));

    private void UpdateGamer(Player player)
    {
        if (player.BasicInfo?.Display is { } name && name != _nameLast) GamerName.Text = _nameLast = name;
        if (player.Heroes?.GetValueOrDefault(player.LeaderHeroId ?? "")?.HeroAsset is { } leader && leader != _leaderLast) Portrait.Show(_leaderLast = leader);
        var rank = player.RankDisplay;
        var hasNewRank = rank != _gamerRankLast;
        if (hasNewRank) GamerRank.Text = GAMER_HUD_RANK_FORMAT.Format(_gamerRankLast = rank);
        var hasNewXp = IsNew(ref _xpAmountLast, player.GetXp());
        if (hasNewXp || hasNewRank) RankProgress.SetProgress(ProgressToNextRank(player));
        if (hasNewXp) StartRoutine(SceneManager.Instance.TryShowXpToastOrRankUp());
    }

    private void UpdateStamina(Profile.Currency stamina)
    {
        var amount = Math.Max(0, stamina.GetEstimatedAmountNow(stamina.Max));
        if (_staminaAmountLast >= 0 && ChromeController.HoldsCounter(_staminaAmountLast, amount)) return;
        var hasNewAmount = IsNew(ref _staminaAmountLast, amount);
        if (!IsNew(ref _staminaMaxLast, stamina.Max) && !hasNewAmount) return;
        StaminaAmount.Text = Util.Format("{0:N0}/{1:N0}", _staminaAmountLast, _staminaMaxLast);
        StaminaProgress.SetProgress(_staminaMaxLast > 0 ? (float)_staminaAmountLast / _staminaMaxLast : 0);
    }
}
