using Vantorial.Engine;

namespace QV;

/// <summary>Opens the page from which the companion app can be installed.</summary>
public sealed class TemplateButtonQuorvikOpen : TemplateButtonQuorvik
{
    /// <summary>The cookie in which a screen that shows another player stores that player's id.</summary>
    public const string CookieKeyTargetGamerId = "QuorvikTargetGamerId";

    /// <summary>Only for the history of presses.</summary>
    [Set(Name = "openAction")] public OpenAction Action { get; init; }

    protected override string? AnalyticsDetails => $"TemplateButtonOpenQuorvik{AnalyticsFromScene}_{AnalyticsFromInfo}";

    public override void OnButtonPressed(object? param)
    {
        Log(Action, "AppStoreFallback", "Discord");
        TheQuorvikManager.Instance.OpenFallbackLinks();
    }
}
