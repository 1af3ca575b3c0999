using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Friendships hold on both sides, or not at all.</summary>
internal static class Friendships
{
    public static bool HasRoom(this Player player) => player.Friends.Count < player.Stats.MaxFriends;

    public static void Begin(Player one, Player other)
    {
        foreach (var (mine, theirs) in new[] { (one, other), (other, one) })
        {
            mine.Friends[theirs.Id] = theirs.Card;
            mine.DropRequest(theirs.Id);
            mine.Notes.Invitations.Remove(theirs.Id);
        }
    }

    public static bool DropRequest(this Player player, string from) => player.FriendRequests.RemoveAll(request => request.Inviter.GamerId == from) > 0;

    /// <summary>Friends go on playing; their cards follow. Who is gone wants to be nobody's friend any more.</summary>
    public static void LookAtFriends(this Player player)
    {
        player.FriendRequests.RemoveAll(request => player.Realm.Find(request.Inviter.GamerId) is null);
        foreach (var id in player.Friends.Keys.ToArray())
            if (player.Realm.Find(id) is { } friend) player.Friends[id] = friend.Card;
    }

    /// <summary>Bots take a while to answer an invitation, and then say yes if they can.</summary>
    public static void LetBotsAnswer(this Player player)
    {
        foreach (var (id, time) in player.Notes.Invitations.ToArray())
        {
            if (time > player.Realm.Seconds || !player.HasRoom()) continue;
            player.Notes.Invitations.Remove(id);
            if (player.Realm.Find(id) is { } bot && bot.HasRoom()) Begin(player, bot);
        }
    }
}

/// <summary>Who has invited the player already becomes a friend at once.</summary>
public sealed class InviteFriend : Handler<InviteFriendRequest, InviteFriendResponse>
{
    public override InviteFriendResponse Answer(InviteFriendRequest ask, Player player)
    {
        var realm = player.Realm;
        var other = ask.GamerId == player.Id ? null : realm.Find(ask.GamerId);
        if (other is null) throw new Refusal(ErrorReason.Invite_PlayerNotExist, "that player does not exist");
        if (player.Friends.ContainsKey(other.Id)) return new();
        if (!player.HasRoom()) throw new Refusal(ErrorReason.Invite_InviterInsufficientFriendSlots, "your friend list is full");
        if (!other.HasRoom() || other.Profile.Bio?.InvitationType == InvitationType.Block || other.FriendRequests.Count >= realm.Config.Settings.MaxFriendInvites)
            throw new Refusal(ErrorReason.Invite_InsufficientFriendSlots, "that player takes no more friends");

        if (player.FriendRequests.Exists(request => request.Inviter.GamerId == other.Id)) Friendships.Begin(player, other);
        else if (realm.IsBot(other.Id)) player.Notes.Invitations.TryAdd(other.Id, realm.Seconds + realm.Rules.FriendAcceptSeconds);
        else if (!other.FriendRequests.Exists(request => request.Inviter.GamerId == player.Id)) other.FriendRequests.Add(new(player.Card, realm.Time));
        return new();
    }
}

public sealed class AcceptFriend : Handler<AcceptFriendRequest, AcceptFriendResponse>
{
    public override AcceptFriendResponse Answer(AcceptFriendRequest ask, Player player)
    {
        if (player.Friends.ContainsKey(ask.GamerId)) return new();
        var inviter = player.Realm.Find(ask.GamerId);
        if (inviter is null || !player.FriendRequests.Exists(request => request.Inviter.GamerId == ask.GamerId))
            throw new Refusal(ErrorReason.Invite_PlayerNotExist, "that invitation is gone");
        if (!player.HasRoom()) throw new Refusal(ErrorReason.Invite_InsufficientFriendSlots, "your friend list is full");
        if (!inviter.HasRoom()) throw new Refusal(ErrorReason.Invite_InviterInsufficientFriendSlots, "the inviter's friend list is full");
        Friendships.Begin(player, inviter);
        return new();
    }
}

public sealed class RejectFriend : Handler<RejectFriendRequest, RejectFriendResponse>
{
    public override RejectFriendResponse Answer(RejectFriendRequest ask, Player player)
    {
        player.DropRequest(ask.GamerId);
        return new();
    }
}

public sealed class RejectAllFriends : Handler<RejectAllFriendsRequest, RejectAllFriendsResponse>
{
    public override RejectAllFriendsResponse Answer(RejectAllFriendsRequest ask, Player player)
    {
        player.FriendRequests.Clear();
        return new();
    }
}

public sealed class RemoveFriend : Handler<RemoveFriendRequest, RemoveFriendResponse>
{
    public override RemoveFriendResponse Answer(RemoveFriendRequest ask, Player player)
    {
        player.Friends.Remove(ask.GamerId);
        player.Realm.Find(ask.GamerId)?.Friends.Remove(player.Id);
        return new();
    }
}
