using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens an ally's mission, in any view from the configuration.</summary>
public sealed class AllyMissionNavigationWidget : TemplateAssetElement
{
    private string? _mission;

    [Set, TemplateSymbol(TemplateSymbolType.AllyMission)] public string AllyMissionId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _mission = view.Value(AllyMissionId);

    protected override void OnEnabled() => Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed);

    private void OnButtonPressed(object? param)
    {
        var mission = _mission ?? AllyMissionId;
        NavigationUtil.LeaveModal(this);
        AllyMissionManager.Instance.OnAllyMissionPressed(mission, model =>
            Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", mission));
    }
}
