using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Alternates between two parts of a tile before and during the event of its pack. Otherwise only the first one is shown.</summary>
public sealed class GachaCardAlternator : GachaCardElement
{
    /// <summary>In seconds.</summary>
    private const float kInterval = 4, kFadeDuration = 0.2f;

    private bool _isAnimated;

    [Set] public required Group MainItem { get; init; }
    [Set] public required Group AlternativeItem { get; init; }

    public override void Setup(GachaOffer? gachaOffer)
    {
        var isAnimated = gachaOffer is not null && GachaBuyButton.EventOf(gachaOffer)?.Phase is EventPhase.Preview or EventPhase.Main;
        AlternativeItem.Object.Active = isAnimated;
        if (isAnimated == _isAnimated) return;
        _isAnimated = isAnimated;
        Restart();
    }

    protected override void OnCreated() => AlternativeItem.Object.Active = false;

    /// <summary>Routines end when the tile is hidden.</summary>
    protected override void OnEnabled() => Restart();

    private void Restart()
    {
        StopRoutines();
        (MainItem.Opacity, AlternativeItem.Opacity) = (1, 0);
        if (_isAnimated && IsRunning) StartRoutine(DoAnimation());
    }

    private IEnumerator DoAnimation()
    {
        for (var (shown, next) = (MainItem, AlternativeItem); ; (shown, next) = (next, shown))
        {
            yield return Wait.Seconds(kInterval);
            for (var elapsed = 0f; elapsed < kFadeDuration;)
            {
                elapsed = MathF.Min(kFadeDuration, elapsed + Clock.Delta);
                next.Opacity = PennerEasingFunctions.QuadEaseInOut(elapsed, 0, 1, kFadeDuration);
                shown.Opacity = 1 - next.Opacity;
                yield return null;
            }
        }
    }
}
