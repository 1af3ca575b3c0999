using QV.Config;

namespace QV;

/// <summary>The store for stamina, above the current screen.</summary>
public sealed class StoreStaminaSceneModel : CurrencyStoreModel
{
    public override Scene Scene => Scene.StoreStamina;
    public override string Title =>
        LocalizedStoreStrings.STORE_STAMINA_GET_FORMAT.Format(
            $"{ConfigManager.Data.Currencies.GetValueOrDefault(ConfigManager.Data.Settings.StaminaCurrencyId)?.Display}").ToCapitals();

    protected override string IdIn(StoreSettings settings) => settings.StaminaStore;
}
