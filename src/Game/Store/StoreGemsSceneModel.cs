using QV.Config;

namespace QV;

/// <summary>The store for gems, above the current screen.</summary>
public sealed class StoreGemsSceneModel(bool isInBattle = false) : CurrencyStoreModel
{
    private static readonly LocalizedString GetGems = LocalizedString.CreateString("GET GEMS");

    public override Scene Scene => Scene.StoreGems;
    public override string Title => $"{GetGems}";

    public static StoreGemsSceneModel GemStore() => new();

    /// <summary>Without offers that would leave the battle.</summary>
    public static StoreGemsSceneModel BattleGemStore() => new(isInBattle: true);

    protected override string IdIn(StoreSettings settings) => isInBattle ? settings.BattleGemsStore : settings.GemsStore;
}
