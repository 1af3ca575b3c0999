using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Completes a loot box of which the player has drawn the best rewards, so that the next one opens.</summary>
public sealed class SkipLootBox : Handler<SkipLootBoxRequest, SkipLootBoxResponse>
{
    public override SkipLootBoxResponse Handle(SkipLootBoxRequest request, Player player)
    {
        if (player.Profile.LootBoxes?.GetValueOrDefault(request.LootBoxId) is not { SkipAvailable: true } box)
            throw new Refusal($"{request.LootBoxId} can't be skipped");
        box.Status = LootBoxStatus.Completed;
        LootBoxes.Update(player);
        return new();
    }
}
