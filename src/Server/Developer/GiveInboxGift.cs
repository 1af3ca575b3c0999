using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Sends one of the letters with presents to the player.</summary>
public sealed class GiveInboxGift : Handler<GiveInboxGiftRequest, GiveInboxGiftResponse>
{
    public override GiveInboxGiftResponse Handle(GiveInboxGiftRequest request, Player player)
    {
        if (!player.Game.Rules.Letters.ContainsKey(request.DebugInboxGiftId)) throw new Refusal($"there is no gift {request.DebugInboxGiftId}");
        player.SendLetter(request.DebugInboxGiftId);
        return new();
    }
}
