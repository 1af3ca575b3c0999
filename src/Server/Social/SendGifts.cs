using QV.Protocol;

namespace QV.Server;

public sealed class SendGifts : Handler<SendGiftsRequest, SendGiftsResponse>
{
    public override SendGiftsResponse Answer(SendGiftsRequest ask, Player player)
    {
        player.Send(ask.GiftId, ask.Recipients);
        return new();
    }
}
