using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Draws cards after a power-up. The best one is a bonus on the experience or the levels that the hero has gained.</summary>
public sealed class FortunesFavorController : SceneController<FortunesFavorModel>, IStaticLocalizer
{
    /// <summary>How the player pays for another draw.</summary>
    public enum SpinType { Vip, Paid, Ad }

    internal static readonly LocalizedString FORTUNES_FAVOR_NAVIGATION_TITLE = LocalizedString.Create("FORTUNES_FAVOR_NAVIGATION_TITLE", "Fortune's Favor");

    private static readonly LocalizedString
        FORTUNES_FAVOR_SUBTITLE_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_SUBTITLE_FORMAT", "Fortune may grant your hero bonus {0}"),
        FORTUNES_FAVOR_BONUS_LEVELS = LocalizedString.Create("FORTUNES_FAVOR_BONUS_LEVELS", "levels"),
        FORTUNES_FAVOR_SUBTITLE_BONUS_XP = LocalizedString.Create("FORTUNES_FAVOR_SUBTITLE_BONUS_XP", "XP"),
        FORTUNES_FAVOR_DRAWING = LocalizedString.Create("FORTUNES_FAVOR_DRAWING", "Drawing Card..."),
        VideoReward = LocalizedString.CreateString("You draw one more card"),
        FORTUNES_FAVOR_NO_BONUS = LocalizedString.Create("FORTUNES_FAVOR_NO_BONUS", "No Bonus"),
        FORTUNES_FAVOR_XP_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_XP_FORMAT", "+{0}% XP"),
        FORTUNES_FAVOR_LVL_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_LVL_FORMAT", "+{0}% LVL");

    private const float CardRevealDuration = 0.35f, CardDismissDelay = 0.5f, CardBestDuration = 0.2f, CardDiscardDuration = 0.6f, ButtonSlideDuration = 0.3f;

    /// <summary>The animation of the number on a new best card.</summary>
    private const float BonusGlowDuration = 0.2f, BonusCalmDuration = 0.12f, BonusGlowScale = 1.35f;

    /// <summary>The distance in units by which the buttons move out of view.</summary>
    private const float SlideWay = 140;

    /// <summary>The scale of a drawn card while it is shown.</summary>
    private const float RevealScale = 2.1f;

    private bool _spinInProgress;

    [Set] public required Figure Teller { get; init; }

    /// <summary>The next card, slightly rotated on the deck.</summary>
    [Set] public required LayoutRect Card { get; init; }

    [Set] public required Label BonusText { get; init; }

    /// <summary>The place where a drawn card is shown.</summary>
    [Set] public required LayoutRect CardRestLocator { get; init; }

    [Set] public required Group BestBonusCell { get; init; }
    [Set] public required Label BestBonusText { get; init; }

    /// <summary>Highlights the deck before the first draw.</summary>
    [Set] public required Group DeckLight { get; init; }

    [Set] public required Label FooterText { get; init; }
    [Set] public required LayoutRect DrawButtons { get; init; }
    [Set] public required DarkenButton InitialButton { get; init; }
    [Set] public required DarkenButton SpendDrawButton { get; init; }
    [Set] public required AsyncImage SpendIcon { get; init; }
    [Set] public required Label SpendAmount { get; init; }
    [Set] public required DarkenButton VipFreeDrawButton { get; init; }

    /// <summary>Draws for a video.</summary>
    [Set] public required DarkenButton FreeDrawButton { get; init; }

    /// <summary>The row with the buttons for a video and for gems.</summary>
    [Set] public required SceneObject MoreButtons { get; init; }

    [Set] public required DarkenButton AcceptButton { get; init; }

    [Set] public required SoundClip Flip { get; init; }
    [Set] public required SoundClip Win { get; init; }
    [Set] public required SoundClip Lose { get; init; }

    private static Profile.Player Player => ProfileManager.Player;

    private FortunesFavorSpin LastSpin => Model.LastSpin;

    public override SceneModel DebugSceneModel() => new FortunesFavorModel(
        new("debugSpin", Player.Heroes!.Values.First().HeroId, [0, 10], 1, 1, false, 1, FortunesFavorSpinType.Fusion, "Debug Fortunes Favor", false),
        FavorType.HeroFusion, "");

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var bonus = Model.FavorType == FavorType.HeroEvolution ? FORTUNES_FAVOR_BONUS_LEVELS : FORTUNES_FAVOR_SUBTITLE_BONUS_XP;
        NavigationBar.SetupNavigationItems(null, Model.Title, FORTUNES_FAVOR_SUBTITLE_FORMAT.Format(bonus));
        InitialButton.Setup(_ => FreeDrawPressed());
        SpendDrawButton.Setup(_ => DrawAgainPressed());
        VipFreeDrawButton.Setup(_ => VipFreePressed());
        FreeDrawButton.Setup(_ => StartRoutine(WatchAdPressed()));
        AcceptButton.Setup(_ => AcceptPressed());
        Card.Object.Need<CardFlip>().ShowSide(back: true);
        if (Model.HasAppeared) UpdateBestReward();
        RefreshButtons();
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override void BackButtonCallback() => AcceptPressed();

    /// <summary>The player may have become a VIP, or bought gems.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (!_spinInProgress) RefreshButtons();
        yield break;
    }

    private void RefreshButtons()
    {
        var (spin, hasAppeared) = (LastSpin, Model.HasAppeared);
        var hasNext = hasAppeared && spin.OffersNextSpin;
        var isFree = hasNext && spin.ShouldEnableVipFreeDraw(Player);
        InitialButton.Object.Active = !hasAppeared;
        AcceptButton.Object.Active = hasAppeared;
        VipFreeDrawButton.Object.Active = isFree;
        MoreButtons.Active = SpendDrawButton.Object.Active = hasNext && !isFree;
        FreeDrawButton.Object.Active = hasNext && !isFree && spin.ShouldEnableFreeDraw(ConfigManager.Data);
        if (FreeDrawButton.Object.Active)
            Analytics.Instance.AdVideoRequest($"{Scene.FortunesFavor}", Model.Guid, AdManager.Instance.AnalyticsAvailabilityString);
        // The server sends it in English.
        FooterText.Text = hasAppeared ? $"{LocalizedString.CreateString(spin.DisplayMessage)}" : "";
        // The top card stays on the deck while there is more to draw.
        Card.Object.Active = !hasAppeared || hasNext;
        DeckLight.FadeTo(Card.Object.Active ? 1 : 0, ButtonSlideDuration);
        if (!hasNext) return;
        SpendIcon.Setup(ConfigManager.Data.Currencies[spin.NextSpinCurrencyId!].Asset);
        SpendAmount.Text = Util.Format("{0:N0}", spin.NextSpinCurrencyAmount);
    }

    /// <summary>Shows the first draw, which was made with the power-up.</summary>
    private void FreeDrawPressed()
    {
        Model.HasAppeared = true;
        StartRoutine(Draw(ShowCard()));
    }

    private void VipFreePressed()
    {
        // The membership may have ended since the button was shown.
        if (LastSpin.ShouldEnableVipFreeDraw(Player)) StartRoutine(Draw(DoFortuneFavorSpin(SpinType.Vip)));
        else RefreshButtons();
    }

    private IEnumerator WatchAdPressed()
    {
        var result = AdVideoResult.NotShown;
        yield return AdManager.Instance.ShowAdVideo(Model.Guid, ended => result = ended, VideoReward);
        if (result == AdVideoResult.Rewarded) yield return Draw(DoFortuneFavorSpin(SpinType.Ad));
        else RefreshButtons();
    }

    private void DrawAgainPressed()
    {
        var currency = LastSpin.NextSpinCurrencyId!;
        if (PlayerUtils.Has(currency, LastSpin.NextSpinCurrencyAmount)) StartRoutine(Draw(DoFortuneFavorSpin(SpinType.Paid)));
        else if (currency == ConfigManager.Data.Settings.HardCurrencyId)
        {
            Analytics.Instance.NavigationButtonPress($"{Scene.FortunesFavor}", "", $"{Scene.StoreGems}", "");
            ModalManager.Instance.PushModal(StoreGemsSceneModel.GemStore());
        }
    }

    /// <summary>The hero already has the bonus, so the player can leave at any time except during a draw.</summary>
    private void AcceptPressed()
    {
        if (!_spinInProgress) SceneManager.Instance.PopScene();
    }

    /// <summary>Hides the buttons during a draw.</summary>
    private IEnumerator Draw(IEnumerator steps)
    {
        if (_spinInProgress) yield break;
        _spinInProgress = true;
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var place = DrawButtons.AnchoredPosition;
        DrawButtons.MoveTo(place - new Vector2(0, SlideWay), ButtonSlideDuration, Ease.InOut);
        FooterText.FadeTo(0, ButtonSlideDuration);
        yield return steps;
        RefreshButtons();
        FooterText.FadeTo(1, ButtonSlideDuration);
        yield return DrawButtons.MoveTo(place, ButtonSlideDuration, Ease.InOut);
        _spinInProgress = false;
    }

    private IEnumerator DoFortuneFavorSpin(SpinType type)
    {
        var previousSpin = LastSpin;
        var response = ThriftServer.Instance.SendWithErrors(new SpinFortunesFavorRequest(previousSpin.SpinId)
        {
            VideoSpin = type == SpinType.Ad,
            VipSpin = type == SpinType.Vip
        });
        yield return response.Blocking($"{FORTUNES_FAVOR_DRAWING}");
        if (response.Error is { } error) yield return RefusedRequest.Explain(error);
        if (response.Payload is not { } answer) yield break;
        if (type == SpinType.Ad) AdManager.Instance.RewardReceived();
        Model.LastSpin = answer.FortunesFavorSpin;
        var (currency, cost) = type switch
        {
            SpinType.Vip => ("vip", 1),
            SpinType.Ad => ("ad", 1),
            _ => (previousSpin.NextSpinCurrencyId!, previousSpin.NextSpinCurrencyAmount)
        };
        Analytics.Instance.FortuneRespin(Model.Guid, Player.Heroes![previousSpin.HeroId], LastSpin.AvailableRewards[LastSpin.LastSpinReward], currency, cost);
        yield return ShowCard();
    }

    /// <summary>Reveals the top card. It replaces the best card, or is discarded.</summary>
    private IEnumerator ShowCard()
    {
        var (flip, sway) = (Card.Object.Need<CardFlip>(), Card.Object.Need<Sway>());
        var (deck, turn) = (Card.LocalPosition, Card.Turn);
        BonusText.Text = GetBonusText(LastSpin.AvailableRewards[LastSpin.LastSpinReward]);
        sway.Enabled = false;
        (Card.Object.Active, Card.Turn) = (true, 0);
        Teller.PlayOnce("Cast");
        AudioManager.Instance.PlayOneShot(Flip);
        Card.MoveTo(CardRestLocator.LocalPosition, CardRevealDuration, Ease.Out);
        Card.ScaleTo(RevealScale, CardRevealDuration, Ease.InOut);
        yield return flip.Flip(CardRevealDuration);
        yield return Wait.Seconds(CardDismissDelay);
        yield return LastSpin.AvailableRewards[LastSpin.LastSpinReward] > Model.BestReward ? PerformCollectBestBonusTopCard() : PerformDiscardTopCard();
        flip.ShowSide(back: true);
        sway.Enabled = true;
        (Card.LocalPosition, Card.LocalScale, Card.Turn) = (deck, Vector3.One, turn);
    }

    private IEnumerator PerformCollectBestBonusTopCard()
    {
        AudioManager.Instance.PlayOneShot(Win);
        Card.ScaleTo(1, CardBestDuration);
        yield return Card.MoveTo(BestBonusCell.Rect.LocalPosition, CardBestDuration, Ease.InOut);
        UpdateBestReward();
        Card.Object.Active = false;
        yield return BestBonusText.Transform.ScaleTo(BonusGlowScale, BonusGlowDuration, Ease.Out);
        yield return BestBonusText.Transform.ScaleTo(1, BonusCalmDuration);
    }

    private IEnumerator PerformDiscardTopCard()
    {
        AudioManager.Instance.PlayOneShot(Lose);
        yield return Card.MoveTo(CardRestLocator.LocalPosition - new Vector3(420, 60, 0), CardDiscardDuration, Ease.Out);
    }

    private void UpdateBestReward()
    {
        Model.BestReward = Math.Max(Model.BestReward, LastSpin.AvailableRewards[LastSpin.BestSpinReward]);
        BestBonusText.Text = GetBonusText(Model.BestReward);
        BestBonusCell.Opacity = Model.BestReward > 0 ? 1 : 0;
    }

    private string GetBonusText(int bonus) =>
        bonus < 1
            ? $"{FORTUNES_FAVOR_NO_BONUS}"
            : (Model.FavorType == FavorType.HeroEvolution ? FORTUNES_FAVOR_LVL_FORMAT : FORTUNES_FAVOR_XP_FORMAT).Format(bonus);
}
