using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the final standings of a season of guild wars.</summary>
public sealed class GuildWarSeasonResultButton : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GuildWarActivity)] public required string ActivityId { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, view.Value(ActivityId), "seasonresultwidget");

    public void OnButtonPressed(object? activityId)
    {
        NavigationUtil.LeaveModal(this);
        if (activityId is string { Length: > 0 } id) SceneManager.Instance.PushScene(new GuildWarSeasonResultModel(id));
    }
}
