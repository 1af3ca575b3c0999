using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class StoreCurrenciesSceneController : SceneController<StoreCurrenciesSceneModel>
{
    [Set] public required StoreView StoreView { get; init; }

    /// <summary>The button in the navigation bar, for stores that can be restocked for a price.</summary>
    [Set] public required string RestockButtonTemplate { get; init; }

    /// <summary>Shows the first store, or another one with <c>--set debugStoreId=royal_box</c>.</summary>
    public override SceneModel DebugSceneModel() =>
        new StoreCurrenciesSceneModel(
            World.Service<StoredSettings>().GetText("debugStoreId") is { Length: > 0 } id ? id : ConfigManager.Data.Stores.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.Store is { } store) StoreView.PrefetchAssets(store, AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        if (Model.Store is not { } store) yield break;
        NavigationBar.ShowCurrencies(store.CurrencyIds);
        if (store.CanBeRestockedManually && store.StoreIsAvailable())
        {
            NavigationBar.RightDecoration.Object.Active = false;
            NavigationBar.RightContainer.Make(RestockButtonTemplate).Need<DarkenButton>().Setup(_ => StoreView.ShowRestockUI(), null, "Restock");
        }
        else if (store.VipExclusive) NavigationBar.RightContainer.Make("store/crown");
        StoreView.Setup(store, AssetLoader);
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        StoreView.Table!.PlayRowEntrance();
        yield break;
    }

    public override void OnRefresh(object? param) => StoreView.RefreshView();

    public override void ControllerDidDisappear() => StoreView.Recycle();
}
