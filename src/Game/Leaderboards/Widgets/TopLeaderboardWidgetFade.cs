using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Alternates between the widget's own leaderboard and the linked one of the best.</summary>
public sealed class TopLeaderboardWidgetFade : StandingWidgetElement
{
    private Routine? _fade;

    [Set] public float HoldSeconds { get; init; } = 3;
    [Set] public float FadeSeconds { get; init; } = 1;
    [Set] public required Group NormalLeaderboardGroup { get; init; }
    [Set] public required Group TopLeaderboardGroup { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source)
    {
        var isPlaced = widget.TopLeaderboard is not null;
        (NormalLeaderboardGroup.Object.Active, TopLeaderboardGroup.Object.Active) = (true, isPlaced);
        if (!isPlaced || _fade is { Ended: false }) return;
        (NormalLeaderboardGroup.Opacity, TopLeaderboardGroup.Opacity) = (1, 0);
        _fade = source.StartRoutine(Alternate());
    }

    public override void Recycle()
    {
        _fade?.Stop();
        _fade = null;
        NormalLeaderboardGroup.CancelTweens();
        TopLeaderboardGroup.CancelTweens();
        NormalLeaderboardGroup.Opacity = 1;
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
