using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>Describes the skin that is shown, and what the player can do with it.</summary>
public sealed class TemplateSkinView : TemplateAssetView<SkinDetailsModel>
{
    private static readonly ViewSymbols<SkinDetailsModel> Symbols = new()
    {
        { "skin.skinId", static model => model.CurrentSkin!.SkinId },
        { "skin.heroId", static model => model.OriginalHero?.HeroId },
        { "skin.name", static model => $"{model.CurrentSkin!.Display}" },
        { "skin.description", static model => $"{model.CurrentSkin!.Description}" },
        { "skin.equip.visible", static model => model.IsYou && IsOwned(model) && model.OriginalHero?.Skin is { } worn && worn != model.CurrentSkin!.SkinId },
        { "skin.craft.visible", static model => SkinUtil.IsCraftable(model.CurrentSkin!) },
        // Owners of a skin need no more shards.
        { "skin.getshard.visible", static model => !IsOwned(model) && HasShardSource(model.CurrentSkin!) },
        { "skin.isEquipped", static model => IsOwned(model) && model.OriginalHero?.Skin == model.CurrentSkin!.SkinId },
        { "skin.owned", static model => IsOwned(model) },
        { "skin.isYou", static model => model.IsYou },
        { TemplateSymbolType.SceneLocation, "skin.catalyst.scenelocation", static model =>
            string.IsNullOrEmpty(model.CurrentSkin!.ShardCatalystId) ? "" : $"CatalystBalance/{model.CurrentSkin.ShardCatalystId}" },
        { TemplateSymbolType.CraftingRecipe, "skin.craftingrecipe", static model =>
            IsCrafted(model) ? model.CurrentSkin!.CraftingRecipeId : Data.CraftingRecipeSettings.FakeCraftingRecipe },
        { TemplateSymbolType.Number, "skin.cr.current", static model => ShardsOf(model) },
        { TemplateSymbolType.Number, "skin.cr.max", static model => NeededShardsOf(model) },
        { "skin.cr.current.str", ShardsOf },
        { "skin.cr.max.str", NeededShardsOf },
        { "skin.progressbar.visible", IsCrafted },
    };

    private static Data Data => ConfigManager.Data;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        if (Object.Get<SkinCard>() is { } card) card.Setup(Model!.CurrentSkin!, this, showScrim: false);
        Symbols.Deliver(replacements, Model!);
    }

    /// <summary>
    /// Whether the page of the shards lists any source. Missions count too, since the button leads to that page, which shows them beside the offers.
    /// </summary>
    private static bool HasShardSource(Config.Skin skin) =>
        Data.Catalysts.GetValueOrDefault(skin.ShardCatalystId ?? "") is { } shard
        && (Data.CatalystMissionIdsLookup.GetValueOrDefault(shard.CatalystId)?.MissionIds.Count > 0 || ItemOffers.Available(shard.WhereToFindCards).Any()
            || ItemOffers.Available(shard.WhereToFindGachas).Any());

    private static bool IsOwned(SkinDetailsModel model) => SkinUtil.IsOwned(model.CurrentSkin!);
    private static bool IsCrafted(SkinDetailsModel model) => !string.IsNullOrEmpty(model.CurrentSkin!.CraftingRecipeId);
    private static string ShardsOf(SkinDetailsModel model) => Number(IsCrafted(model) ? SkinUtil.ShardsOf(model.CurrentSkin!) : 0);
    private static string NeededShardsOf(SkinDetailsModel model) => Number(IsCrafted(model) ? model.CurrentSkin!.ShardCatalystAmount : 0);
    private static string Number(long number) => number.ToString(CultureInfo.InvariantCulture);
}
