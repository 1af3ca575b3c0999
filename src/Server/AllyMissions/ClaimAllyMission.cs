using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays an ally's mission once after it has ended, and starts its cooldown.</summary>
public sealed class ClaimAllyMission : Handler<ClaimAllyMissionRequest, ClaimAllyMissionResponse>
{
    /// <summary>The client's clock may be ahead by this much.</summary>
    private static readonly TimeSpan ClockTolerance = TimeSpan.FromSeconds(1);

    public override ClaimAllyMissionResponse Answer(ClaimAllyMissionRequest ask, Player player)
    {
        var realm = player.Realm;
        if (!player.AllyMissions.TryGetValue(ask.MissionId, out var sent) || sent.Ally is not { } ally || sent.EndTime.ToDateTime() > realm.Now + ClockTolerance) return new();
        player.Grant(sent.Rewards ?? []);
        player.Count(QuestType.AllyMissionCompleted, ask.MissionId);
        // A release may have removed the mission in the meantime. Its rewards are still paid.
        if (!realm.Config.AllyMissions.TryGetValue(ask.MissionId, out var mission))
        {
            player.AllyMissions.Remove(ask.MissionId);
            return new();
        }
        if (ask.ThankAlly) Thank(ally.GamerId, mission, player);
        player.AllyMissions[ask.MissionId] = new(ask.MissionId, inProgress: false, DateTimeUTC.FromDateTime(realm.Now.AddSeconds(mission.CooldownDurationSeconds)));
        return new();
    }

    /// <summary>Sends the ally honour. Made-up friends send the same back, since they need none.</summary>
    private static void Thank(string ally, AllyMission mission, Player player)
    {
        var realm = player.Realm;
        var isMate = player.Profile.GuildMembers?.Exists(mate => mate.GamerId == ally) == true;
        var thanked = realm.IsBot(ally) ? player : realm.Find(ally);
        thanked?.Grant(new Reward(realm.Config.Settings.HonorPointsCurrencyId, LootItemType.Currency, isMate ? mission.GuildHonorPoints : mission.AllyHonorPoints));
    }
}
