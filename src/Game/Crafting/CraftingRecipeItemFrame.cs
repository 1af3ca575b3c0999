using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it the frame of the item's rarity.</summary>
public sealed class CraftingRecipeItemFrame : CraftingRecipeItemElement
{
    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source) =>
        Object.Need<Image>().Picture = CardRarityFrame.Of(ChromeCardManager.SmallRarityFrames, RarityOf(item.ItemType, item.ItemId));

    private static int RarityOf(LootItemType type, string id) => type switch
    {
        LootItemType.Catalyst => Data.Catalysts[id].RarityId,
        LootItemType.Hero => Data.Heroes[id].RarityId,
        LootItemType.Relic => Data.Relics[id].RarityId,
        LootItemType.Scroll => Data.Scrolls[id].RarityId,
        LootItemType.Crate => Data.Crates[id].RarityId,
        LootItemType.Skin => Data.Skins[id].GradeId,
        _ => 1,
    };
}
