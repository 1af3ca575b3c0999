using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sends a friend out, for a price; what it brings back is drawn now.</summary>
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

/// <summary>Pays a mission that has ended. Then it rests for a while.</summary>
public sealed class ClaimAllyMission : Handler<ClaimAllyMissionRequest, ClaimAllyMissionResponse>
{
    public override ClaimAllyMissionResponse Answer(ClaimAllyMissionRequest ask, Player player)
    {
        var realm = player.Realm;
        if (!player.AllyMissions.TryGetValue(ask.MissionId, out var sent) || sent.Ally is not { } ally || sent.EndTime.ToDateTime() > realm.Now) return new();
        player.Grant(sent.Rewards ?? []);
        // A release may have removed the mission in the meantime. What it brought is still paid.
        if (!realm.Config.AllyMissions.TryGetValue(ask.MissionId, out var mission))
        {
            player.AllyMissions.Remove(ask.MissionId);
            return new();
        }
        if (ask.ThankAlly) Thank(ally.GamerId, mission, player);
        player.AllyMissions[ask.MissionId] = new(ask.MissionId, inProgress: false, DateTimeUTC.FromDateTime(realm.Now.AddSeconds(mission.CooldownDurationSeconds)));
        return new();
    }

    private static void Thank(string ally, AllyMission mission, Player player)
    {
        var isMate = player.Profile.GuildMembers?.Exists(mate => mate.GamerId == ally) == true;
        var honor = new Reward(player.Realm.Config.Settings.HonorPointsCurrencyId, LootItemType.Currency, isMate ? mission.GuildHonorPoints : mission.AllyHonorPoints);
        player.Grant(honor);
        player.Realm.Find(ally)?.Grant(honor);
    }
}
