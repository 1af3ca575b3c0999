using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the result of a match that is over.</summary>
public sealed class GuildWarMatchResultButton : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GuildWarActivity)] public required string ActivityId { get; init; }
    [Set, TemplateSymbol(TemplateSymbolType.GuildWarMatch)] public required string MatchId { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, (view.Value(ActivityId), view.Value(MatchId)), "matchresultwidget");

    public void OnButtonPressed(object? match)
    {
        var (activityId, matchId) = ((string, string))match!;
        NavigationUtil.LeaveModal(this);
        if (activityId != "" && matchId != "") SceneManager.Instance.PushScene(new GuildWarMatchResultModel(activityId, matchId) { IsSeen = true });
    }
}
