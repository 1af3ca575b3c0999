using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Takes the price of a mission and opens its battle. A battle that the player has left open ends without rewards.</summary>
public sealed class StartMission : Handler<StartMissionRequest, StartMissionResponse>
{
    public override StartMissionResponse Handle(StartMissionRequest request, Player player)
    {
        var mission = player.Missions.Find(request.MissionId);
        var (group, team) = (request.GroupIndex, request.TeamIndex);
        player.Battles.CheckTeam(group, team, hasHelper: request.Helper is { Length: > 0 });
        if (request.Helper == player.Id) throw new Refusal("players can't help themselves");
        if (request.Helper is { Length: > 0 } && mission.SoloMission) throw new Refusal("this mission allows no helper");
        if (request.Helper is { Length: > 0 } && !player.Game.IsBot(request.Helper) && player.Game.Find(request.Helper)?.Card.IsResting(player.Game.Config, player.Profile) == true) throw new Refusal("the helper is resting");
        // The first battle is free, since the tutorial repeats it until it is won.
        var cost = player.IsInFirstBattle(mission.MissionId) ? 0 : mission.CurrencyCost;
        player.Charge([new(mission.CurrencyId, LootItemType.Currency, cost), .. player.Battles.PriceOf(request.ScrollIds, mission)]);
        player.Battles.Remember(group, team, mission);

        var start = Battles.Prepare(mission, player);
        player.Battles.Close();
        player.Notes.Mission = new(start, player.Game.UnixSeconds, continues: 0);
        if (request.Helper is { Length: > 0 } helper)
        {
            player.Notes.Mission.Helper = helper;
            // Strangers never rest.
            if (player.IsFriendOrGuildMate(helper)) (player.Profile.FriendLastTakenTimes ??= [])[helper] = player.Game.Time;
        }
        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        return start;
    }
}
