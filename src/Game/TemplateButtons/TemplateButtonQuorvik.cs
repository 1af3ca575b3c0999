namespace QV;

/// <summary>Opens the companion app.</summary>
public abstract class TemplateButtonQuorvik : TemplateButton
{
    public enum OpenAction { ProfilesLink, OneToOneChat, GuildChat }

    protected const string App = "QuorvikApp";

    protected void Log(OpenAction action, string toScreen, string toInfo, string toTuid = "") =>
        LogNavigation(toScreen, toInfo, toTuid, fromInfo: $"{AnalyticsFromInfo}|Quorvik_{action}");
}
