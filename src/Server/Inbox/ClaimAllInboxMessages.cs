using QV.Protocol;

namespace QV.Server;

public sealed class ClaimAllInboxMessages : Handler<ClaimAllInboxMessagesRequest, ClaimAllInboxMessagesResponse>
{
    public override ClaimAllInboxMessagesResponse Handle(ClaimAllInboxMessagesRequest request, Player player)
    {
        foreach (var id in request.InboxMessageId ?? []) ClaimInboxMessage.Claim(id, player);
        return new();
    }
}
