using QV.Protocol;

namespace QV.Server;

/// <summary>Closes a mission that was lost or left.</summary>
public sealed class DefeatMission : Handler<DefeatMissionRequest, DefeatMissionResponse>
{
    public override DefeatMissionResponse Handle(DefeatMissionRequest request, Player player)
    {
        if (player.Notes.Mission?.Start.MissionInstanceId == request.MissionInstanceId) player.Notes.Mission = null;
        return new();
    }
}
