using QV.Profile;
using QV.Protocol;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Sends one of the messages with presents to the player.</summary>
public sealed class GiveInboxGift : Handler<GiveInboxGiftRequest, GiveInboxGiftResponse>
{
    public override GiveInboxGiftResponse Answer(GiveInboxGiftRequest ask, Player player)
    {
        if (!player.Realm.Rules.GiftMessages.TryGetValue(ask.DebugInboxGiftId, out var gift)) throw new Refusal(ErrorReason.RequestSpecific, $"there is no gift {ask.DebugInboxGiftId}");
        player.InboxMessages.Add(new(Guid.NewGuid().ToString("N"), gift.Title, gift.Body, gift.Priority, gift.Openable, gift.Claimable, [.. gift.Rewards.Select(reward => reward.Copy())]) { Timestamp = player.Realm.Time });
        return new();
    }
}
