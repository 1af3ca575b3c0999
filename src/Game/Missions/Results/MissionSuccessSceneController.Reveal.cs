using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The reveal: title, stars, rewards one by one, ally. It runs in real time. A touch speeds up all of it except the first reward
/// of a first victory.
/// </summary>
public sealed partial class MissionSuccessSceneController
{
    // Seconds.
    private const float
        SLIGHT_DELAY = 0.2f, INITIAL_ANIMATION_DELAY = 0.2f, HEADER_TEXT_FADE_DURATION = 0.167f,
        VICTORY_TEXT_AND_FRAME_APPEAR_DURATION = 0.2f, VICTORY_TEXT_APPEAR_PAUSE = 0.8f,
        MASTERY_REVEAL_DURATION = 0.35f, MASTERY_SLIDER_DURATION = 1.25f, STAR_REVEAL_DURATION = 0.167f,
        COMPLETE_IN_DURATION = 0.25f, COMPLETE_IN_PRE_DELAY = 0.05f, MASTERY_FADE_OUT_DELAY = 1.75f, MASTERY_SECTION_FADE_OUT = 0.25f,
        AFTER_EXP_NO_REWARD_PAUSE = 0.5f,
        FIRST_VICTORY_SHOW_FIRST_REWARD_CARD_DELAY = 0.8f, FIRST_VICTORY_AFTER_SHOW_FIRST_REWARD_CARD_PAUSE = 0.8f, FIRST_VICTORY_REWARD_PAUSE = 0.5f,
        FIRST_VICTORY_HEADER_REVEAL_DURATION = 0.07f, FIRST_VICTORY_EFFECT_DURATION = 1,
        BIG_REWARD_REVEAL = 0.07f, SMALL_REWARD_REVEAL = 0.07f, AUTO_SCROLL_DURATION = 0.05f, SCROLL_BACK_DURATION = 0.35f, REWARDS_AFTER_REVEAL_DELAY = 0.75f,
        REVEAL_TREASURES_SECTION = 0.167f,
        REVEAL_FTUX_SECTION = 0.167f, AFTER_HELPER_HEADER_PAUSE = 0.2083f, HELPER_CARD_REVEAL = 0.167f, HELPER_CARD_REVEAL_PAUSE = 1,
        HELPER_CARD_SLIDE = 0.167f, HELPER_INFO_REVEAL = 0.167f,
        BUTTON_DELAY = 0.167f, BUTTON_FADE = 0.167f;

    /// <summary>The delay of each star in seconds.</summary>
    private static readonly float[] StarDelays = [0.125f, 0.625f, 1.25f];

    private const float TitleScale = 2, StarScale = 3, CardScale = 1.7f, TeamRise = 120;

    /// <summary>Seconds in which rewards make only one sound, when the player speeds up the reveal.</summary>
    private const float RewardSoundSolo = 0.7f;

    private readonly SkippableAnimation _animation = new();
    private InputBlocker? _touchInputBlocker;
    private bool _isFirstReward;
    private Vector2 _titleHome, _teamHome, _helperCardHome;

    /// <summary>Speeds up the reveal.</summary>
    public void OnPointerDown()
    {
        if (_isFirstReward) return;
        _animation.IsSkipped = true;
        TouchDetector.Active = false;
        _touchInputBlocker ??= BlockableEventSystem.Instance.SceneInputBlocker();
    }

    private void ReleaseSkipBlocker()
    {
        _touchInputBlocker?.Dispose();
        _touchInputBlocker = null;
    }

    /// <summary>Hides the parts that the reveal shows.</summary>
    private void PrepareForAnimatingResults()
    {
        if (!Model.ShowMoveCount) ArrangeWithoutStars();
        (_titleHome, _teamHome) = (VictoryTitle.Rect.AnchoredPosition, TeamGroup.Rect.AnchoredPosition);
        if (Model.ShowMoveCount)
            VictoryTitle.Rect.AnchoredPosition = _titleHome with { Y = (VictoryTitle.Rect.Height - VictoryTitle.Object.Parent!.Rect.Height) / 2 };
        Hide(VictoryTitle, TitleScale);
        Hide(TeamGroup);
        Glow.Active = false;
        foreach (var group in new[] { StarsRoot, MissionMasterySection, AnimatedArea, TreasuresSection, ContinueGroup, HelperSection, HelperRightPane })
            Hide(group);
        foreach (var star in FilledStars.Concat(BarStars))
        {
            star.Color = star.Color.WithAlpha(0);
            star.Transform.LocalScale = new(StarScale);
        }
        WinInText.Color = WinInText.Color.WithAlpha(0);
        TextSection.Color = TextSection.Color.WithAlpha(0);
        FirstVictoryHeader.Object.Active = false;
        foreach (var card in _firstVictoryCards.Concat(_treasureCards)) card.Holder.Transform.LocalScale = default;
        HelperSection.Object.Active = Model.Helper is not null;
        _helperCardHome = HelperCardRoot.AnchoredPosition;

        static void Hide(Group group, float scale = 1)
        {
            group.Opacity = 0;
            // Hidden buttons must not react to taps.
            group.Interactable = false;
            group.Transform.LocalScale = new(scale);
        }
    }

    private IEnumerator AnimateResults()
    {
        yield return _animation.Delay(INITIAL_ANIMATION_DELAY);
        yield return AnimateVictoryTitle();
        var stars = StartRoutine(AnimateVictoryAndStars());
        yield return AnimateMissionMastery();
        yield return stars;
        yield return _animation.Delay(AFTER_EXP_NO_REWARD_PAUSE);
        yield return AnimateFirstVictoryRewards(hideSectionWhenDone: _treasureCards.Count > 0 || Model.Helper is not null || _showTextSection);
        yield return AnimateTreasures(hideSectionWhenDone: _showTextSection || Model.Helper is not null);
        if (_showTextSection && Model.Helper is null)
            yield return _animation.Run(REVEAL_FTUX_SECTION, part => TextSection.Color = TextSection.Color.WithAlpha(part));
        yield return AnimateHelper();
        yield return _animation.Fade(ContinueGroup, 1, BUTTON_FADE, BUTTON_DELAY);
        TouchDetector.Active = false;
        ReleaseSkipBlocker();
        AnimationComplete = true;
    }

    private IEnumerator AnimateVictoryTitle()
    {
        var fade = StartRoutine(_animation.Fade(VictoryTitle, 1, VICTORY_TEXT_AND_FRAME_APPEAR_DURATION));
        yield return _animation.Scale(VictoryTitle.Transform, 1, VICTORY_TEXT_AND_FRAME_APPEAR_DURATION);
        yield return fade;
        Explosion.Active = true;
        yield return _animation.Delay(VICTORY_TEXT_APPEAR_PAUSE);
    }

    /// <summary>Moves the title up, then shows the team behind it.</summary>
    private IEnumerator AnimateVictoryAndStars()
    {
        var start = VictoryTitle.Rect.AnchoredPosition;
        Glow.Active = true;
        yield return _animation.Run(MASTERY_REVEAL_DURATION, part =>
        {
            var eased = Ease.Out.At(part);
            VictoryTitle.Rect.AnchoredPosition = Vector2.Lerp(start, _titleHome, eased);
            TeamGroup.Rect.AnchoredPosition = _teamHome - new Vector2(0, TeamRise * (1 - eased));
            TeamGroup.Opacity = part;
            StarsRoot.Opacity = part;
        });
        CheerTeam();
        if (!Model.ShowMoveCount) yield break;
        List<Routine> landings = [];
        for (var i = 0; i < StarCount; i++) landings.Add(StartRoutine(LandStar(i)));
        foreach (var landing in landings) yield return landing;
    }

    private IEnumerator LandStar(int index)
    {
        yield return _animation.Delay(StarDelays[index]);
        yield return _animation.Run(STAR_REVEAL_DURATION, part =>
        {
            foreach (var star in new[] { FilledStars[index], BarStars[index] })
            {
                star.Color = star.Color.WithAlpha(part);
                star.Transform.LocalScale = new(float.Lerp(StarScale, 1, part));
            }
        });
        // After a tap the remaining stars land together, and only the last one is heard.
        if (_animation.IsSkipped && index < StarCount - 1) StarEffects[index].Need<QKAssetSoundEffect>().PlayOnEnable = false;
        StarEffects[index].Active = true;
    }

    private IEnumerator AnimateMissionMastery()
    {
        if (!Model.ShowMoveCount)
        {
            MissionMasterySection.Object.Active = false;
            yield break;
        }
        AnimatedAreaText.Text = $"{MISSION_SUCCESS_MISSION_MASTERY}";
        MovesBar.Show(0);
        var header = StartRoutine(_animation.Fade(AnimatedArea, 1, MASTERY_REVEAL_DURATION));
        yield return _animation.Fade(MissionMasterySection, 1, MASTERY_REVEAL_DURATION);
        yield return header;
        var seconds = _mastery * MASTERY_SLIDER_DURATION;
        var line = StartRoutine(_animation.Run(COMPLETE_IN_DURATION, part => WinInText.Color = WinInText.Color.WithAlpha(part),
            Math.Max(0, seconds - COMPLETE_IN_PRE_DELAY)));
        yield return _animation.Run(seconds, part => MovesBar.Show(_mastery * part));
        yield return line;
        yield return _animation.Delay(MASTERY_FADE_OUT_DELAY);
        header = StartRoutine(_animation.Fade(AnimatedArea, 0, MASTERY_SECTION_FADE_OUT));
        yield return _animation.Fade(MissionMasterySection, 0, MASTERY_SECTION_FADE_OUT);
        yield return header;
        MissionMasterySection.Object.Active = false;
    }

    private IEnumerator AnimateFirstVictoryRewards(bool hideSectionWhenDone)
    {
        if (_firstVictoryCards.Count == 0) yield break;
        FirstVictoryText.Text = _firstVictoryCards.Count > 1 ? $"{MISSION_SUCCESS_FIRST_VICTORY_REWARDS}" : $"{MISSION_SUCCESS_FIRST_VICTORY_REWARD}";
        yield return AnimateFirstReward(_firstVictoryCards[0]);
        foreach (var card in _firstVictoryCards.Skip(1))
        {
            yield return Present(card);
            card.HideLarge();
        }
        if (hideSectionWhenDone) yield return _animation.Fade(FirstVictoryHeader, 0, HEADER_TEXT_FADE_DURATION);
    }

    /// <summary>This part can't be sped up. Taps don't reach the reward's card in the row either, which would open a page.</summary>
    private IEnumerator AnimateFirstReward(RewardView card)
    {
        var wasHurried = _animation.IsSkipped;
        (_animation.IsSkipped, _isFirstReward) = (false, true);
        FirstVictoryEffect.Active = true;
        var end = Clock.UnscaledTime + FIRST_VICTORY_EFFECT_DURATION;
        yield return _animation.Delay(FIRST_VICTORY_SHOW_FIRST_REWARD_CARD_DELAY);
        yield return ShowLarge(card);
        yield return _animation.Delay(FIRST_VICTORY_REWARD_PAUSE);
        FirstVictoryHeader.Object.Active = true;
        FirstVictoryHeader.Transform.LocalScale = new(TitleScale);
        var header = StartRoutine(_animation.Scale(FirstVictoryHeader.Transform, 1, FIRST_VICTORY_HEADER_REVEAL_DURATION));
        yield return _animation.Fade(TreasuresSection, 1, REVEAL_TREASURES_SECTION);
        yield return header;
        yield return ShowSmall(card);
        while (Clock.UnscaledTime < end) yield return null;
        yield return _animation.Delay(FIRST_VICTORY_AFTER_SHOW_FIRST_REWARD_CARD_PAUSE);
        (_animation.IsSkipped, _isFirstReward) = (wasHurried, false);
        card.HideLarge();
    }

    private IEnumerator AnimateTreasures(bool hideSectionWhenDone)
    {
        if (_treasureCards.Count == 0) yield break;
        // The heading of the row is enough for the large card above it too.
        yield return _animation.Fade(TreasuresSection, 1, REVEAL_TREASURES_SECTION);
        yield return _animation.Delay(SLIGHT_DELAY);
        foreach (var card in _treasureCards)
        {
            yield return Present(card);
            if (hideSectionWhenDone || card != _treasureCards[^1]) card.HideLarge();
        }
        yield return _animation.Delay(SLIGHT_DELAY);
        // The best rewards are the first ones.
        yield return ScrollTreasures(0, SCROLL_BACK_DURATION);
    }

    private IEnumerator Present(RewardView card)
    {
        var large = StartRoutine(ShowLarge(card));
        yield return ShowSmall(card);
        yield return large;
        yield return _animation.Delay(REWARDS_AFTER_REVEAL_DELAY);
    }

    private IEnumerator ShowLarge(RewardView card)
    {
        card.ShowLarge(LootArea);
        AudioManager.Instance.PlayOneShot(RewardSound, solo: RewardSoundSolo);
        card.Large!.Transform.LocalScale = new(CardScale);
        return _animation.Scale(card.Large.Transform, 1, BIG_REWARD_REVEAL);
    }

    private IEnumerator ShowSmall(RewardView card)
    {
        var scroll = StartRoutine(AnimateScrollToObject(card.Rect));
        yield return _animation.Scale(card.Holder.Transform, 1, SMALL_REWARD_REVEAL);
        yield return scroll;
    }

    /// <summary>Scrolls until the card's right edge is visible.</summary>
    private IEnumerator AnimateScrollToObject(LayoutRect child)
    {
        var (view, content) = (TreasuresScrollRect.Rect.Width, TreasuresScrollRect.Content.Width);
        if (view >= content) yield break;
        var right = child.GetInsetFromParentEdge(Edge.Left) + child.Width;
        yield return ScrollTreasures(Math.Clamp((right - view) / (content - view), 0, 1), AUTO_SCROLL_DURATION);
    }

    private IEnumerator ScrollTreasures(float to, float seconds)
    {
        var from = TreasuresScrollRect.HorizontalNormalizedPosition;
        return from == to
            ? RoutineUtil.Nothing()
            : _animation.Run(seconds, part => TreasuresScrollRect.HorizontalNormalizedPosition = float.Lerp(from, to, part));
    }

    private IEnumerator AnimateHelper()
    {
        if (Model.Helper is null) yield break;
        AnimatedAreaText.Text = $"{MISSION_SUCCESS_YOUR_ALLY}";
        yield return _animation.Fade(AnimatedArea, 1, HEADER_TEXT_FADE_DURATION);
        yield return _animation.Delay(AFTER_HELPER_HEADER_PAUSE);
        var middle = _helperCardHome with { X = (HelperSection.Rect.Width - HelperCardRoot.Width) / 2 };
        HelperCardRoot.AnchoredPosition = middle;
        HelperCardRoot.LocalScale = new(CardScale);
        HelperSection.Opacity = 1;
        HelperSection.Interactable = true;
        yield return _animation.Scale(HelperCardRoot, 1, HELPER_CARD_REVEAL);
        yield return _animation.Delay(HELPER_CARD_REVEAL_PAUSE);
        yield return _animation.Run(HELPER_CARD_SLIDE, part => HelperCardRoot.AnchoredPosition = Vector2.Lerp(middle, _helperCardHome, part));
        yield return _animation.Fade(HelperRightPane, 1, HELPER_INFO_REVEAL);
    }

    private void CheerTeam()
    {
        foreach (var figure in Team) StartRoutine(Cheer(figure.Object.Need<Figure>()));

        static IEnumerator Cheer(Figure hero)
        {
            while (hero.Data is null) yield return null;
            hero.Play("Cheer", loops: true);
        }
    }
}
