using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Alternates between the widget's own leaderboard and the linked one of the best.</summary>
public sealed class TopLeaderboardWidgetFade : StandingWidgetElement
{
    private Routine? _fade;
    private bool _isPlaced;

    [Set] public float HoldSeconds { get; init; } = 3;
    [Set] public float FadeSeconds { get; init; } = 1;
    [Set] public required Group NormalLeaderboardGroup { get; init; }
    [Set] public required Group TopLeaderboardGroup { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source)
    {
        _isPlaced = widget.TopLeaderboard is not null;
        (NormalLeaderboardGroup.Object.Active, TopLeaderboardGroup.Object.Active) = (true, _isPlaced);
        Begin();
    }

    public override void Recycle()
    {
        _fade?.Stop();
        _fade = null;
        NormalLeaderboardGroup.CancelTweens();
        TopLeaderboardGroup.CancelTweens();
        NormalLeaderboardGroup.Opacity = 1;
    }

    /// <summary>Routines end when the object is hidden, so the fade restarts here.</summary>
    protected override void OnEnabled() => Begin();

    private void Begin()
    {
        Recycle();
        if (!_isPlaced || !IsRunning) return;
        TopLeaderboardGroup.Opacity = 0;
        _fade = StartRoutine(Alternate());
    }

    private IEnumerator Alternate()
    {
        for (var (current, next) = (NormalLeaderboardGroup, TopLeaderboardGroup); ; (current, next) = (next, current))
        {
            yield return Wait.Seconds(HoldSeconds);
            current.FadeTo(0, FadeSeconds, Ease.InOut);
            next.FadeTo(1, FadeSeconds, Ease.InOut);
            yield return Wait.Seconds(FadeSeconds);
        }
    }
}
