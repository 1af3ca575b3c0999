using Vantorial.Engine;

namespace QV;

/// <summary>Opens the page from which the companion app can be installed.</summary>
public sealed class TemplateButtonQuorvikOpen : TemplateButtonQuorvik
{
    /// <summary>Only for the history of presses.</summary>
    [Set(Name = "openAction")] public OpenAction Action { get; init; }

    protected override string? AnalyticsDetails => $"TemplateButtonOpenQuorvik{AnalyticsFromScene}_{AnalyticsFromInfo}";

    public override void OnButtonPressed(object? param)
    {
        Log(Action, "AppStoreFallback", "Discord");
        TheQuorvikManager.Instance.OpenFallbackLinks();
    }
}
