using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Takes the price of a mission and opens its battle. A battle that the player has left open ends without rewards.</summary>
public sealed class StartMission : Handler<StartMissionRequest, StartMissionResponse>
{
    public override StartMissionResponse Handle(StartMissionRequest request, Player player)
    {
        var mission = player.Missions.Find(request.MissionId);
        var (group, team, helper) = (request.GroupIndex, request.TeamIndex, request.Helper is { Length: > 0 } ? request.Helper : null);
        player.Battles.CheckTeam(group, team, hasHelper: helper is not null);
        if (helper is not null) CheckHelper(helper, mission, player);
        // The first battle is free, since the tutorial repeats it until it is won.
        var cost = player.IsInFirstBattle(mission.MissionId) ? 0 : mission.CurrencyCost;
        player.Charge([new(mission.CurrencyId, LootItemType.Currency, cost), .. player.Battles.PriceOf(request.ScrollIds, mission)]);
        player.Battles.Remember(group, team, mission);

        var start = MissionBattles.Prepare(mission, player);
        player.Battles.Close();
        player.Notes.Mission = new(start, player.Game.UnixSeconds, continues: 0) { HadVideos = player.Game.Config.Settings.InvestedContinueVideoAdEnabled };
        if (helper is not null)
        {
            player.Notes.Mission.Helper = helper;
            // Strangers never rest.
            if (player.IsFriendOrGuildMate(helper)) (player.Profile.FriendLastTakenTimes ??= [])[helper] = player.Game.Time;
        }
        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        return start;
    }

    /// <exception cref="Refusal">The helper can't fight in this mission now.</exception>
    private static void CheckHelper(string helper, Mission mission, Player player)
    {
        var game = player.Game;
        if (helper == player.Id) throw new Refusal("players can't help themselves");
        if (mission.SoloMission) throw new Refusal("this mission allows no helper");
        if (!game.IsBot(helper) && game.Find(helper)?.Card.IsResting(game.Config, player.Profile) == true)
            throw Refusal.ForPlayer(player, ServerTexts.AllyResting);
    }
}
