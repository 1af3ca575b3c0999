using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A bar with two layers. When it grows, the rear layer shows the target immediately and the front layer follows;
/// when it shrinks, the front layer drops immediately and the rear one follows.
/// </summary>
public sealed class TemplateAssetBleedBar : TemplateAssetElement, IUpdate
{
    private float _targetPercent, _sourcePercent, _slideDuration, _delay;
    private bool _initialized;

    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string FillCurrent { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string FillMax { get; set; } = "";

    /// <summary>Whether the fill shows the missing part.</summary>
    [Set] public bool Inverse { get; set; }

    [Set] public bool Decreasing { get; set; }
    [Set] public required Image FillImage { get; init; }

    /// <summary>The rear layer, which shows the change.</summary>
    [Set] public required Image BleedImage { get; init; }

    /// <summary>Seconds for animating the full bar. Parts take proportionally less.</summary>
    [Set] public float FullSlideDuration { get; set; } = 1;

    /// <summary>Seconds between a change and the start of its animation.</summary>
    [Set] public float UpdateDelay { get; set; } = 0.25f;

    private Image Leading => Decreasing ? FillImage : BleedImage;
    private Image Following => Decreasing ? BleedImage : FillImage;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var (current, max) = (Util.ParseFloat(view.Value(FillCurrent)), Util.ParseFloat(view.Value(FillMax)));
        if (!(max > 0)) max = current > 0 ? current : 1;
        var target = Math.Clamp((Inverse ? max - current : current) / max, 0, 1);
        if (_initialized && target == _targetPercent) return;

        (_sourcePercent, _targetPercent) = (_initialized ? _targetPercent : target, target);
        _initialized = true;
        // A change in the opposite direction restarts the bar: a shrinking one from full, a growing one from empty.
        if (target < _sourcePercent != Decreasing) Following.FillAmount = _sourcePercent = Decreasing ? 1 : 0;
        Leading.FillAmount = target;
        if (target == _sourcePercent) Following.FillAmount = target;
        else (_slideDuration, _delay) = (_slideDuration + FullSlideDuration * Math.Abs(target - _sourcePercent), UpdateDelay);
    }

    public void Update()
    {
        if (_delay > 0)
        {
            _delay -= Clock.Delta;
            return;
        }
        if (_sourcePercent == _targetPercent) return;
        if (_slideDuration <= Clock.Delta)
        {
            (_sourcePercent, _slideDuration) = (_targetPercent, 0);
            Leading.FillAmount = Following.FillAmount = _targetPercent;
            return;
        }
        // Covers this frame's share of the remaining time, so that it arrives on time.
        Following.FillAmount += (_targetPercent - Following.FillAmount) * Clock.Delta / _slideDuration;
        _slideDuration -= Clock.Delta;
    }
}
