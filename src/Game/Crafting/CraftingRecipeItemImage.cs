using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture of the item in the image beside it.</summary>
public sealed class CraftingRecipeItemImage : CraftingRecipeItemElement
{
    /// <summary>Whether it shows heroes only, or everything else.</summary>
    [Set] public bool DisplayHero { get; init; }

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        var (image, id) = (Object.Need<AsyncImage>(), item.ItemId);
        if (DisplayHero != (item.ItemType == LootItemType.Hero)) image.Reset();
        else if (HeroAssetOf(item) is { } art) image.Setup(art.BundleId, art.GetPortraitAssetPath(), AssetType.HeroPortrait);
        else image.Setup(item.ItemType switch
        {
            LootItemType.Catalyst => Data.Catalysts[id].CatalystAsset,
            LootItemType.Currency => Data.Currencies[id].LargeAsset,
            LootItemType.Gift => Data.Gifts[id].GiftAsset,
            LootItemType.Relic => Data.Relics[id].IconAsset,
            LootItemType.Scroll => Data.Scrolls[id].IconAsset,
            LootItemType.Crate => Data.Crates[id].IconAsset,
            LootItemType.InboxCampaign => Data.Assets.GetValueOrDefault(Data.InboxCampaigns[id].IconAssetId ?? ""),
            _ => null,
        });
    }

    private static HeroAsset? HeroAssetOf(Item item) => item.ItemType switch
    {
        LootItemType.Hero => Data.HeroAssets.GetValueOrDefault(item.ItemId),
        LootItemType.Skin => Data.HeroAssets.GetValueOrDefault(Data.Skins[item.ItemId].HeroAssetId),
        _ => null,
    };
}
