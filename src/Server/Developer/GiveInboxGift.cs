using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Sends one of the messages with presents to the player.</summary>
public sealed class GiveInboxGift : Handler<GiveInboxGiftRequest, GiveInboxGiftResponse>
{
    public override GiveInboxGiftResponse Handle(GiveInboxGiftRequest request, Player player)
    {
        if (!player.Game.Rules.GiftMessages.TryGetValue(request.DebugInboxGiftId, out var gift)) throw new Refusal($"there is no gift {request.DebugInboxGiftId}");
        player.InboxMessages.Add(new(Guid.NewGuid().ToString("N"), gift.Title, gift.Body, gift.Priority, gift.Openable, gift.Claimable, [.. gift.Rewards.Select(reward => reward.Copy())]) { Timestamp = player.Game.Time });
        return new();
    }
}
