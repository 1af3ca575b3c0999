using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one of the configured notices about the subscription.</summary>
public sealed class VipInfoModalController : ScalingModalController<VipInfoModalModel>
{
    private VipInfoView? _message;

    [Set] public required LayoutRect ContentContainer { get; init; }

    /// <summary>Confetti and applause.</summary>
    [Set] public required SceneObject Celebration { get; init; }

    protected override Transform ScaledPanel => ContentContainer;

    public override bool WaitForAnimatingOutSceneController => true;
    public override string GetName() => nameof(VipInfoModalController);

    private VipPrefab Layout => ConfigManager.Data.VipPrefabs[Model.VipPrefabId];

    public override SceneModel DebugSceneModel() => VipInfoModalModel.CreateActivatedModel();

    public override IEnumerator SetupLayout()
    {
        Celebration.Active = Model.IsCelebration;
        yield break;
    }

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        TemplateUtilities.PrefetchAssets(RefreshAssetLoader, [new(TemplateSymbolType.Prefab, Layout.AssetId), .. Layout.TemplatePrefetch ?? []]);
        // The response that raises the level arrives after this.
        foreach (var level in ConfigManager.Data.VipBenefitDisplays) TemplateUtilities.PrefetchAssets(RefreshAssetLoader, level.TemplatePrefetch);
        yield break;
    }

    public override IEnumerator RefreshLayout()
    {
        // The new level arrives with this response.
        if (Model.LevelUpResponse is { } response) yield return response;
        _message.Live()?.Object.Destroy();
        _message = RefreshAssetLoader.NeedAsset<ObjectTemplate>(Layout.AssetId).Make(ContentContainer.Object).Need<VipInfoView>();
        _message.ExclusiveItemDisplay = Model.ItemText;
        var player = ProfileManager.Player;
        _message.Setup(player.VipInfo, RefreshAssetLoader,
            [.. Layout.TemplateIds, .. ConfigManager.Data.VipBenefitDisplays.ElementAtOrDefault(player.Stats?.VipLevel ?? 0)?.TemplateIds ?? []]);
    }
}
