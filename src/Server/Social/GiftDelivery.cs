using QV.Config;
using QV.Profile;

namespace QV.Server;

internal static class GiftDelivery
{
    /// <summary>The names of the loot tables with the contents of gifts begin with it.</summary>
    private const string Contents = "gift_";

    public static bool HasRoomForGifts(this Player player) => player.InboxMessages.Count < player.Game.Config.Settings.MaxGiftMessages;

    /// <summary>Whether gifts for a guild member arrive. Those for bots go to no inbox.</summary>
    public static bool TakesGifts(this GameState game, string id) => game.IsBot(id) || game.Find(id)?.HasRoomForGifts() == true;

    /// <summary>Sends gifts from the player's stock to guild members. Gifts for full inboxes stay in stock.</summary>
    public static void Send(this Player player, string gift, IReadOnlyCollection<KeyValuePair<string, int>> recipients)
    {
        if (recipients.Any(recipient => recipient.Value < 0)) throw new Refusal("a gift can't be taken back");
        var (game, mates) = (player.Game, (player.Profile.GuildMembers ?? []).Select(mate => mate.GamerId).ToHashSet());
        var counts = recipients.Where(recipient => recipient.Value > 0 && recipient.Key != player.Id && mates.Contains(recipient.Key)).ToList();
        var total = counts.Sum(recipient => (long)recipient.Value);
        var stock = player.Gifts.GetValueOrDefault(gift);
        if (!game.Config.Gifts.ContainsKey(gift)) throw new Refusal("there is no such gift");
        if (total > stock) throw new Refusal($"there are {stock} gifts, not {total}");

        foreach (var (id, count) in counts)
        {
            if (!game.TakesGifts(id)) continue;
            // Gifts to bots are only taken from the stock, since bots open none.
            if (!game.IsBot(id)) game.Find(id)!.Receive(gift, count, player.Name);
            player.Gifts[gift] -= count;
            player.Stats.GiftsSent += count;
            player.Count(QuestType.SendGuildGift, gift, count);
        }
        if (counts.Exists(recipient => game.IsBot(recipient.Key))) player.TellGuild(BotLines.Gift);
    }

    /// <summary>Puts gifts into the player's inbox. What is in them is drawn now.</summary>
    public static void Receive(this Player player, string gift, int count, string from)
    {
        var contents = player.Spin(Contents + gift, count).GroupBy(static reward => (reward.Type, reward.Id))
            .Select(static same => new Reward(same.Key.Id, same.Key.Type, same.Sum(static reward => reward.Amount)));
        player.SendLetter(LetterIds.GuildGift, contents, from, player.Game.Config.Gifts[gift].Display).HighlightedReward = new(gift, LootItemType.Gift, count);
    }
}
