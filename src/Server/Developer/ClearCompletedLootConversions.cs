using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Forgets surplus skins and shards that wait to be turned into dust.</summary>
public sealed class ClearCompletedLootConversions : Handler<ClearCompletedLootConversionsRequest, ClearCompletedLootConversionsResponse>
{
    public override ClearCompletedLootConversionsResponse Handle(ClearCompletedLootConversionsRequest request, Player player)
    {
        player.Notes.DuplicateSkins.Clear();
        player.Notes.SurplusShards.Clear();
        player.Profile.HasAutoDustToShow = false;
        return new();
    }
}
