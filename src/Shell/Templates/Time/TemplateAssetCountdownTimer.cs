using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to a configured moment, in milliseconds since 1970.</summary>
public sealed class TemplateAssetCountdownTimer : TemplateAssetElement
{
    /// <summary>A text with {0} for the time. If empty, the timer keeps its own.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string TextFormat { get; set; } = "";

    [Set, TemplateSymbol(TemplateSymbolType.DateTime)] public string DateTimeString { get; set; } = "";

    /// <summary>By default, the timer beside it.</summary>
    [Set] public CountdownTimerDisplay? TimerDisplay { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var timer = TimerDisplay.Live() ?? Object.Need<CountdownTimerDisplay>();
        if (view.Text(TextFormat) is { Length: > 0 } format) timer.FormatString = format;
        timer.SetupWithTargetDateTime(ServerTimeManager.FromEpoch(long.Parse(view.Value(DateTimeString), CultureInfo.InvariantCulture)));
    }
}
