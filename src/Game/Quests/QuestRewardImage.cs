using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the reward's picture in the image beside it.</summary>
public sealed class QuestRewardImage : QuestRewardElement
{
    /// <summary>Whether it shows only heroes, and otherwise only other rewards. The two need images of different shapes.</summary>
    [Set] public bool DisplayHero { get; set; }

    public override void Setup(AssetLoader? loader, Item item, Component source)
    {
        var (image, id) = (Object.Need<AsyncImage>(), item.ItemId);
        image.Reset();
        if (DisplayHero != (item.ItemType == LootItemType.Hero)) return;
        if (item.ItemType is LootItemType.Hero or LootItemType.Skin)
        {
            var hero = Data.HeroAssets.Need(item.ItemType == LootItemType.Hero ? id : Data.Skins.Need(id).HeroAssetId);
            image.Setup(hero.BundleId, hero.GetPortraitAssetPath(), AssetType.HeroPortrait);
        }
        else image.Setup(item.ItemType switch
        {
            LootItemType.Catalyst => Data.Catalysts.Need(id).CatalystAsset,
            LootItemType.Currency => Data.Currencies.Need(id).LargeAsset,
            LootItemType.Gift => Data.Gifts.Need(id).GiftAsset,
            LootItemType.Relic => Data.Relics.Need(id).IconAsset,
            LootItemType.Scroll => Data.Scrolls.Need(id).IconAsset,
            LootItemType.Crate => Data.Crates.Need(id).IconAsset,
            _ => null,
        });
    }
}
