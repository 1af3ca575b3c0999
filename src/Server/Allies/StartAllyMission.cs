using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Sends a friend or guild member on a mission for a price. The rewards are drawn at the start, since the client shows them
/// when the time is up.
/// </summary>
public sealed class StartAllyMission : Handler<StartAllyMissionRequest, StartAllyMissionResponse>
{
    public override StartAllyMissionResponse Handle(StartAllyMissionRequest request, Player player)
    {
        var (game, config) = (player.Game, player.Game.Config);
        var ally = player.Friends.GetValueOrDefault(request.AllyGamerId)
            ?? player.Profile.GuildMembers?.Find(mate => mate.GamerId == request.AllyGamerId && mate.GamerId != player.Id);
        if (ally is null) throw new Refusal(ErrorReason.AllyMission_AllyNotFriend, "the ally isn't a friend any more");
        if (!config.AllyMissions.TryGetValue(request.MissionId, out var mission)) throw new Refusal("there is no such mission");
        if (!game.Clock.IsOpenOrJustWas(() => config.IsOpen(mission.Gate2, player.Profile)))
            throw Refusal.ForPlayer(player, ServerTexts.MissionClosed, values: mission.Display);
        if (player.AllyMissions.TryGetValue(request.MissionId, out var previous) && (previous.Ally is not null || previous.EndTime.ToDateTime() > game.Now))
            throw new Refusal("the mission is under way");
        if (ally.IsResting(config, player.Profile) || player.AllyMissions.Values.Any(other => other.Ally?.GamerId == ally.GamerId))
            throw Refusal.ForPlayer(player, ServerTexts.AllyResting);
        player.Charge(mission.CostCurrencyId, mission.CostCurrencyAmount);

        (player.Profile.FriendLastTakenTimes ??= [])[ally.GamerId] = game.Time;
        player.AllyMissions[request.MissionId] =
            new(request.MissionId, inProgress: true, DateTimeUTC.FromDateTime(game.Now.AddSeconds(mission.MissionDurationSeconds)))
            {
                Ally = ally, Rewards = [.. mission.LootTableIds.SelectMany((table, index) => player.Spin(table, mission.LootTableSpins[index]))],
            };
        return new();
    }
}
