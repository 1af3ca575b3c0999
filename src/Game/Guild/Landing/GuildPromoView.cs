using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A banner for players without a guild. <see cref="GuildSettings"/> names the template for each occasion.</summary>
public sealed class GuildPromoView : TemplateAssetView
{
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

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, "guild.unlock.rank");
        addImplicit(TemplateSymbolType.String, "guild.create.rank");
        addImplicit(TemplateSymbolType.AsyncCurrencyIconSmall, "guild.create.currency.icon");
        addImplicit(TemplateSymbolType.String, "guild.create.currency.cost");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var settings = Data.GuildSettings;
        replacements.Add("guild.unlock.rank", Util.Format("{0:N0}", settings.UnlockRank));
        replacements.Add("guild.create.rank", Util.Format("{0:N0}", settings.CreateRank));
        replacements.Add("guild.create.currency.icon", settings.GuildCreateCurrencyId ?? "");
        replacements.Add("guild.create.currency.cost", Util.Format("{0:N0}", settings.GuildCreateCurrencyCost));
    }
}
