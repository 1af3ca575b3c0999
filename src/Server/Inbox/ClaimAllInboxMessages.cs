using QV.Protocol;

namespace QV.Server;

/// <summary>Pays several messages at once. Letters without presents are kept.</summary>
public sealed class ClaimAllInboxMessages : Handler<ClaimAllInboxMessagesRequest, ClaimAllInboxMessagesResponse>
{
    public override ClaimAllInboxMessagesResponse Handle(ClaimAllInboxMessagesRequest request, Player player)
    {
        var claimable = player.InboxMessages.Where(static message => message.Claimable).Select(static message => message.Id).ToHashSet();
        foreach (var id in request.InboxMessageId ?? [])
            if (claimable.Remove(id)) ClaimInboxMessage.Claim(id, player);
        return new();
    }
}
