using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one reward of a quest, or opens its details. It belongs to the <see cref="QuestRewardView"/> above it.</summary>
public abstract class QuestRewardElement : Component
{
    protected static Data Data => ConfigManager.Data;

    public abstract void Setup(AssetLoader? loader, Item item, Component source);

    /// <param name="Index">The place among the quest's rewards, from 0.</param>
    /// <param name="ItemAmount">For heroes and relics the level, from 1.</param>
    public sealed record Item(Quest Quest, QuestInfo? QuestInfo, int Index, LootItemType ItemType, string ItemId, long ItemAmount)
    {
        public string CardId => CardUtil.KeyForLoot(ItemType, ItemId, ItemAmount);
    }
}
