using QV.Protocol;

namespace QV.Server;

/// <summary>Pays a message once, however often it is asked for.</summary>
public sealed class ClaimInboxMessage : Handler<ClaimInboxMessageRequest, ClaimInboxMessageResponse>
{
    public override ClaimInboxMessageResponse Handle(ClaimInboxMessageRequest request, Player player)
    {
        Claim(request.InboxMessageId, player);
        return new();
    }

    internal static void Claim(string id, Player player)
    {
        if (player.InboxMessages.Find(candidate => candidate.Id == id) is not { } message) return;
        player.InboxMessages.Remove(message);
        player.Grant(message.Rewards);
    }
}
