using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the player's rank and the progress to the next one.</summary>
public sealed class PlayerXpBar : Component
{
    private const float XpTextDelay = 0.2f, XpTextFadeDuration = 0.167f, XpSliderDelay = 0.2f;

    /// <summary>Seconds for animating a full bar. Parts take proportionally less.</summary>
    private const float XpSliderDuration = 0.5f;

    /// <summary>The initial scale of the text with the gained amount.</summary>
    private const float LargeText = 3;

    /// <summary>For the rank, the experience, and that of the next rank.</summary>
    public static readonly LocalizedString PROFILE_COLLECTION_RANK_FORMAT =
        LocalizedString.Create("PROFILE_COLLECTION_RANK_FORMAT", "RANK {0} • {1:N0}/{2:N0} XP");

    private static readonly LocalizedString GainFormat = LocalizedString.Create("MISSION_SUCCESS_EXP_GAINED_FORMAT", "+{0:N0} EXP");

    private string _rankDisplay = "";
    private float _xp, _max;

    [Set] public required Label XpGainedText { get; init; }
    [Set] public required Label RankText { get; init; }
    [Set] public required HudBar Bar { get; init; }

    /// <summary>Lets a screen skip the animations of the bar together with its own.</summary>
    public SkippableAnimation Animation { get; set; } = new();

    public void SetXpGained(int xpGained)
    {
        XpGainedText.Text = GainFormat.Format(xpGained);
        XpGainedText.Transform.LocalScale = new(LargeText);
        XpGainedText.Color = XpGainedText.Color.WithAlpha(0);
    }

    public void SetRankAndXp(int rank, int xp)
    {
        var player = ProfileManager.Player;
        (_rankDisplay, _max) = (player.GetRankDisplay(rank), player.GetXpToRank(rank + 1));
        Show(xp);
    }

    /// <summary>Animates from the previous to the current experience.</summary>
    public IEnumerator AnimateXpToast()
    {
        yield return Wait.Seconds(XpTextDelay);
        yield return ShowGain();
        yield return Wait.Seconds(XpSliderDelay);
        yield return AnimateSlider(ProfileManager.Player.GetXp());
    }

    /// <summary>Shows the gained experience, and fills the bar.</summary>
    public IEnumerator AnimateRankUpPart1()
    {
        yield return ShowGain();
        yield return AnimateSlider((int)_max);
    }

    public IEnumerator AnimateSlider(int targetValue)
    {
        var seconds = _max > 0 ? (targetValue - _xp) * XpSliderDuration / _max : 0;
        var start = _xp;
        if (seconds > 0) yield return Animation.Run(seconds, part => Show(float.Lerp(start, targetValue, part)));
        Show(targetValue);
    }

    private IEnumerator ShowGain() => Animation.Run(XpTextFadeDuration, part =>
    {
        XpGainedText.Transform.LocalScale = new(float.Lerp(LargeText, 1, part));
        XpGainedText.Color = XpGainedText.Color.WithAlpha(part);
    });

    private void Show(float xp)
    {
        _xp = xp;
        Bar.Show(_max > 0 ? xp / _max : 1);
        RankText.Text = PROFILE_COLLECTION_RANK_FORMAT.Format(_rankDisplay, (int)xp, (int)_max);
    }
}
