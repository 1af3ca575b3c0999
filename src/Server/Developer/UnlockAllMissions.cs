using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Completes all missions that the player hasn't won yet, with one star and without rewards.</summary>
public sealed class UnlockAllMissions : Handler<UnlockAllMissionsRequest, UnlockAllMissionsResponse>
{
    private const int ManyMoves = 99;

    public override UnlockAllMissionsResponse Handle(UnlockAllMissionsRequest request, Player player)
    {
        foreach (var mission in player.Game.Rules.Missions.Keys) Complete(player, mission);
        return new();
    }

    internal static void Complete(Player player, string missionId)
    {
        (player.Profile.CompletedMissionMoves ??= []).TryAdd(missionId, ManyMoves);
        if (player.Game.Config.Missions.GetValueOrDefault(missionId) is { Region: { } region } mission) new MissionProgress(player).Advance(mission, region);
    }
}
