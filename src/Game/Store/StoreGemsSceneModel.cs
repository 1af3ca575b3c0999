using QV.Config;

namespace QV;

/// <summary>The store for gems, above the current screen.</summary>
public sealed class StoreGemsSceneModel(bool isInBattle = false) : CurrencyStoreModel
{
    public override Scene Scene => Scene.StoreGems;
    protected override string CurrencyId => ConfigManager.Data.Settings.HardCurrencyId;

    public static StoreGemsSceneModel GemStore() => new();

    /// <summary>Without offers that would leave the battle.</summary>
    public static StoreGemsSceneModel BattleGemStore() => new(isInBattle: true);

    protected override string IdIn(StoreSettings settings) => isInBattle ? settings.BattleGemsStore : settings.GemsStore;
}
