using QV.Protocol;

namespace QV.Server;

/// <summary>Closes a mission that was lost or left.</summary>
public sealed class DefeatMission : Handler<DefeatMissionRequest, DefeatMissionResponse>
{
    public override DefeatMissionResponse Answer(DefeatMissionRequest ask, Player player)
    {
        if (player.Notes.Mission?.Start.MissionInstanceId == ask.MissionInstanceId) player.Notes.Mission = null;
        return new();
    }
}
