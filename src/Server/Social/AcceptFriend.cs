using QV.Protocol;

namespace QV.Server;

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
