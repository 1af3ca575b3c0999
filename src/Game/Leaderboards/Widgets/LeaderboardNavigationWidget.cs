using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open a leaderboard of players.</summary>
public sealed class LeaderboardNavigationWidget : TemplateAssetElement
{
    private string _leaderboardId = "";
    private bool _opensTopLeague;

    [Set, TemplateSymbol(TemplateSymbolType.Leaderboard)] public required string LeaderboardId { get; init; }

    /// <summary>If it isn't empty, the leaderboard opens with the top league.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string FocusOnMiddleTab { get; init; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_leaderboardId, _opensTopLeague) = (view.Value(LeaderboardId), view.Value(FocusOnMiddleTab) != "");
        Object.GetOrAdd<DarkenButton>().Setup(_ => OnButtonPressed());
    }

    private void OnButtonPressed()
    {
        if (LeaderboardSceneModel.Open(_leaderboardId) is not LeaderboardSceneModel model) return;
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", _leaderboardId);
        if (_opensTopLeague) model.SelectedModeIndex = Math.Max(0, model.Modes.IndexOf(LeaderboardTab.TopLeague));
        SceneManager.Instance.PushScene(model);
    }
}
