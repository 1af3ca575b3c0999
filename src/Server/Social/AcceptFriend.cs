using QV.Protocol;

namespace QV.Server;

public sealed class AcceptFriend : Handler<AcceptFriendRequest, AcceptFriendResponse>
{
    public override AcceptFriendResponse Handle(AcceptFriendRequest request, Player player)
    {
        if (player.Friends.ContainsKey(request.GamerId)) return new();
        var inviter = player.Game.Find(request.GamerId);
        if (inviter is null || !player.FriendRequests.Exists(invitation => invitation.Inviter.GamerId == request.GamerId))
            throw Refusal.ForPlayer(player, ServerTexts.FriendRequestGone, ErrorReason.Invite_PlayerNotExist);
        if (!player.HasRoom()) throw new Refusal(ErrorReason.Invite_InsufficientFriendSlots, "your friend list is full");
        if (!inviter.HasRoom()) throw new Refusal(ErrorReason.Invite_InviterInsufficientFriendSlots, "the inviter's friend list is full");
        Friendships.Begin(player, inviter);
        return new();
    }
}
