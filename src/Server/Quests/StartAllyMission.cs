using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Starts a friend's mission for a price. Its rewards are drawn at the start.</summary>
public sealed class StartAllyMission : Handler<StartAllyMissionRequest, StartAllyMissionResponse>
{
    public override StartAllyMissionResponse Answer(StartAllyMissionRequest ask, Player player)
    {
        if (!player.Friends.TryGetValue(ask.AllyGamerId, out var ally)) throw new Refusal(ErrorReason.AllyMission_AllyNotFriend, "the ally is no friend any more");
        var realm = player.Realm;
        if (!realm.Config.AllyMissions.TryGetValue(ask.MissionId, out var mission) || !player.Allows(mission.Gate2)) throw new Refusal(ErrorReason.Unknown, "there is no such mission");
        if (player.AllyMissions.TryGetValue(ask.MissionId, out var there) && (there.Ally is not null || there.EndTime.ToDateTime() > realm.Now))
            throw new Refusal(ErrorReason.Unknown, "the mission is under way");
        if (!player.Pay(mission.CostCurrencyId, mission.CostCurrencyAmount)) throw new Refusal(ErrorReason.Unknown, "the mission costs more");

        var end = DateTimeUTC.FromDateTime(realm.Now.AddSeconds(mission.MissionDurationSeconds));
        player.AllyMissions[ask.MissionId] = new(ask.MissionId, inProgress: true, end)
        {
            Ally = ally, Rewards = [.. mission.LootTableIds.SelectMany((table, index) => player.Spin(table, mission.LootTableSpins[index]))],
        };
        return new();
    }
}
