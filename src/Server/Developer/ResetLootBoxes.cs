using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Fills all loot boxes again, also those of the guild.</summary>
public sealed class ResetLootBoxes : Handler<ResetLootBoxesRequest, ResetLootBoxesResponse>
{
    public override ResetLootBoxesResponse Handle(ResetLootBoxesRequest request, Player player)
    {
        player.Notes.LootBoxDraws.Clear();
        player.Notes.GuildBoxDraws.Clear();
        player.FindGuild()?.LootBoxDraws.Clear();
        player.Profile.LootBoxes = [];
        LootBoxes.Update(player);
        return new();
    }
}
