using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a hero of a recipe as an animated figure, with its ambient effect.</summary>
public sealed class CraftingRecipeItemSkeletonAndAmbientFX : CraftingRecipeItemElement
{
    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        var art = ArtOf(item);
        Object.GetOrAdd<AsyncSkeleton>().Setup(art?.BundleId, art?.GetAnimAssetPath(), AssetType.HeroAnimated);
        Object.GetOrAdd<AsyncAmbientFX>().Setup(art?.BundleId, art?.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);
    }

    /// <summary>The hero keeps the skin of the one that is transformed.</summary>
    private static HeroAsset? ArtOf(Item item)
    {
        if (!Data.HeroAssets.TryGetValue(item.ItemId, out var art)) return null;
        var (satisfaction, player) = (item.Satisfaction, ProfileManager.Player);
        return item.CraftingRecipe.PrimaryType == LootItemType.Hero && satisfaction.PrimaryIngredientIndex >= 0
            && player.Heroes?.GetValueOrDefault(satisfaction.ProfileIds[satisfaction.PrimaryIngredientIndex] ?? "") is { HasSkin: true } hero
            && Data.Skins.TryGetValue(hero.Skin!, out var skin)
                ? Data.HeroAssets[skin.HeroAssetId] : art;
    }
}
