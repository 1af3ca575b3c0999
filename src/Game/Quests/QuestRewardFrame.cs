using Vantorial.Engine;

namespace QV;

/// <summary>Shows the small frame for the reward's rarity in the image beside it.</summary>
public sealed class QuestRewardFrame : QuestRewardElement
{
    public override void Setup(AssetLoader? loader, Item item, Component source) =>
        Object.Need<Image>().Picture = CardUtil.SmallFrameOf(item.ItemType, item.ItemId);
}
