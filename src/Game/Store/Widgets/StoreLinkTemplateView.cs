using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A link to a store, as the configuration describes it.</summary>
public sealed class StoreLinkTemplateView : TemplateAssetView<MainMenuStoreLink>
{
    [Set] public required DarkenButton LinkButton { get; init; }

    public override void Setup(MainMenuStoreLink? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        base.Setup(model, loader, withTemplates);
        LinkButton.Setup(static id =>
        {
            Analytics.Instance.NavigationButtonPress($"{SceneManager.Instance.CurrentScene}", "StoreLink", $"{Scene.StoreCurrencies}", (string)id!);
            StoreCurrenciesSceneModel.OpenOrExplain((string)id!);
        }, model?.StoreId, model?.StoreId);
    }
}
