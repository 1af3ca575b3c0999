using QV.Protocol;

namespace QV.Server;

/// <summary>Closes a mission that was lost or left.</summary>
public sealed class DefeatMission : Handler<DefeatMissionRequest, DefeatMissionResponse>
{
    public override DefeatMissionResponse Handle(DefeatMissionRequest request, Player player)
    {
        if (player.Notes.Mission?.Start.MissionInstanceId != request.MissionInstanceId) return new();
        player.Notes.Mission = null;
        if (player.Game.Rules.Defeat is { } step) player.AdvanceTutorial(step);
        return new();
    }
}
