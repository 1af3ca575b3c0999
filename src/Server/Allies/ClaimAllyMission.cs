using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays an ally's mission once after it has ended, and starts its cooldown.</summary>
public sealed class ClaimAllyMission : Handler<ClaimAllyMissionRequest, ClaimAllyMissionResponse>
{
    /// <summary>The client's clock may be ahead by this much.</summary>
    private static readonly TimeSpan ClockTolerance = TimeSpan.FromSeconds(1);

    public override ClaimAllyMissionResponse Handle(ClaimAllyMissionRequest request, Player player)
    {
        var game = player.Game;
        if (!player.AllyMissions.TryGetValue(request.MissionId, out var started) || started.Ally is not { } ally
            || started.EndTime.ToDateTime() > game.Now + ClockTolerance || !game.Config.AllyMissions.TryGetValue(request.MissionId, out var mission))
            return new();
        player.Grant(started.Rewards ?? []);
        player.Count(QuestType.AllyMissionCompleted, request.MissionId);
        if (request.ThankAlly) Thank(ally.GamerId, mission, player);
        player.AllyMissions[request.MissionId] =
            new(request.MissionId, inProgress: false, DateTimeUTC.FromDateTime(game.Now.AddSeconds(mission.CooldownDurationSeconds)));
        return new();
    }

    /// <summary>Sends the ally honour. Made-up friends send the same back, since they need none.</summary>
    private static void Thank(string ally, AllyMission mission, Player player)
    {
        var game = player.Game;
        var thanked = game.IsBot(ally) ? player : game.Find(ally);
        thanked?.Grant(new Reward(game.Config.Settings.HonorPointsCurrencyId, LootItemType.Currency,
            player.IsGuildMate(ally) ? mission.GuildHonorPoints : mission.AllyHonorPoints));
    }
}
