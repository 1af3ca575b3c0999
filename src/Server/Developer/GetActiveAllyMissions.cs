using QV.Protocol.Debug;

namespace QV.Server;

public sealed class GetActiveAllyMissions : Handler<GetActiveAllyMissionsRequest, GetActiveAllyMissionsResponse>
{
    public override GetActiveAllyMissionsResponse Handle(GetActiveAllyMissionsRequest request, Player player) =>
        new([.. player.Game.Config.AllyMissions.Values.Where(mission => player.Allows(mission.Gate2))]);
}
