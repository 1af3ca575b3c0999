using QV.Protocol;

namespace QV.Server;

public sealed class ClaimAllInboxMessages : Handler<ClaimAllInboxMessagesRequest, ClaimAllInboxMessagesResponse>
{
    public override ClaimAllInboxMessagesResponse Answer(ClaimAllInboxMessagesRequest ask, Player player)
    {
        foreach (var id in ask.InboxMessageId ?? []) ClaimInboxMessage.Claim(id, player);
        return new();
    }
}
