using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Completes all missions that the player hasn't won yet, with one star and without rewards.</summary>
public sealed class UnlockAllMissions : Handler<UnlockAllMissionsRequest, UnlockAllMissionsResponse>
{
    internal const int ManyMoves = 99;

    public override UnlockAllMissionsResponse Handle(UnlockAllMissionsRequest request, Player player)
    {
        var completed = player.Profile.CompletedMissionMoves ??= [];
        foreach (var mission in player.Game.Rules.Missions.Keys) completed.TryAdd(mission, ManyMoves);
        return new();
    }
}
