using QV.Protocol;

namespace QV.Server;

public sealed class SendGifts : Handler<SendGiftsRequest, SendGiftsResponse>
{
    public override SendGiftsResponse Handle(SendGiftsRequest request, Player player)
    {
        player.Send(request.GiftId, request.Recipients);
        return new();
    }
}
