using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

// The celebration. It runs in real time, and a touch lets all of it end at once.
public sealed partial class PlayerRankUpController
{
    private const float ShakeSeconds = 0.2f;

    /// <summary>The initial scales of the title and of the badge, and the badge's scale above the panel.</summary>
    private const float TitleScale = 2, BadgeScale = 1.7f, SmallBadgeScale = 0.83f;

    /// <summary>Units that the title and the bar are away from their final places, and those that the badge rises above the panel.</summary>
    private const float TitleWay = 236, BarWay = 168, BadgeRise = 36;

    private readonly SkippableAnimation _animation = new();
    private InputBlocker? _touchInputBlocker;
    private Vector2 _titleHome, _barHome, _badgeHome;

    /// <summary>Hides the window until the music is loaded.</summary>
    [Set] public required Group Window { get; init; }

    [Set] public required ObjectShake Shake { get; init; }

    /// <summary>The dark house, with a light on the bar alone.</summary>
    [Set] public required Group Darkness { get; init; }

    [Set] public required SceneObject GodRayParticles { get; init; }
    [Set] public required SceneObject ExplosionParticles { get; init; }
    [Set] public required SceneObject RankBadgeParticles { get; init; }
    [Set] public required Group RankUpTitle { get; init; }

    /// <summary>The headings of the bar: before the new rank, and with it.</summary>
    [Set] public required Label AnimatedAreaText { get; init; }
    [Set] public required Label AchievedText { get; init; }

    /// <summary>The bar with its headings.</summary>
    [Set] public required Group PlayerRankSection { get; init; }
    [Set] public required Group RankBadge { get; init; }

    /// <summary>The host of the celebration, and the same one behind the panel.</summary>
    [Set] public required Group Host { get; init; }
    [Set] public required Group PeekingHost { get; init; }

    [Set] public required Group ContinueGroup { get; init; }
    [Set] public required SceneObject TouchDetector { get; init; }

    // Seconds.
    [Set] public float InitialAnimationDelay { get; init; } = 0.2f;
    [Set] public float ExpRevealDelay { get; init; } = 0.5f;
    [Set] public float ExpRevealDuration { get; init; } = 0.4167f;
    [Set] public float ExpDelayBetweenRank { get; init; } = 0.167f;
    [Set] public float TitleTextAndExpMoveDuration { get; init; } = 0.5f;
    [Set] public float TitleTextAndFrameAppearDuration { get; init; } = 0.2f;
    [Set] public float TitleTextAppearPause { get; init; } = 0.8f;
    [Set] public float BadgeRevealDelay { get; init; }
    [Set] public float BadgeReveal { get; init; } = 0.07f;
    [Set] public float BadgeAfterRevealDelay { get; init; } = 0.75f;
    [Set] public float PostRankUpPause { get; init; } = 0.5f;
    [Set] public float ExpFadeOutDelay { get; init; } = 1.75f;
    [Set] public float ExpFadeOut { get; init; } = 0.25f;
    [Set] public float RankUpRewardDelay { get; init; } = 0.5f;
    [Set] public float RankUpRewardItemDelay { get; init; } = 1;
    [Set] public float HeaderTextFadeDuration { get; init; } = 0.167f;
    [Set] public float RankUpRewardTextStay { get; init; }
    [Set] public float ButtonDelay { get; init; } = 0.167f;
    [Set] public float ButtonFade { get; init; } = 0.167f;

    /// <summary>The length of each step after the player has skipped the celebration.</summary>
    [Set] public float SpeedUpDuration { get => _animation.SkippedSeconds; init => _animation.SkippedSeconds = value; }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        while (AudioManager.Instance.LoadingMusic) yield return null;
        Window.Opacity = 1;
        if (!Model.IsRevealed) StartRoutine(AnimateResults());
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        ReleaseSkipBlocker();
        // Another modal, such as the story of a region, may have covered the celebration. It starts again afterwards.
        Model.IsRevealed |= !TouchDetector.Active;
        yield break;
    }

    /// <summary>Speeds up the celebration.</summary>
    public void OnPointerDown()
    {
        _animation.IsSkipped = true;
        TouchDetector.Active = false;
        _touchInputBlocker ??= BlockableEventSystem.Instance.SceneInputBlocker();
    }

    public override void OnScrimPressedCallback() { }

    /// <summary>Does the same as a tap: first it speeds up the celebration, then it closes the window.</summary>
    public override void BackButtonCallback()
    {
        if (TouchDetector.Active) OnPointerDown();
        else if (_touchInputBlocker is null) ModalManager.Instance.PopModal();
    }

    protected override void OnDestroyed() => ReleaseSkipBlocker();

    private void ReleaseSkipBlocker()
    {
        _touchInputBlocker?.Dispose();
        _touchInputBlocker = null;
    }

    private void PrepareForAnimatingResults()
    {
        (_titleHome, _barHome) = (RankUpTitle.Rect.AnchoredPosition, PlayerRankSection.Rect.AnchoredPosition);
        Window.Opacity = 0;
        foreach (var group in new[] { RankUpTitle, PlayerRankSection, RankBadge, RewardPanel, PeekingHost, ContinueGroup })
            (group.Opacity, group.Interactable) = (0, false);
        foreach (var line in _lines) line.Opacity = 0;
        foreach (var effect in new[] { GodRayParticles, ExplosionParticles, RankBadgeParticles }) effect.Active = false;
        RankUpTitle.Transform.LocalScale = new(TitleScale);
        RankUpTitle.Rect.AnchoredPosition = _titleHome - new Vector2(0, TitleWay);
        PlayerRankSection.Rect.AnchoredPosition = _barHome + new Vector2(0, BarWay);
        AchievedText.Text = "";
    }

    /// <summary>Shows the final state, without the celebration.</summary>
    private void LoadResults()
    {
        _animation.IsSkipped = true;
        foreach (var hidden in new[] { Darkness.Object, PlayerRankSection.Object, Host.Object, ExplosionParticles, RankBadgeParticles, TouchDetector })
            hidden.Active = false;
        RankBadgeNumber.Text = Player.RankDisplay;
        if (_lines.Count > 0) RiseBadge(1);
    }

    private IEnumerator AnimateResults()
    {
        yield return _animation.Delay(InitialAnimationDelay);
        yield return _animation.Fade(PlayerRankSection, 1, ExpRevealDuration, ExpRevealDelay);
        yield return PlayerXpBar.AnimateRankUpPart1();
        yield return _animation.Delay(ExpDelayBetweenRank);
        yield return AnimateXpBarDown();
        yield return AnimateTitle();
        yield return AnimateRankBadge();
        yield return _animation.Delay(PostRankUpPause);
        yield return AnimateNewRank();
        yield return _animation.Delay(ExpFadeOutDelay);
        yield return AnimateRewards();
        yield return _animation.Fade(ContinueGroup, 1, ButtonFade, ButtonDelay);
        TouchDetector.Active = false;
        ReleaseSkipBlocker();
    }

    /// <summary>Moves the full bar down, and turns the light on.</summary>
    private IEnumerator AnimateXpBarDown()
    {
        var start = PlayerRankSection.Rect.AnchoredPosition;
        yield return _animation.Run(TitleTextAndExpMoveDuration, part =>
        {
            PlayerRankSection.Rect.AnchoredPosition = Vector2.Lerp(start, _barHome, Ease.InOut.At(part));
            Darkness.Opacity = 1 - part;
            foreach (var label in new[] { AnimatedAreaText, PlayerXpBar.XpGainedText }) label.Color = label.Color.WithAlpha(1 - part);
        });
    }

    private IEnumerator AnimateTitle()
    {
        yield return _animation.Run(TitleTextAndFrameAppearDuration, part =>
        {
            RankUpTitle.Opacity = part;
            RankUpTitle.Transform.LocalScale = new(float.Lerp(TitleScale, 1, Ease.BackOut.At(part)));
        });
        GodRayParticles.Active = ExplosionParticles.Active = true;
        yield return _animation.Delay(TitleTextAppearPause);
        var start = RankUpTitle.Rect.AnchoredPosition;
        yield return _animation.Run(TitleTextAndExpMoveDuration,
            part => RankUpTitle.Rect.AnchoredPosition = Vector2.Lerp(start, _titleHome, Ease.InOut.At(part)));
    }

    /// <summary>Stamps the badge, still with the former rank.</summary>
    private IEnumerator AnimateRankBadge()
    {
        yield return _animation.Delay(BadgeRevealDelay);
        RankBadge.Opacity = 1;
        yield return Stamp(RankBadge.Transform);
        Shake.Shake(ShakeSeconds);
        yield return _animation.Delay(BadgeAfterRevealDelay);
    }

    /// <summary>Stamps the new number on the badge. The bar starts again.</summary>
    private IEnumerator AnimateNewRank()
    {
        AchievedText.Text = MISSION_SUCCESS_RANK_ACHIEVED_FORMAT.Format(Player.RankDisplay);
        RankBadgeNumber.Text = Player.RankDisplay;
        PlayerXpBar.SetRankAndXp(Player.Stats!.Level, 0);
        RankBadgeParticles.Active = true;
        yield return Stamp(RankBadgeNumber.Transform);
        yield return PlayerXpBar.AnimateSlider(Player.GetXp());
    }

    /// <summary>Lists what the rank brings, if there is anything.</summary>
    private IEnumerator AnimateRewards()
    {
        var (bar, host) = (StartRoutine(_animation.Fade(PlayerRankSection, 0, ExpFadeOut)), StartRoutine(_animation.Fade(Host, 0, ExpFadeOut)));
        if (_lines.Count > 0)
        {
            yield return _animation.Run(ExpFadeOut, RiseBadge);
            (RewardPanel.Opacity, RewardPanel.Interactable) = (1, true);
            yield return _animation.Run(ExpFadeOut, part => RewardPanel.Transform.LocalScale = new(1, Ease.Out.At(part), 1));
            StartRoutine(_animation.Fade(PeekingHost, 1, ExpFadeOut));
        }
        yield return _animation.Delay(RankUpRewardDelay);
        var lines = _lines.Select(
            (line, index) => StartRoutine(_animation.Fade(line, 1, HeaderTextFadeDuration, index * RankUpRewardItemDelay))).ToList();
        foreach (var routine in lines.Append(bar).Append(host)) yield return routine;
        yield return _animation.Delay(RankUpRewardTextStay);
    }

    /// <summary>Makes room for the panel.</summary>
    private void RiseBadge(float part)
    {
        part = Ease.InOut.At(part);
        RankBadge.Rect.AnchoredPosition = _badgeHome + new Vector2(0, BadgeRise * part);
        RankBadge.Transform.LocalScale = new(float.Lerp(1, SmallBadgeScale, part));
    }

    private IEnumerator Stamp(Transform transform)
    {
        transform.LocalScale = new(BadgeScale);
        return _animation.Scale(transform, 1, BadgeReveal);
    }
}
