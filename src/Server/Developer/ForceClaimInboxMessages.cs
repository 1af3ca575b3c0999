using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Claims all messages, also letters that have to be opened.</summary>
public sealed class ForceClaimInboxMessages : Handler<ForceClaimInboxMessagesRequest, ForceClaimInboxMessagesResponse>
{
    public override ForceClaimInboxMessagesResponse Handle(ForceClaimInboxMessagesRequest request, Player player)
    {
        foreach (var id in player.InboxMessages.ConvertAll(static message => message.Id)) ClaimInboxMessage.Claim(id, player);
        return new();
    }
}
