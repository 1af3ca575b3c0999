using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

// The celebration. It runs in real time, and a touch lets all of it end at once.
public sealed partial class PlayerRankUpController
{
    // Seconds.
    private const float
        INITIAL_ANIMATION_DELAY = 0.2f, EXP_REVEAL_DELAY = 0.5f, EXP_REVEAL_DURATION = 0.4167f, EXP_DELAY_BETWEEN_RANK = 0.167f,
        TITLE_TEXT_AND_EXP_MOVE_DURATION = 0.5f, TITLE_TEXT_AND_FRAME_APPEAR_DURATION = 0.2f, TITLE_TEXT_APPEAR_PAUSE = 0.8f,
        BADGE_REVEAL = 0.07f, BADGE_AFTER_REVEAL_DELAY = 0.75f, POST_RANK_UP_PAUSE = 0.5f, EXP_FADE_OUT_DELAY = 1.75f, EXP_FADE_OUT = 0.25f,
        RANK_UP_REWARD_DELAY = 0.5f, RANK_UP_REWARD_ITEM_DELAY = 1, HEADER_TEXT_FADE_DURATION = 0.167f, BUTTON_DELAY = 0.167f, BUTTON_FADE = 0.167f,
        ShakeSeconds = 0.2f;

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

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        while (AudioManager.Instance.LoadingMusic) yield return null;
        Window.Opacity = 1;
        if (!Model!.IsRevealed) StartRoutine(AnimateResults());
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        ReleaseSkipBlocker();
        // Another modal, such as the story of a region, may have covered the celebration. It starts again afterwards.
        Model!.IsRevealed |= !TouchDetector.Active;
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
        yield return _animation.Delay(INITIAL_ANIMATION_DELAY);
        yield return _animation.Fade(PlayerRankSection, 1, EXP_REVEAL_DURATION, EXP_REVEAL_DELAY);
        yield return PlayerXpBar.AnimateRankUpPart1();
        yield return _animation.Delay(EXP_DELAY_BETWEEN_RANK);
        yield return AnimateXpBarDown();
        yield return AnimateTitle();
        yield return AnimateRankBadge();
        yield return _animation.Delay(POST_RANK_UP_PAUSE);
        yield return AnimateNewRank();
        yield return _animation.Delay(EXP_FADE_OUT_DELAY);
        yield return AnimateRewards();
        yield return _animation.Fade(ContinueGroup, 1, BUTTON_FADE, BUTTON_DELAY);
        TouchDetector.Active = false;
        ReleaseSkipBlocker();
    }

    /// <summary>Moves the full bar down, and turns the light on.</summary>
    private IEnumerator AnimateXpBarDown()
    {
        var start = PlayerRankSection.Rect.AnchoredPosition;
        yield return _animation.Run(TITLE_TEXT_AND_EXP_MOVE_DURATION, part =>
        {
            PlayerRankSection.Rect.AnchoredPosition = Vector2.Lerp(start, _barHome, Ease.InOut.At(part));
            Darkness.Opacity = 1 - part;
            foreach (var label in new[] { AnimatedAreaText, PlayerXpBar.XpGainedText }) label.Color = label.Color.WithAlpha(1 - part);
        });
    }

    private IEnumerator AnimateTitle()
    {
        yield return _animation.Run(TITLE_TEXT_AND_FRAME_APPEAR_DURATION, part =>
        {
            RankUpTitle.Opacity = part;
            RankUpTitle.Transform.LocalScale = new(float.Lerp(TitleScale, 1, Ease.BackOut.At(part)));
        });
        GodRayParticles.Active = ExplosionParticles.Active = true;
        yield return _animation.Delay(TITLE_TEXT_APPEAR_PAUSE);
        var start = RankUpTitle.Rect.AnchoredPosition;
        yield return _animation.Run(TITLE_TEXT_AND_EXP_MOVE_DURATION,
            part => RankUpTitle.Rect.AnchoredPosition = Vector2.Lerp(start, _titleHome, Ease.InOut.At(part)));
    }

    /// <summary>Stamps the badge, still with the former rank.</summary>
    private IEnumerator AnimateRankBadge()
    {
        RankBadge.Opacity = 1;
        yield return Stamp(RankBadge.Transform);
        Shake.Shake(ShakeSeconds);
        yield return _animation.Delay(BADGE_AFTER_REVEAL_DELAY);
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
        var (bar, host) = (StartRoutine(_animation.Fade(PlayerRankSection, 0, EXP_FADE_OUT)), StartRoutine(_animation.Fade(Host, 0, EXP_FADE_OUT)));
        if (_lines.Count > 0)
        {
            yield return _animation.Run(EXP_FADE_OUT, RiseBadge);
            (RewardPanel.Opacity, RewardPanel.Interactable) = (1, true);
            yield return _animation.Run(EXP_FADE_OUT, part => RewardPanel.Transform.LocalScale = new(1, Ease.Out.At(part), 1));
            StartRoutine(_animation.Fade(PeekingHost, 1, EXP_FADE_OUT));
        }
        yield return _animation.Delay(RANK_UP_REWARD_DELAY);
        var lines = _lines.Select(
            (line, index) => StartRoutine(_animation.Fade(line, 1, HEADER_TEXT_FADE_DURATION, index * RANK_UP_REWARD_ITEM_DELAY))).ToList();
        foreach (var routine in lines.Append(bar).Append(host)) yield return routine;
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
        return _animation.Scale(transform, 1, BADGE_REVEAL);
    }
}
