using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Handles touches on cards, and the box with a hero's description. Depending on the configuration, the first tap opens the box and the
/// second fires the skill, or a long press opens the box and a short one fires.
/// </summary>
public sealed partial class BattleTeamView
{
    private const int EaseSteps = 16;
    private const float EaseTolerance = 0.00001f;

    private double _clickBegan, _lastClickDuration;
    private float _animationProgress;
    private BattleTeamHeroView? _showSkillInfo;
    private Routine? _skillInfo;
    private Vector2 _skillInfoBoxIn;

    [Set] public required SkillInfoBox SkillInfoBox { get; init; }

    /// <summary>Seconds for which a card must be held to open the box.</summary>
    [Set] public float SkillInfoDelay { get; init; } = 0.2f;

    /// <summary>A press shorter than this fires the skill, where a long one opens the box.</summary>
    [Set] public float SkillActivationThreshold { get; init; } = 0.5f;

    // Seconds.
    [Set] public float SkillInfoIn { get; init; } = 0.1f;
    [Set] public float SkillInfoOut { get; init; } = 0.2f;

    [Set] public PennerEasingFunctionType SkillInEase { get; init; } = PennerEasingFunctionType.CubicEaseOut;
    [Set] public PennerEasingFunctionType SkillOutEase { get; init; } = PennerEasingFunctionType.CubicEaseIn;

    /// <summary>The pivot of the closed box. It opens to the one that the scene gives it.</summary>
    [Set] public Vector2 SkillInfoBoxOut { get; init; } = new(0, -0.25f);

    private static bool UsesTapAndHold => ConfigManager.Data.Settings.SkillinfoUseTapAndHold;

    /// <summary>The hero that the box describes.</summary>
    public BattleTeamHero? PressedHero() => _showSkillInfo.Live()?.Hero;

    public void PressHero(BattleTeamHeroView card)
    {
        _clickBegan = Clock.RealTime;
        if (UsesTapAndHold && Controller is not { GameInProgress: false }) ShowHeroSkillInfo(card);
    }

    public void ReleaseHero(BattleTeamHeroView card)
    {
        _lastClickDuration = Clock.RealTime - _clickBegan;
        if (UsesTapAndHold) DismissHeroSkillInfo();
    }

    /// <summary>Called after the release. After the end of the battle, heroes take no taps.</summary>
    public void ClickHero(BattleTeamHeroView card)
    {
        if (Controller is { GameInProgress: false }) return;
        if (UsesTapAndHold)
        {
            if (_lastClickDuration < SkillActivationThreshold) card.TriggerFirstReadySkillFx();
        }
        else if (card != _showSkillInfo) ShowHeroSkillInfo(card);
        else
        {
            card.TriggerFirstReadySkillFx();
            DismissHeroSkillInfo();
        }
    }

    /// <summary>Opens the box for a card. If it is open for another one, it closes first.</summary>
    public void ShowHeroSkillInfo(BattleTeamHeroView card)
    {
        if (card != _showSkillInfo) DismissHeroSkillInfo();
        _showSkillInfo = card;
        if (!UsesTapAndHold) card.ShowUse();
        if (_skillInfo is not { Ended: false }) _skillInfo = StartRoutine(RunSkillInfo());
    }

    public void DismissHeroSkillInfo()
    {
        if (!UsesTapAndHold) _showSkillInfo.Live()?.HideUse();
        _showSkillInfo = null;
    }

    /// <summary>Opens and closes the box until no card is requested any more.</summary>
    private IEnumerator RunSkillInfo()
    {
        while (_showSkillInfo.Live() is { } card)
        {
            if (UsesTapAndHold) yield return WaitWhileWanted(card, SkillInfoDelay);
            if (_showSkillInfo == card)
            {
                SetupSkillInfo(card);
                yield return null;
            }
            while (_showSkillInfo == card && card.IsAlive())
            {
                if (_animationProgress < 1) AnimateSkillInfo(Math.Min(1, _animationProgress + Clock.Delta / SkillInfoIn), animateIn: true);
                yield return null;
            }
            // Continue the other curve from the current position of the box.
            var place = Ease(SkillInEase, _animationProgress);
            _animationProgress = _animationProgress == 0 ? 0 : PennerEasingFunctions.ApproximateFunction(SkillOutEase, place, EaseSteps, EaseTolerance);
            while (_animationProgress > 0)
            {
                AnimateSkillInfo(Math.Max(0, _animationProgress - Clock.Delta / SkillInfoOut), animateIn: false);
                yield return null;
            }
            AnimateSkillInfo(0, animateIn: false);
        }
    }

    private IEnumerator WaitWhileWanted(BattleTeamHeroView card, float seconds)
    {
        var end = Clock.Time + seconds;
        while (_showSkillInfo == card && Clock.Time < end) yield return null;
    }

    private void SetupSkillInfo(BattleTeamHeroView card)
    {
        if (!SkillInfoBox.Object.Active)
        {
            SkillInfoBox.Group.Opacity = 0;
            SkillInfoBox.Object.Active = true;
        }
        SkillInfoBox.Setup(card.Hero);
    }

    private void AnimateSkillInfo(float progress, bool animateIn)
    {
        _animationProgress = progress;
        var eased = Ease(animateIn ? SkillInEase : SkillOutEase, progress);
        SkillInfoBox.Object.Rect.Pivot = SkillInfoBoxOut + (_skillInfoBoxIn - SkillInfoBoxOut) * eased;
        SkillInfoBox.Group.Opacity = eased;
        SkillInfoBox.Object.Active = progress != 0;
    }

    private static float Ease(PennerEasingFunctionType type, float part) => PennerEasingFunctions.GetFunction(type)(part, 0, 1, 1);
}
