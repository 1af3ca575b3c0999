using QV.Config;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Forgets the victories in dungeons. Those in the campaign stay.</summary>
public sealed class ClearDungeonProgress : Handler<ClearDungeonProgressRequest, ClearDungeonProgressResponse>
{
    public override ClearDungeonProgressResponse Handle(ClearDungeonProgressRequest request, Player player)
    {
        var missions = player.Game.Config.Missions;
        foreach (var id in player.Profile.CompletedMissionMoves?.Keys.ToArray() ?? [])
            if (missions.GetValueOrDefault(id)?.ParentType == MissionParentType.DungeonQuest) player.Profile.CompletedMissionMoves!.Remove(id);
        return new();
    }
}
