using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A banner for players without a guild. <see cref="GuildSettings"/> names the template for each occasion.</summary>
public sealed class GuildPromoView : TemplateAssetView
{
    private static readonly ViewSymbols<GuildSettings> Symbols = new()
    {
        { "guild.unlock.rank", static settings => Util.Format("{0:N0}", settings.UnlockRank) },
        { "guild.create.rank", static settings => Util.Format("{0:N0}", settings.CreateRank) },
        { TemplateSymbolType.AsyncCurrencyIconSmall, "guild.create.currency.icon", static settings => settings.GuildCreateCurrencyId },
        { "guild.create.currency.cost", static settings => Util.Format("{0:N0}", settings.GuildCreateCurrencyCost) },
    };

    private static Data Data => ConfigManager.Data;

    public static void LoadSyncPrefab(string prefabId, AssetLoader assetLoader) =>
        TemplateUtilities.PrefetchAssets(assetLoader, [new(TemplateSymbolType.TemplatePrefab, prefabId)]);

    /// <returns>Null if the player doesn't meet the template's condition.</returns>
    public static GuildPromoView? SetupPrefab(string prefabId, AssetLoader assetLoader, SceneObject parent)
    {
        var prefab = Data.TemplatePrefabs[prefabId];
        if (prefab.Gate2 is { } gate && !UnlockUtils.HandleGate(gate, forUnlock: false)) return null;
        var view = assetLoader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(parent).Need<GuildPromoView>();
        view.Setup(assetLoader, prefab.TemplateIds);
        return view;
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Data.GuildSettings);
}
