using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Finishes a mastered mission without a battle.</summary>
public sealed class RaidTicketMission : Handler<RaidTicketMissionRequest, RaidTicketMissionResponse>
{
    public override RaidTicketMissionResponse Handle(RaidTicketMissionRequest request, Player player)
    {
        var mission = player.Missions.Find(request.MissionId);
        if (!mission.RaidTicketEligible || mission.StarCount(player.Profile) < 3) throw new Refusal("the mission can't be skipped with tickets yet");
        player.Charge([new(mission.RaidTicketId, LootItemType.Currency, mission.RaidTicketAmount),
            new(mission.CurrencyId, LootItemType.Currency, mission.CurrencyCost)]);
        var start = MissionBattles.Prepare(mission, player);
        player.Missions.Reward(start);
        return new(start, new());
    }
}
