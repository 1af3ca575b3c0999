using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>Describes the skin that is shown, and what the player can do with it.</summary>
public sealed class TemplateSkinView : TemplateAssetView<SkinDetailsModel>
{
    private static readonly (TemplateSymbolType Type, string Name)[] Symbols =
    [
        (TemplateSymbolType.String, "skin.skinId"), (TemplateSymbolType.String, "skin.heroId"), (TemplateSymbolType.String, "skin.name"),
        (TemplateSymbolType.String, "skin.description"),
        (TemplateSymbolType.Flag, "skin.equip.visible"), (TemplateSymbolType.Flag, "skin.craft.visible"), (TemplateSymbolType.Flag, "skin.getshard.visible"),
        (TemplateSymbolType.Flag, "skin.isEquipped"), (TemplateSymbolType.Flag, "skin.owned"), (TemplateSymbolType.Flag, "skin.isYou"),
        (TemplateSymbolType.SceneLocation, "skin.catalyst.scenelocation"), (TemplateSymbolType.CraftingRecipe, "skin.craftingrecipe"),
        (TemplateSymbolType.Number, "skin.cr.current"), (TemplateSymbolType.Number, "skin.cr.max"), (TemplateSymbolType.String, "skin.cr.current.str"),
        (TemplateSymbolType.String, "skin.cr.max.str"),
        (TemplateSymbolType.Flag, "skin.progressbar.visible"),
    ];

    private static Data Data => ConfigManager.Data;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name) in Symbols) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var (skin, hero) = (Model!.CurrentSkin!, Model.OriginalHero);
        if (Object.Get<SkinCard>() is { } card) card.Setup(skin, this, showScrim: false);
        var (owned, worn, isCrafted) = (SkinUtil.IsOwned(skin), hero?.Skin, !string.IsNullOrEmpty(skin.CraftingRecipeId));
        var (shards, needed) = isCrafted ? (SkinUtil.ShardsOf(skin), skin.ShardCatalystAmount) : (0, 0);
        // Owners of a skin need no more shards, so "skin.getshard.visible" is off for them.
        string[] values =
        [
            skin.SkinId, hero?.HeroId ?? "", $"{skin.Display}", $"{skin.Description}",
            Flag(Model.IsYou && owned && worn is not null && worn != skin.SkinId), Flag(SkinUtil.IsCraftable(skin)), Flag(!owned && HasShardSource(skin)),
            Flag(owned && worn == skin.SkinId), Flag(owned), Flag(Model.IsYou),
            string.IsNullOrEmpty(skin.ShardCatalystId) ? "" : $"CatalystBalance/{skin.ShardCatalystId}",
            isCrafted ? skin.CraftingRecipeId! : Data.CraftingRecipeSettings.FakeCraftingRecipe, Number(shards), Number(needed), Number(shards), Number(needed),
            Flag(isCrafted),
        ];
        foreach (var ((_, name), value) in Symbols.Zip(values)) replacements.Add(name, value);
    }

    /// <summary>
    /// Whether the page of the shards lists any source. Missions count too, since the button leads to that page, which shows them beside the offers.
    /// </summary>
    private static bool HasShardSource(Config.Skin skin) =>
        Data.Catalysts.GetValueOrDefault(skin.ShardCatalystId ?? "") is { } shard
        && (Data.CatalystMissionIdsLookup.GetValueOrDefault(shard.CatalystId)?.MissionIds.Count > 0 || ItemOffers.Available(shard.WhereToFindCards).Any()
            || ItemOffers.Available(shard.WhereToFindGachas).Any());

    private static string Flag(bool isSet) => isSet ? "YES" : "";
    private static string Number(long number) => number.ToString(CultureInfo.InvariantCulture);
}
