using QV.AnalyticsEvents;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;

namespace QV;

public sealed partial class TallixAnalytics
{
    /// <summary>The type of a continue that is paid with currency.</summary>
    internal const string PaidContinue = "hc";

    public override void MissionStart(StartMissionResponse startMission, Team team, SocialBasicInfo? helper, Battle battle, MissionParentType missionParentType)
    {
        var start = new MissionStart { Tmid = team.TeamIndex, Ehc = team.GetEquippedHeroCount() };
        if (helper is not null) WithFriend(start, helper);
        if (Data.Missions.GetValueOrDefault(startMission.MissionId) is { } mission) (start.Itmid, start.Itmqty) = (mission.CurrencyId, mission.CurrencyCost);
        foreach (var position in Team.Positions)
        {
            if (team.GetHeroAt(position, Me?.Heroes ?? []) is not { } hero) continue;
            start[$"Heroid{position + 1}"] = hero.ConfigHeroId;
            start[$"Herolevel{position + 1}"] = (long)hero.Level;
        }
        LogEvent(WithMission(start, startMission));
    }

    public override void MissionWaveStart(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType) =>
        LogEvent(WithPlay(new MissionWaveStart { Itmqty = battle.CurrentWaveIdx }, startMission, team, battle));

    public override void MissionContinue(StartMissionResponse startMission, Team team, Battle battle, string continueType, MissionParentType missionParentType)
    {
        var resumed = new MissionContinue { Ctp = continueType };
        if (continueType == PaidContinue)
        {
            (resumed.Itmid, resumed.Itmqty) = (Data.Settings.InvestedContinueCurrencyId, Data.Settings.InvestedContinueCurrencyAmount);
            LogEvent(new SpendPurchase
            {
                Id = startMission.MissionId,
                Iid = startMission.MissionInstanceId,
                Details = Analytics.SerializedScreenDetails(Scene.BattleTraversal, startMission.MissionId),
                Reason = "InvestedContinue",
                Itmtyp = $"{LootItemType.Currency}",
                Itmid = resumed.Itmid,
                Itmqty = resumed.Itmqty,
            });
        }
        LogEvent(WithPlay(resumed, startMission, team, battle));
    }

    public override void MissionQuit(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType) =>
        LogEvent(WithPlay(new MissionQuit(), startMission, team, battle));

    public override void MissionFailure(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType) =>
        LogEvent(WithPlay(new MissionFailure(), startMission, team, battle));

    public override void MissionSuccess(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType) =>
        LogEvent(WithPlay(new MissionSuccess(), startMission, team, battle));

    public override void MissionRewards(StartMissionResponse startMission, Team team, List<Analytics.RewardEntry> rewards)
    {
        _tallix.ResetSequenceNumber();
        foreach (var reward in rewards)
            LogEvent(WithMission(new MissionReward
            {
                Ehc = team.GetEquippedHeroCount(), Itmtyp = reward.ItemType, Itmid = reward.ItemId,
                Itmqty = reward.ItemAmount
            }, startMission));
    }

    // --- Missions that are won with a ticket

    public override void MissionTicketStart(RaidTicketMissionResponse ticketMission)
    {
        var start = new MissionTicketStart();
        if (Data.Missions.GetValueOrDefault(ticketMission.StartMissionResponse.MissionId) is { } mission)
        {
            (start.Itmid, start.Itmqty) = (mission.CurrencyId, mission.CurrencyCost);
            (start.Itmid2, start.Itmqty2) = (mission.RaidTicketId, mission.RaidTicketAmount);
        }
        LogEvent(WithMission(start, ticketMission.StartMissionResponse));
    }

    public override void MissionTicketSuccess(RaidTicketMissionResponse ticketMission) =>
        LogEvent(WithMission(new MissionTicketSuccess(), ticketMission.StartMissionResponse));

    public override void MissionTicketReward(RaidTicketMissionResponse ticketMission, string itemType, string itemId, long itemQuantity)
    {
        _tallix.ResetSequenceNumber();
        LogEvent(WithMission(new MissionTicketReward { Itmtyp = itemType, Itmid = itemId, Itmqty = itemQuantity }, ticketMission.StartMissionResponse));
    }

    // --- Missions of allies

    public override void AllyMissionStart(ProfileAllyMission allyMission)
    {
        var start = new AllyMissionStart { Id = allyMission.ConfigAllyMissionId, Fid = allyMission.Ally?.GamerId };
        if (Data.AllyMissions.GetValueOrDefault(start.Id) is { } mission) (start.Itmid, start.Itmqty) = (mission.CostCurrencyId, mission.CostCurrencyAmount);
        LogEvent(start);
    }

    public override void AllyMissionClaim(ProfileAllyMission allyMission)
    {
        if (allyMission.Ally is not { GamerId: var ally })
        {
            Vantorial.Engine.World.Current.Log.Error("Error Occurred in TallixAnalyticsMission - AllyMission.Ally is Null");
            return;
        }
        _tallix.ResetSequenceNumber();
        LogEvent(new AllyMissionClaim { Id = allyMission.ConfigAllyMissionId, Fid = ally });
        foreach (var reward in allyMission.Rewards ?? [])
            LogEvent(new AllyMissionReward
            {
                Id = allyMission.ConfigAllyMissionId,
                Fid = ally,
                Itmtyp = $"{reward.Type}",
                Itmid = reward.Id,
                Itmqty = reward.Amount
            });
    }

    private static Record WithMission(Record record, StartMissionResponse start)
    {
        var parent = AddMissionDimensions(Data.Missions.GetValueOrDefault(start.MissionId));
        (record["Parid"], record["Partp"], record["Id"]) = (parent.ParentId, parent.ParentType, start.MissionId);
        if (record.Shape.IndexOf("Iid") >= 0) record["Iid"] = start.MissionInstanceId;
        return record;
    }

    /// <summary>Adds how the player has played so far.</summary>
    private static Record WithPlay(Record record, StartMissionResponse start, Team team, Battle battle)
    {
        record["Pd"] = (double)(float)SecondsSinceStart(battle);
        record["Tt"] = (long)battle.MoveCount;
        record["Mmc"] = (long)battle.TurnsWithMultiMatchCount;
        record["Ehc"] = (long)team.GetEquippedHeroCount();
        record["Tac"] = (long)battle.TeamAttackCount;
        record["Mtc"] = (long)battle.ManualTargetCount;
        return WithMission(record, start);
    }

    private static double SecondsSinceStart(Battle battle) => (Vantorial.Engine.World.Current.Clock.UtcNow - battle.StartTime).TotalSeconds;
}
