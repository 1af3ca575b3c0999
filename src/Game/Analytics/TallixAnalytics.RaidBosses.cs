using QV.AnalyticsEvents;
using QV.Config;
using QV.Profile;
using QV.Wire;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

public sealed partial class TallixAnalytics
{
    private const int MaxListedRaidBosses = 12;

    /// <summary>Bosses that can still be fought come first.</summary>
    public override void RaidBossListView(RaidBossActivity activity, List<RaidBoss> raidBossList)
    {
        var view = new RaidBossListView { Rbactid = activity.RaidBossActivityId };
        var listed = raidBossList.OrderBy(static boss => boss.GetState() is RaidBoss.State.Killed or RaidBoss.State.Escaped or RaidBoss.State.Full)
            .Take(MaxListedRaidBosses);
        foreach (var (index, boss) in listed.Index()) view[$"Rbl{index + 1}"] = boss.AnalyticsSerializeRaidBossListEntry();
        LogEvent(view);
    }

    public override void RaidBossBattleTimeout(RaidBoss raidBoss) => LogEvent(WithBoss(new RaidBossBattleTimeout(), raidBoss));

    public override void RaidBossBegin(RaidBoss raidBoss) => LogEvent(WithBoss(new RaidBossBegin(), raidBoss));

    public override void RaidBossRally(RaidBoss raidBoss, List<string> gamerIds, bool isAutoRally, List<SocialBasicInfo> guildMembers)
    {
        var rally = new AnalyticsEvents.RaidBossRally
        {
            Autorally = isAutoRally ? "true" : "false",
            Rallygamers = gamerIds?.Count ?? 0,
            Guildmembers = guildMembers?.Count(member => gamerIds?.Contains(member.GamerId) == true) ?? 0,
        };
        LogEvent(WithBoss(rally, raidBoss));
    }

    public override void RaidBossDismiss(RaidBoss raidBoss) =>
        LogEvent(WithBoss(new RaidBossDismiss { Raidbossstate = RaidBossAnalyticsState(raidBoss) }, raidBoss));

    public override void RaidBossClaim(RaidBossObservable observableRaidBoss)
    {
        var boss = observableRaidBoss.RaidBoss;
        _tallix.ResetSequenceNumber();
        var claim = new RaidBossClaim
        {
            Rbfirststrike = RaidBossObjectiveGamerIfAchieved(boss.FirstStrikeGamer),
            Rblaststrike = RaidBossObjectiveGamerIfAchieved(boss.LastStrikeGamer),
            Rbmvp = RaidBossObjectiveGamerIfAchieved(boss.MostDamageGamer),
            Rbrally = boss.RallyAchieved ? MyId : "",
            Rbparticipant = MyId,
        };
        LogEvent(WithBoss(claim, boss));
        if (boss.ConfigRaidBoss is not { } configured) return;
        foreach (var (objectiveId, rewardId) in configured.ObjectiveIds.Zip(configured.RewardIds))
        {
            if (Data.RaidBossObjectives.GetValueOrDefault(objectiveId) is not { } objective || !RaidBossObjectives.WinnerIsMe(observableRaidBoss, objective))
                continue;
            foreach (var reward in Data.RaidBossRewards.GetValueOrDefault(rewardId) ?? [])
                LogEvent(new AnalyticsEvents.RaidBossReward
                {
                    Iid = boss.Id,
                    Rbrewardid = rewardId,
                    Itmtyp = $"{reward.RewardType}",
                    Itmid = reward.RewardItemId,
                    Itmqty = (long)reward.RewardAmountAtLevel(Data, boss.Level),
                });
        }
    }

    private static string RaidBossAnalyticsState(RaidBoss boss) =>
        boss.GetState() is var state && state == RaidBoss.State.Escaped && boss.AttackedByMe ? $"{state}Participant" : $"{state}";

    private static string RaidBossObjectiveGamerIfAchieved(SocialBasicInfo? gamer) => gamer is not null && gamer.GamerId == MyId ? MyId : "";

    private static Record WithBoss(Record record, RaidBoss boss)
    {
        record["Id"] = boss.ConfigRaidBoss?.RaidBossActivity?.RaidBossActivityId;
        record["Iid"] = boss.Id;
        record["Bossid"] = boss.ConfigId;
        record["Bosslevel"] = boss.Level + 1L;
        record["Details"] = boss.AnalyticsSerializeRaidBossRemainingHealthPercent();
        record["Reason"] = boss.AnalyticsSerializeRaidBossRemainingSeconds();
        return record;
    }
}
