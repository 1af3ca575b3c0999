using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Closes a mission that was lost or left.</summary>
public sealed class DefeatMission : Handler<DefeatMissionRequest, DefeatMissionResponse>
{
    public override DefeatMissionResponse Handle(DefeatMissionRequest request, Player player)
    {
        if (player.Notes.Mission is not { } mission || mission.Start.MissionInstanceId != request.MissionInstanceId) return new();
        player.Notes.Mission = null;
        // A new companion helps more, and that lesson leads elsewhere.
        if (player.Game.Rules.Defeat is { } step && player.Profile.TutorialStates?.Contains(Config_TutorialConstants.gacha_1_open) != true
            && player.Game.Config.ExperiencePotions.Keys.Any(potion => player.AmountOf(potion) > 0))
            player.AdvanceTutorial(step);
        return new();
    }
}
