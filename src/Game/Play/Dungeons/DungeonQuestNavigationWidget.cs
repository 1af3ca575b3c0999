using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a dungeon, in any view from the configuration.</summary>
public sealed class DungeonQuestNavigationWidget : TemplateAssetElement
{
    private string? _dungeon;

    [Set, TemplateSymbol(TemplateSymbolType.DungeonQuest)] public string DungeonQuestId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _dungeon = view.Value(DungeonQuestId);

    protected override void OnEnabled() => Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed);

    private void OnButtonPressed(object? param)
    {
        if (DungeonQuestSceneModel.Open(_dungeon ?? DungeonQuestId) is not { } model) return;
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", model.AnalyticsDetails);
        SceneManager.Instance.PushScene(model);
    }
}
