using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the small frame for the reward's rarity in the image beside it.</summary>
public sealed class QuestRewardFrame : QuestRewardElement
{
    public override void Setup(AssetLoader? loader, Item item, Component source)
    {
        var id = item.ItemId;
        var rarity = item.ItemType switch
        {
            LootItemType.Catalyst => Data.Catalysts.Need(id).RarityId,
            LootItemType.Hero => Data.Heroes.Need(id).RarityId,
            LootItemType.Relic => Data.Relics.Need(id).RarityId,
            LootItemType.Scroll => Data.Scrolls.Need(id).RarityId,
            LootItemType.Crate => Data.Crates.Need(id).RarityId,
            LootItemType.Skin => Data.Skins.Need(id).GradeId,
            _ => 1,
        };
        Object.Need<Image>().Picture = CardRarityFrame.Of(ChromeCardManager.SmallRarityFrames, rarity);
    }
}
