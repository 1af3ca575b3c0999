using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Invites a player. If that player has sent an invitation already, they become friends at once.</summary>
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
