namespace QV;

/// <summary>Links the player's account with the companion app.</summary>
public sealed class TemplateButtonQuorvikLink : TemplateButtonQuorvik
{
    protected override string? AnalyticsDetails => $"QuorvikLink_{AnalyticsFromScene}_{AnalyticsFromInfo}";

    public override void OnButtonPressed(object? param)
    {
        Log(OpenAction.ProfilesLink, App, $"{OpenAction.ProfilesLink}");
        TheQuorvikManager.Instance.OpenProfilesLink();
    }
}
