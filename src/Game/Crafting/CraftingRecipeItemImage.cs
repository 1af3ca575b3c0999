using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture of the item in the image beside it.</summary>
public sealed class CraftingRecipeItemImage : CraftingRecipeItemElement
{
    /// <summary>Whether it shows heroes only, or everything else.</summary>
    [Set] public bool DisplayHero { get; init; }

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source) =>
        CardUtil.ShowPicture(Object.Need<AsyncImage>(), DisplayHero, item.ItemType, item.ItemId);
}
