using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A bar of two layers. A growing one shows at once, behind, how far it will come, and then fills up; a decreasing one drops at
/// once, and what was lost drains after it.
/// </summary>
public sealed class TemplateAssetBleedBar : TemplateAssetElement, IUpdate
{
    private float _targetPercent, _sourcePercent, _slideDuration, _delay;
    private bool _initialized;

    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string FillCurrent { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string FillMax { get; set; } = "";

    /// <summary>Shows what is missing.</summary>
    [Set] public bool Inverse { get; set; }

    [Set] public bool Decreasing { get; set; }
    [Set] public required Image FillImage { get; init; }

    /// <summary>Lies behind, and shows the change.</summary>
    [Set] public required Image BleedImage { get; init; }

    /// <summary>Seconds for the whole bar; a part of it takes that part of the time.</summary>
    [Set] public float FullSlideDuration { get; set; } = 1;

    /// <summary>Seconds between a change and the slide.</summary>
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
        // Against its way, it begins anew: a decreasing bar drains from full, a growing one fills from nothing.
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
        // The share of the way that this frame has of the time: it arrives when the time is over.
        Following.FillAmount += (_targetPercent - Following.FillAmount) * Clock.Delta / _slideDuration;
        _slideDuration -= Clock.Delta;
    }
}
