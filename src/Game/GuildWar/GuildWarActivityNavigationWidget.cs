using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the season of a guild war.</summary>
public sealed class GuildWarActivityNavigationWidget : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GuildWarActivity)] public required string ActivityId { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, view.Value(ActivityId));

    public void OnButtonPressed(object? activityId)
    {
        NavigationUtil.LeaveModal(this);
        if (ConfigManager.Data.GuildWarActivities.GetValueOrDefault((string)activityId!)?.GuildWarInfo is not { } info) return;
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{QV.Scene.GuildWarOverview}", info.ActivityId);
        SceneManager.Instance.PushScene(new GuildWarOverviewModel(info.ActivityId));
    }
}
