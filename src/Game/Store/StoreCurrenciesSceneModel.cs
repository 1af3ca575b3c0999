using QV.Config;

namespace QV;

/// <summary>A store of the configuration: a shelf of offers.</summary>
public sealed class StoreCurrenciesSceneModel(string storeId) : SceneModel
{
    public string StoreId => storeId;

    /// <summary>Null if a new configuration has removed the store.</summary>
    public Store? Store => ConfigManager.Data.Stores.GetValueOrDefault(storeId);

    public override Scene Scene => Scene.StoreCurrencies;
    public override string Title => $"{Store?.Display}";
    public override string Music => MusicTrack.Shop;
    public override BackgroundLayout BackgroundLayout => Store?.VipExclusive == true ? BackgroundLayout.VipBgTile() : BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout =>
        Store?.VipExclusive == true ? NavigationBarLayout.VipTitleOnly : NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => $"STORE_CURRENCIES_BAR_{storeId}";
    public override string AnalyticsDetails => storeId;

    public override bool IsOver => Store?.StoreIsAvailable() != true;

    /// <summary>A closed store shows its sign for a moment.</summary>
    public override bool IsViewable() => !RemoveFromStack && Store is not null;

    /// <summary>Opens a store, or tells players without the subscription that it requires one.</summary>
    public static void OpenOrExplain(string storeId)
    {
        if (ConfigManager.Data.Stores[storeId] is { VipExclusive: true } store && ProfileManager.Player?.VipInfo is not { IsStatusActive: true })
            ModalManager.Instance.PushModal(VipInfoModalModel.CreateExclusiveModel($"{store.Display}"));
        else SceneManager.Instance.PushScene(new StoreCurrenciesSceneModel(storeId));
    }

    [Place("Store")]
    public static SceneModel? Open(string id) => id switch
    {
        "Gem" => StoreGemsSceneModel.GemStore(),
        "Stamina" => new StoreStaminaSceneModel(),
        _ => ConfigManager.Data.Stores.ContainsKey(id) ? new StoreCurrenciesSceneModel(id) : null,
    };
}
