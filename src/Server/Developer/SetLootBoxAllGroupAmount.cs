using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Draws all but a few rewards of a loot box. The player doesn't get them.</summary>
public sealed class SetLootBoxAllGroupAmount : Handler<SetLootBoxAllGroupAmountRequest, SetLootBoxAllGroupAmountResponse>
{
    public override SetLootBoxAllGroupAmountResponse Handle(SetLootBoxAllGroupAmountRequest request, Player player)
    {
        LootBoxes.Require(player, request.LootBoxId);
        LootBoxes.Leave(player, request.LootBoxId, request.AmountToLeave, static _ => true);
        return new();
    }
}
