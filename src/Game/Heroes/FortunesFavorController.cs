using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A fortune teller draws cards. The best one adds to what the hero has just learned.</summary>
public sealed class FortunesFavorController : SceneController<FortunesFavorModel>, IStaticLocalizer
{
    internal static readonly LocalizedString FORTUNES_FAVOR_NAVIGATION_TITLE = LocalizedString.Create("FORTUNES_FAVOR_NAVIGATION_TITLE", "Fortune's Favor");

    private static readonly LocalizedString
        FORTUNES_FAVOR_SUBTITLE_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_SUBTITLE_FORMAT", "Fortune may grant your hero bonus {0}"),
        FORTUNES_FAVOR_SUBTITLE_BONUS_XP = LocalizedString.Create("FORTUNES_FAVOR_SUBTITLE_BONUS_XP", "XP"),
        FORTUNES_FAVOR_DRAWING = LocalizedString.Create("FORTUNES_FAVOR_DRAWING", "Drawing Card..."),
        FORTUNES_FAVOR_NO_BONUS = LocalizedString.Create("FORTUNES_FAVOR_NO_BONUS", "No Bonus"),
        FORTUNES_FAVOR_XP_FORMAT = LocalizedString.Create("FORTUNES_FAVOR_XP_FORMAT", "+{0}% XP");

    private const float RevealSeconds = 0.35f, RestSeconds = 0.5f, BestSeconds = 0.2f, CalmSeconds = 0.12f, DiscardSeconds = 0.6f, SlideSeconds = 0.3f;

    /// <summary>Units by which the buttons sink out of sight.</summary>
    private const float SlideWay = 140;

    /// <summary>Of the card while it is shown.</summary>
    private const float Large = 2.1f;

    /// <summary>Of the number while it glows.</summary>
    private const float Glowing = 1.35f;

    private bool _spinInProgress;

    [Set] public required Figure Teller { get; init; }

    /// <summary>The card that is drawn next. It lies askew on the deck.</summary>
    [Set] public required LayoutRect Card { get; init; }

    [Set] public required SceneObject CardBack { get; init; }
    [Set] public required SceneObject CardFace { get; init; }
    [Set] public required Label BonusText { get; init; }

    /// <summary>The place where a drawn card is shown.</summary>
    [Set] public required LayoutRect RestLocator { get; init; }

    [Set] public required Group BestBonusCell { get; init; }
    [Set] public required Label BestBonusText { get; init; }

    /// <summary>Invites the player to draw.</summary>
    [Set] public required Group DeckLight { get; init; }

    [Set] public required Label FooterText { get; init; }
    [Set] public required LayoutRect DrawButtons { get; init; }
    [Set] public required DarkenButton InitialButton { get; init; }
    [Set] public required DarkenButton SpendDrawButton { get; init; }
    [Set] public required AsyncImage SpendIcon { get; init; }
    [Set] public required Label SpendAmount { get; init; }
    [Set] public required DarkenButton VipFreeDrawButton { get; init; }
    [Set] public required DarkenButton AcceptButton { get; init; }

    [Set] public required SoundClip Flip { get; init; }
    [Set] public required SoundClip Win { get; init; }
    [Set] public required SoundClip Lose { get; init; }

    private static Profile.Player Player => ProfileManager.Player!;

    public override SceneModel DebugSceneModel() => new FortunesFavorModel(
        new("debugSpin", Player.Heroes!.Values.First().HeroId, [0, 10], 1, 1, false, 1, FortunesFavorSpinType.Fusion, "Debug Fortunes Favor", false), "");

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(null, Model!.Title, FORTUNES_FAVOR_SUBTITLE_FORMAT.Format(FORTUNES_FAVOR_SUBTITLE_BONUS_XP));
        InitialButton.Setup(_ => StartRoutine(Reveal(null)));
        SpendDrawButton.Setup(_ => DrawAgain());
        VipFreeDrawButton.Setup(_ => DrawFreely());
        AcceptButton.Setup(_ => BackButtonCallback());
        CardFace.Active = false;
        if (Model.HasAppeared) ShowBest();
        RefreshButtons();
        StartRoutine(SetupTutorial());
        yield break;
    }

    /// <summary>Nobody leaves in the middle of a draw, or before the first one, which is a gift.</summary>
    public override void BackButtonCallback()
    {
        if (!_spinInProgress && Model!.HasAppeared) SceneManager.Instance.PopScene();
    }

    private void RefreshButtons()
    {
        var (spin, hasAppeared) = (Model!.Spin, Model.HasAppeared);
        var hasNext = hasAppeared && spin.NextSpinCurrencyId is { Length: > 0 };
        var isFree = hasNext && spin.VideoAvailable && IsVip;
        InitialButton.Object.Active = !hasAppeared;
        AcceptButton.Object.Active = hasAppeared;
        VipFreeDrawButton.Object.Active = isFree;
        SpendDrawButton.Object.Active = hasNext && !isFree;
        FooterText.Text = hasAppeared ? spin.DisplayMessage : "";
        // The top card stays on the deck while there is more to draw.
        Card.Object.Active = !hasAppeared || hasNext;
        DeckLight.FadeTo(Card.Object.Active ? 1 : 0, SlideSeconds);
        if (!hasNext) return;
        SpendIcon.Setup(ConfigManager.Data.Currencies[spin.NextSpinCurrencyId!].Asset);
        SpendAmount.Text = Util.Format("{0:N0}", spin.NextSpinCurrencyAmount);
    }

    private static bool IsVip => Player.VipInfo?.IsStatusActive == true;

    /// <summary>The membership may have ended since the button was shown.</summary>
    private void DrawFreely()
    {
        if (IsVip) StartRoutine(Reveal(new(Model!.Spin.SpinId) { VideoSpin = false, VipSpin = true }));
        else RefreshButtons();
    }

    private void DrawAgain()
    {
        var (currency, price) = (Model!.Spin.NextSpinCurrencyId!, Model.Spin.NextSpinCurrencyAmount);
        if (Player.Currencies?.GetValueOrDefault(currency)?.Amount >= price) StartRoutine(Reveal(new(Model.Spin.SpinId) { VideoSpin = false, VipSpin = false }));
        else PlayerUtils.ShowCurrencyPurchase(ConfigManager.Data.Currencies[currency], Scene.FortunesFavor, "");
    }

    /// <param name="ask">Null for the first draw, which was made with the power-up.</param>
    private IEnumerator Reveal(SpinFortunesFavorRequest? ask)
    {
        if (_spinInProgress) yield break;
        _spinInProgress = true;
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var home = DrawButtons.AnchoredPosition;
        DrawButtons.MoveTo(home - new Vector2(0, SlideWay), SlideSeconds, Ease.InOut);
        FooterText.FadeTo(0, SlideSeconds);
        if (ask is not null) yield return Draw(ask);
        Model!.HasAppeared = true;
        yield return ShowCard();
        RefreshButtons();
        FooterText.FadeTo(1, SlideSeconds);
        yield return DrawButtons.MoveTo(home, SlideSeconds, Ease.InOut);
        _spinInProgress = false;
    }

    private IEnumerator Draw(SpinFortunesFavorRequest ask)
    {
        var former = Model!.Spin;
        var answer = ThriftServer.Instance.Send(ask);
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, $"{FORTUNES_FAVOR_DRAWING}");
        try { yield return answer; }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
        Model.Spin = answer.Payload!.FortunesFavorSpin;
        var (currency, cost) = ask.VipSpin == true ? ("vip", 1) : (former.NextSpinCurrencyId!, former.NextSpinCurrencyAmount);
        Analytics.Instance.FortuneRespin(Model.Guid, Player.Heroes![former.HeroId], Model.Spin.AvailableRewards[Model.Spin.LastSpinReward], currency, cost);
    }

    private IEnumerator ShowCard()
    {
        var (spin, deck, turn) = (Model!.Spin, Card.LocalPosition, Card.Turn);
        var (bonus, sway) = (spin.AvailableRewards[spin.LastSpinReward], Card.Object.Need<Sway>());
        BonusText.Text = TextOf(bonus);
        sway.Enabled = false;
        (Card.Object.Active, Card.Turn) = (true, 0);
        Teller.PlayOnce("Cast");
        AudioManager.Instance.PlayOneShot(Flip);
        Card.MoveTo(RestLocator.LocalPosition, RevealSeconds, Ease.Out);
        yield return Card.ScaleTo(new Vector3(0, (1 + Large) / 2, 1), RevealSeconds / 2);
        (CardBack.Active, CardFace.Active) = (false, true);
        yield return Card.ScaleTo(Large, RevealSeconds / 2, Ease.Out);
        yield return Wait.Seconds(RestSeconds);
        if (bonus > Model.BestReward)
        {
            AudioManager.Instance.PlayOneShot(Win);
            Card.ScaleTo(1, BestSeconds);
            yield return Card.MoveTo(BestBonusCell.Rect.LocalPosition, BestSeconds, Ease.InOut);
            ShowBest();
            yield return Glow();
        }
        else
        {
            AudioManager.Instance.PlayOneShot(Lose);
            yield return Card.MoveTo(RestLocator.LocalPosition - new Vector3(420, 60, 0), DiscardSeconds, Ease.Out);
        }
        (CardBack.Active, CardFace.Active, sway.Enabled) = (true, false, true);
        (Card.LocalPosition, Card.LocalScale, Card.Turn) = (deck, Vector3.One, turn);
    }

    private void ShowBest()
    {
        var spin = Model!.Spin;
        Model.BestReward = Math.Max(Model.BestReward, spin.AvailableRewards[spin.BestSpinReward]);
        BestBonusText.Text = TextOf(Model.BestReward);
        BestBonusCell.Opacity = Model.BestReward > 0 ? 1 : 0;
    }

    private IEnumerator Glow()
    {
        Card.Object.Active = false;
        yield return BestBonusText.Transform.ScaleTo(Glowing, BestSeconds, Ease.Out);
        yield return BestBonusText.Transform.ScaleTo(1, CalmSeconds);
    }

    private static string TextOf(int bonus) => bonus < 1 ? $"{FORTUNES_FAVOR_NO_BONUS}" : FORTUNES_FAVOR_XP_FORMAT.Format(bonus);
}
