using QV.Config;
using QV.Profile;

namespace QV.Server;

internal static class GiftDelivery
{
    /// <summary>Sends gifts from the player's stock to guild members. Gifts for full inboxes stay in stock.</summary>
    public static void Send(this Player player, string gift, IReadOnlyCollection<KeyValuePair<string, int>> recipients)
    {
        if (recipients.Any(recipient => recipient.Value < 0)) throw new Refusal("a gift can't be taken back");
        var mates = (player.Profile.GuildMembers ?? []).Select(mate => mate.GamerId).ToHashSet();
        var counts = recipients.Where(recipient => recipient.Value > 0 && recipient.Key != player.Id && mates.Contains(recipient.Key)).ToList();
        var total = counts.Sum(recipient => (long)recipient.Value);
        var stock = player.Gifts.GetValueOrDefault(gift);
        if (!player.Game.Config.Gifts.ContainsKey(gift)) throw new Refusal("there is no such gift");
        if (total > stock) throw new Refusal($"there are {stock} gifts, not {total}");

        foreach (var (id, count) in counts)
        {
            if (player.Game.Find(id) is not { } mate || mate.InboxMessages.Count >= mate.Game.Config.Settings.MaxGiftMessages) continue;
            var reward = new Reward(gift, LootItemType.Gift, count);
            mate.SendLetter("guild-gift", [reward], player.Name, player.Game.Config.Gifts[gift].Display).HighlightedReward = reward;
            player.Gifts[gift] -= count;
            player.Stats.GiftsSent += count;
            player.Count(QuestType.SendGuildGift, gift, count);
        }
    }
}
