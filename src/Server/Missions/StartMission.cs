using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Takes the price of a mission and opens its battle. A battle that the player has left open ends without rewards.</summary>
public sealed class StartMission : Handler<StartMissionRequest, StartMissionResponse>
{
    public override StartMissionResponse Answer(StartMissionRequest ask, Player player)
    {
        var mission = player.Missions.Find(ask.MissionId);
        var (group, team) = (ask.GroupIndex, ask.TeamIndex);
        player.Battles.CheckTeam(group, team, hasHelper: ask.Helper is { Length: > 0 });
        if (ask.Helper == player.Id) throw new Refusal(ErrorReason.RequestSpecific, "players can't help themselves");
        if (ask.Helper is { Length: > 0 } && mission.SoloMission) throw new Refusal(ErrorReason.RequestSpecific, "nobody may help in this mission");
        if (ask.Helper is { Length: > 0 } && !player.Realm.IsBot(ask.Helper) && player.Realm.Find(ask.Helper)?.Card.IsResting(player.Realm.Config, player.Profile) == true) throw new Refusal(ErrorReason.RequestSpecific, "the helper is resting");
        // The first battle is free, since the tutorial repeats it until it is won.
        var cost = player.IsInFirstBattle(mission.MissionId) ? 0 : mission.CurrencyCost;
        player.Charge([new(mission.CurrencyId, LootItemType.Currency, cost), .. OpenBattles.PriceOf(ask.ScrollIds, player)]);

        player.Profile.Preferences = new(team) { LastUsedGroupIndex = group };
        if (Situation.ForTeams(player.Realm.Config, mission) is { } situation) Profile.TeamGroup.MarkLastUsed(player.Profile.TeamGroups!, group, team, situation);
        var start = Battles.Prepare(mission, player);
        player.Battles.Close();
        player.Notes.Mission = new(start, player.Realm.Seconds, continues: 0);
        if (ask.Helper is { Length: > 0 } helper)
        {
            player.Notes.Mission.Helper = helper;
            // Strangers never rest.
            if (player.Knows(helper)) (player.Profile.FriendLastTakenTimes ??= [])[helper] = player.Realm.Time;
        }
        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        return start;
    }
}
