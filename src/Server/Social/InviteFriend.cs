using QV.Protocol;

namespace QV.Server;

/// <summary>Invites a player. If that player has sent an invitation already, they become friends at once.</summary>
public sealed class InviteFriend : Handler<InviteFriendRequest, InviteFriendResponse>
{
    public override InviteFriendResponse Handle(InviteFriendRequest request, Player player)
    {
        var game = player.Game;
        var other = request.GamerId == player.Id ? null : game.Find(request.GamerId);
        if (game.WalkOns.FindModel(request.GamerId) is not null)
            throw new Refusal(ErrorReason.Invite_InsufficientFriendSlots, "that player takes no more friends");
        if (other is null) throw Refusal.ForPlayer(player, ServerTexts.PlayerGone, ErrorReason.Invite_PlayerNotExist);
        if (player.Friends.ContainsKey(other.Id)) return new();
        if (!player.HasRoom()) throw new Refusal(ErrorReason.Invite_InviterInsufficientFriendSlots, "your friend list is full");
        if (!other.HasRoom()) throw new Refusal(ErrorReason.Invite_InsufficientFriendSlots, "that player takes no more friends");

        if (player.HasRequestFrom(other.Id)) Friendships.Begin(player, other);
        else if (game.IsBot(other.Id)) game.PlanAnswer<AnswerFriendship>(player.Id, other.Id);
        else if (!other.HasRequestFrom(player.Id))
        {
            if (other.FriendRequests.Count >= game.Config.Settings.MaxFriendInvites) throw Refusal.ForPlayer(player, ServerTexts.TooManyFriendRequests);
            other.FriendRequests.Add(new(player.Card, game.Time));
        }
        return new();
    }
}
