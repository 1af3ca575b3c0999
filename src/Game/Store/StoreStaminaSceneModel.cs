using QV.Config;

namespace QV;

/// <summary>The store for stamina, above the current screen.</summary>
public sealed class StoreStaminaSceneModel : CurrencyStoreModel
{
    public override Scene Scene => Scene.StoreStamina;
    protected override string CurrencyId => ConfigManager.Data.Settings.StaminaCurrencyId;

    protected override string IdIn(StoreSettings settings) => settings.StaminaStore;
}
