using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Draws from a loot box without paying.</summary>
public sealed class DrawLootBox : Handler<DrawLootBoxRequest, DrawLootBoxResponse>
{
    public override DrawLootBoxResponse Handle(DrawLootBoxRequest request, Player player)
    {
        LootBoxes.Require(player, request.LootBoxId);
        player.Grant(LootBoxes.Draw(player, request.LootBoxId, Math.Max(0, request.AmountToDraw)).Select(static stock => stock.Reward));
        return new();
    }
}
