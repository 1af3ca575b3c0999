namespace QV;

/// <summary>Opens the chat of the player's guild in the companion app.</summary>
public sealed class TemplateButtonQuorvikGuildChat : TemplateButtonQuorvik
{
    protected override string? AnalyticsDetails => $"QuorvikGuildChat{AnalyticsFromScene}_{AnalyticsFromInfo}";

    public override void OnButtonPressed(object? param)
    {
        Log(OpenAction.GuildChat, App, $"{OpenAction.GuildChat}");
        TheQuorvikManager.Instance.OpenGuildChat();
    }
}
