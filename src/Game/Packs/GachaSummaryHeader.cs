using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The heading of a loot box's group in the summary, with what is left in it.</summary>
public sealed class GachaSummaryHeader : PoolableObject
{
    [Set] public required AsyncImage Icon { get; init; }
    [Set] public required Label NameText { get; init; }
    [Set] public required Label LeftText { get; init; }

    public void Setup(LootBoxGroup group, string left)
    {
        Icon.Setup(ConfigManager.Data.Assets.GetValueOrDefault(group.IconAssetId));
        (NameText.Text, LeftText.Text) = ($"{group.Display}", left);
    }
}
