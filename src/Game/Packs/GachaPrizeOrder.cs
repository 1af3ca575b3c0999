using QV.Config;

namespace QV;

/// <summary>
/// The order in which the summary of a pack lists its contents: heroes and relics, the rarest and strongest first; then
/// other items by rarity; money last.
/// </summary>
public sealed class GachaPrizeOrder : IComparer<GachaPrize>
{
    private static readonly LootItemType[] Kinds = [LootItemType.Crate, LootItemType.Catalyst, LootItemType.Gift, LootItemType.Scroll];

    private static Data Data => ConfigManager.Data;

    private enum Rank { RarityAndPower, RarityNoPower, NoRarityNoPower, Unknown }

    public int Compare(GachaPrize? x, GachaPrize? y)
    {
        var (one, other) = (KeyOf(x!), KeyOf(y!));
        var order = one.Numbers.CompareTo(other.Numbers);
        if (order == 0) order = string.Compare(one.Name, other.Name, StringComparison.CurrentCulture);
        return order != 0 ? order : other.Amount.CompareTo(one.Amount);
    }

    private static ((Rank Rank, int Rarity, int Kind, double Power) Numbers, string Name, long Amount) KeyOf(GachaPrize prize)
    {
        var (reward, id) = (prize.Reward, prize.Reward.Id);
        // A release that has arrived since the purchase may lack the item.
        if (!LootUtils.HasCard(reward)) return ((Rank.Unknown, 0, 0, 0), "", 0);
        var rank = reward.Type switch
        {
            LootItemType.Hero or LootItemType.Relic => Rank.RarityAndPower,
            LootItemType.Catalyst or LootItemType.Gift or LootItemType.Scroll or LootItemType.Crate => Rank.RarityNoPower,
            LootItemType.Currency or LootItemType.InboxCampaign => Rank.NoRarityNoPower,
            _ => Rank.Unknown,
        };
        var rarity = reward.Type switch
        {
            LootItemType.Hero => Data.Heroes[id].RarityId,
            LootItemType.Relic => Data.Relics[id].RarityId,
            LootItemType.Catalyst => Data.Catalysts[id].RarityId,
            LootItemType.Gift => Data.Gifts[id].MinRarityId,
            LootItemType.Scroll => Data.Scrolls[id].RarityId,
            LootItemType.Crate => Data.Crates[id].RarityId,
            _ => 0,
        };
        var power = reward.GetHero(Data)?.Power ?? reward.GetRelic(Data)?.DisplayPower ?? 0;
        var kind = rank == Rank.RarityNoPower ? Array.IndexOf(Kinds, reward.Type) : 0;
        return ((rank, -rarity, kind, -power), rank == Rank.Unknown ? "" : LootUtils.NameOf(reward),
            rank is Rank.RarityNoPower or Rank.NoRarityNoPower ? reward.Amount : 0);
    }
}
