using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens the list of an activity's raid bosses, in any view from the configuration.</summary>
public sealed class RaidBossActivityNavigationWidget : TemplateAssetElement
{
    private string? _activity;

    [Set, TemplateSymbol(TemplateSymbolType.RaidBoss)] public string RaidBossActivityId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _activity = view.Value(RaidBossActivityId);

    protected override void OnEnabled() => Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed);

    private void OnButtonPressed(object? param)
    {
        if (RaidBossListModel.ForActivity(_activity ?? RaidBossActivityId) is not { } model) return;
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", model.AnalyticsDetails);
        SceneManager.Instance.PushScene(model);
    }
}
