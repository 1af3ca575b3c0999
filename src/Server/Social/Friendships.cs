namespace QV.Server;

/// <summary>Friendships and invitations. A friendship is always stored with both players.</summary>
internal static class Friendships
{
    public static bool HasRoom(this Player player) => player.Friends.Count < player.Stats.MaxFriends;

    public static void Begin(Player first, Player second)
    {
        foreach (var (player, friend) in new[] { (first, second), (second, first) })
        {
            player.Friends[friend.Id] = friend.Card;
            player.RemoveRequest(friend.Id);
            player.Notes.Invitations.Remove(friend.Id);
        }
    }

    public static bool RemoveRequest(this Player player, string from) => player.FriendRequests.RemoveAll(invitation => invitation.Inviter.GamerId == from) > 0;

    /// <summary>Updates the cards of friends, and removes invitations of players who no longer exist.</summary>
    public static void UpdateFriends(this Player player)
    {
        player.FriendRequests.RemoveAll(invitation => player.Game.FindCard(invitation.Inviter.GamerId) is null);
        foreach (var id in player.Friends.Keys.ToArray())
            if (player.Game.FindCard(id) is { } card) player.Friends[id] = card;
    }

    /// <summary>Makes the first bots friends of a player who has reached their rank, once.</summary>
    public static void MeetFirstFriends(this Player player)
    {
        var (game, rules) = (player.Game, player.Game.Rules);
        if (player.Notes.HasFirstFriends || player.Stats.Level + 1 < rules.FirstFriendsRank) return;
        player.Notes.HasFirstFriends = true;
        foreach (var id in rules.FirstFriends)
            if (player.HasRoom() && !player.Friends.ContainsKey(id) && game.Find(id) is { } bot && bot.HasRoom()) Begin(player, bot);
    }

    /// <summary>Lets bots accept invitations after a delay.</summary>
    public static void LetBotsAcceptInvitations(this Player player)
    {
        foreach (var (id, time) in player.Notes.Invitations.ToArray())
        {
            if (time > player.Game.UnixSeconds || !player.HasRoom()) continue;
            player.Notes.Invitations.Remove(id);
            if (player.Game.Find(id) is { } bot && bot.HasRoom()) Begin(player, bot);
        }
    }
}
