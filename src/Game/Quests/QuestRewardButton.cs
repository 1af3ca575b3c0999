using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the details of the reward. Currencies, gifts and crates have none.</summary>
public sealed class QuestRewardButton : QuestRewardElement
{
    public override void Setup(AssetLoader? loader, Item item, Component source)
    {
        var button = Object.Need<DarkenButton>();
        button.Enabled = item.ItemType is not (LootItemType.Currency or LootItemType.Gift or LootItemType.Crate);
        if (button.Enabled) button.Setup(OnButtonPressed, item);
    }

    public void OnButtonPressed(object? param)
    {
        if (LootUtils.DetailsOf(((Item)param!).CardId) is { } details) CardUtil.Open(details);
    }
}
