using QV.Config;

namespace QV;

/// <summary>For anything that <see cref="CardUtil.KeyForLoot"/> can name.</summary>
public sealed class GenericCardSmall : ItemCard
{
    /// <param name="genericCardId">A star before it means nothing here.</param>
    public void Setup(string genericCardId, bool tappable, bool showAmount)
    {
        if (genericCardId.TrimStart('*').Split('/') is not [var kind, var id, var amount, ..] || !long.TryParse(amount.Split(':')[0], out var count))
            throw new FormatException($"\"{genericCardId}\" names no card; write it like gift/lantern/3");
        var (data, text) = (ConfigManager.Data, showAmount ? AmountText(count) : "");
        Button.Disabled = !tappable;
        switch (Enum.Parse<LootItemType>(kind.Split(':')[0], ignoreCase: true))
        {
            case LootItemType.Hero: ShowHero(id, "", showScrim: false); break;
            case LootItemType.Skin: ShowHero(data.Skins[id].HeroAssetId, "", showScrim: false); break;
            case LootItemType.Relic: Show(data.Relics[id].IconAssetId, "", showScrim: false); break;
            case LootItemType.Catalyst: Show(data.Catalysts[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.Currency: Show(data.Currencies[id].SmallAssetId, text, showScrim: false); break;
            case LootItemType.Gift: Show(data.Gifts[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.Scroll: Show(data.Scrolls[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.Crate: Show(data.Crates[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.InboxCampaign: Show(data.InboxCampaigns[id].IconAssetId, text, showScrim: false); break;
        }
    }
}
