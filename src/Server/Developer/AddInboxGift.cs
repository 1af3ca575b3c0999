using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Sends letters with presents.</summary>
public sealed class AddInboxGift : Handler<AddInboxGiftRequest, AddInboxGiftResponse>
{
    private const int Most = 20;

    public override AddInboxGiftResponse Handle(AddInboxGiftRequest request, Player player)
    {
        var gifts = player.Game.Config.DebugInboxGifts ?? [];
        if (gifts.Count == 0) throw new Refusal("this release has no letters for developers");
        var wanted = request.IsSetGiftCount ? Math.Clamp(request.GiftCount, 0, Most) : 1;
        for (var count = 0; count < wanted; count++) player.SendLetter(gifts.GetAt(count % gifts.Count).Key);
        return new();
    }
}
