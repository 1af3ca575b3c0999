using Vantorial.Engine;

namespace QV;

/// <summary>Shows the reward's picture in the image beside it.</summary>
public sealed class QuestRewardImage : QuestRewardElement
{
    /// <summary>Whether it shows only heroes, and otherwise only other rewards. The two need images of different shapes.</summary>
    [Set] public bool DisplayHero { get; set; }

    public override void Setup(AssetLoader? loader, Item item, Component source) =>
        CardUtil.ShowPicture(Object.Need<AsyncImage>(), DisplayHero, item.ItemType, item.ItemId);
}
