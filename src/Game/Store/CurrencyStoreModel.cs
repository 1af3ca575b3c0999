using QV.Config;

namespace QV;

/// <summary>A store for a single currency, on a sheet above the current screen.</summary>
public abstract class CurrencyStoreModel : SceneModel
{
    public string StoreId => ConfigManager.Data is { StoreSettings: { } settings } ? IdIn(settings) : "";

    /// <summary>Null if the configuration lacks it.</summary>
    public Store? Store => ConfigManager.Data is { Stores: { } stores } ? stores.GetValueOrDefault(StoreId) : null;

    public override string Title =>
        LocalizedStoreStrings.STORE_STAMINA_GET_FORMAT.Format($"{ConfigManager.Data.Currencies.GetValueOrDefault(CurrencyId)?.Display}").ToCapitals();

    public override bool IsModal => true;

    /// <summary>The screen below, from which the player has come to buy.</summary>
    public override string AnalyticsDetails => $"{SceneManager.Instance.CurrentScene}";

    /// <summary>What it sells.</summary>
    protected abstract string CurrencyId { get; }

    protected abstract string IdIn(StoreSettings settings);
}
