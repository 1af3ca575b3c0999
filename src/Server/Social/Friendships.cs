using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Friendships and invitations. A friendship is always stored with both players.</summary>
internal static class Friendships
{
    /// <summary>Bots keep no list of their friends, so they always have room.</summary>
    public static bool HasRoom(this Player player) => player.Game.IsBot(player.Id) || player.Friends.Count < player.Stats.MaxFriends;

    /// <param name="isEarned">Whether players get honour for each place in their list that they fill for the first time.</param>
    public static void Begin(Player first, Player second, bool isEarned = true)
    {
        foreach (var (player, friend) in new[] { (first, second), (second, first) })
        {
            if (player.Game.IsBot(player.Id)) continue;
            player.Friends[friend.Id] = friend.Card;
            player.RemoveRequest(friend.Id);
            player.CountFriends(isEarned);
        }
    }

    /// <summary>Remembers the highest number of friends, and pays honour for each new one.</summary>
    private static void CountFriends(this Player player, bool isEarned)
    {
        var (stats, settings) = (player.Profile.SocialStats ??= new(player.Friends.Count - 1), player.Game.Config.Settings);
        if (player.Friends.Count <= stats.FriendsHighWatermark) return;
        stats.FriendsHighWatermark = player.Friends.Count;
        if (isEarned) player.Grant(new Reward(settings.HonorPointsCurrencyId, LootItemType.Currency, settings.HonorPointsPerFriendSlot));
    }

    public static bool HasRequestFrom(this Player player, string id) => player.FriendRequests.Exists(invitation => invitation.Inviter.GamerId == id);

    public static bool RemoveRequest(this Player player, string from) => player.FriendRequests.RemoveAll(invitation => invitation.Inviter.GamerId == from) > 0;

    /// <summary>Updates the cards of friends, and of players who want to become one.</summary>
    public static void UpdateFriends(this Player player)
    {
        foreach (var id in player.Friends.Keys.ToArray())
            if (player.Game.FindCard(id) is { } card) player.Friends[id] = card;
        foreach (var invitation in player.FriendRequests) invitation.Inviter = player.Game.FindCard(invitation.Inviter.GamerId) ?? invitation.Inviter;
    }

    /// <summary>Makes the first bots friends of a player who has reached their rank, once.</summary>
    public static void MeetFirstFriends(this Player player)
    {
        var (game, rules) = (player.Game, player.Game.Rules);
        if (player.Notes.HasFirstFriends || player.Stats.Level + 1 < rules.FirstFriendsRank) return;
        player.Notes.HasFirstFriends = true;
        foreach (var id in rules.FirstFriends)
            if (player.HasRoom() && !player.Friends.ContainsKey(id) && game.Find(id) is { } bot && bot.HasRoom()) Begin(player, bot, isEarned: false);
    }
}
