using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens the map of a world.</summary>
public sealed class WorldNavigationWidget : TemplateAssetElement
{
    private string? _world;

    /// <summary>Empty for the campaign.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.World)] public string WorldActivityId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _world = view.Value(WorldActivityId);

    protected override void OnEnabled() => Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed);

    private void OnButtonPressed(object? param)
    {
        var world = _world ?? WorldActivityId;
        if (RegionMapSceneModel.OpenWorld(world) is not { } model) return;
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", world);
        SceneManager.Instance.PushScene(model);
    }
}
