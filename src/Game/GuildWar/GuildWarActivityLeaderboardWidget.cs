using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the standings of a season of guild wars.</summary>
public sealed class GuildWarActivityLeaderboardWidget : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GuildWarActivity)] public required string GuildWarActivityId { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, view.Value(GuildWarActivityId));

    public void OnButtonPressed(object? activityId)
    {
        NavigationUtil.LeaveModal(this);
        if (ConfigManager.Data.GuildWarActivities.GetValueOrDefault((string)activityId!) is not { } activity) return;
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{QV.Scene.GuildLeaderboard}", activity.GuildLeaderboardId);
        SceneManager.Instance.PushScene(GuildWarUtils.ModelForStandings(activity));
    }
}
