using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Draws all but a few rewards of the group that has to be drawn before the box can be skipped. The player doesn't get them.</summary>
public sealed class SetLootBoxSkipGroupAmount : Handler<SetLootBoxSkipGroupAmountRequest, SetLootBoxSkipGroupAmountResponse>
{
    public override SetLootBoxSkipGroupAmountResponse Handle(SetLootBoxSkipGroupAmountRequest request, Player player)
    {
        LootBoxes.Require(player, request.LootBoxId);
        if (player.Game.Rules.LootBoxes[request.LootBoxId].SkipGroup is not { } group) throw new Refusal($"{request.LootBoxId} can't be skipped");
        LootBoxes.Leave(player, request.LootBoxId, request.AmountToLeave, stock => stock.GroupId == group);
        return new();
    }
}
