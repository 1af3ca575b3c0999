using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Completes a loot box, whatever is left in it.</summary>
public sealed class DebugSkipLootBox : Handler<SkipLootBoxRequest, SkipLootBoxResponse>
{
    public override SkipLootBoxResponse Handle(SkipLootBoxRequest request, Player player)
    {
        LootBoxes.Require(player, request.LootBoxId).Status = LootBoxStatus.Completed;
        LootBoxes.Update(player);
        return new();
    }
}
