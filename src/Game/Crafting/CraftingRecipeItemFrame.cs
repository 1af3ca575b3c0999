using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it the frame of the item's rarity.</summary>
public sealed class CraftingRecipeItemFrame : CraftingRecipeItemElement
{
    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source) =>
        Object.Need<Image>().Picture = CardUtil.SmallFrameOf(item.ItemType, item.ItemId);
}
