using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open a leaderboard of guilds.</summary>
public sealed class GuildLeaderboardNavigationButton : TemplateAssetElement
{
    private string _leaderboardId = "";

    [Set, TemplateSymbol(TemplateSymbolType.GuildLeaderboard)] public required string LeaderboardId { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _leaderboardId = view.Value(LeaderboardId);
        Object.GetOrAdd<DarkenButton>().Setup(_ => OnButtonPressed());
    }

    private void OnButtonPressed()
    {
        if (GuildLeaderboardSceneModel.Open(_leaderboardId) is not { } model) return;
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", _leaderboardId);
        SceneManager.Instance.PushScene(model);
    }
}
