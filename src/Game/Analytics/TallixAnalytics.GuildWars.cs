using System.Globalization;
using QV.AnalyticsEvents.GuildWar;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;
using Side = QV.Profile.GuildWarMatch.Side;

namespace QV;

/// <summary>All events of a match have its id as key, so that they can be compared with those of the other guild.</summary>
public sealed partial class TallixAnalytics
{
    /// <summary>How many heroes, enemies and relics of a team are reported.</summary>
    private const int ReportedSlots = 5;

    public override void ScreenViewGuildWarMatch(GuildWarMatchDetails matchDetails, string screenName, string? details, string? reason,
        AnalyticsHistory history)
    {
        ScreenView(screenName, details, "", history);
        LogEvent(WithHistory(new AppScreenView { Name = screenName, Details = details, Gamerid = MyId }, history), matchDetails);
    }

    public override void GuildWarMessage(GuildWarMatchDetails matchDetails, string messageGuid) =>
        LogEvent(new GuildWarMessage { Gamerid = MyId, Iid = messageGuid }, matchDetails);

    public override void GuildWarBattleStart(int battleStartWaveIndex, int groupIndex, int teamIndex, string enemyGamerId,
        IBattleStartMissionProvider missionProvider, GuildWarMatchDetails matchDetails, List<Scroll> scrollsList)
    {
        var start = new GuildWarBattleStart { Teamid = teamIndex.ToString(CultureInfo.InvariantCulture), Scrollid1 = scrollsList.FirstOrDefault()?.ScrollId };
        if (Me is { } me && me.TeamGroups?.ElementAtOrDefault(groupIndex)?.Teams.ElementAtOrDefault(teamIndex) is { } team)
        {
            (start.Herocount, start.Attackerteampowerasdouble) = (team.GetEquippedHeroCount(), team.ComputeTeamPower(me, scrollsList));
            foreach (var (index, hero) in team.GetEquippedHeroes(me.Heroes ?? []).Take(ReportedSlots).Index())
                (start[$"Heroid{index + 1}"], start[$"Herolevel{index + 1}"]) = (hero.ConfigHeroId, (long)hero.Level);
            foreach (var (index, relic) in team.GetEquippedRelics(me.Relics ?? []).Take(ReportedSlots).Index())
                (start[$"Relicid{index + 1}"], start[$"Reliclevel{index + 1}"]) = (relic.RelicId, (long)relic.Level);
        }
        start.Defenderteampowerasdouble = matchDetails.GetPlayer(enemyGamerId, Side.Theirs)?.DefenseTeamPower ?? 0;
        start.Waveid = WaveId(battleStartWaveIndex, enemyGamerId, matchDetails);
        LogEvent(WithBattle(start, enemyGamerId, missionProvider), matchDetails);
    }

    public override void GuildWarBattleWaveClear(int battleStartWaveIndex, int clearIndex, string enemyGamerId, IBattleStartMissionProvider missionProvider,
        GuildWarMatchDetails matchDetails, Battle battle)
    {
        var clear = new GuildWarBattleWaveClear { Waveid = WaveId(battleStartWaveIndex, enemyGamerId, matchDetails) };
        LogEvent(WithEnemies(WithStatistics(WithBattle(clear, enemyGamerId, missionProvider), battle), missionProvider, clearIndex), matchDetails);
    }

    public override void GuildWarBattleFailure(bool isQuit, int battleStartWaveIndex, int failIndex, string enemyGamerId,
        IBattleStartMissionProvider missionProvider, GuildWarMatchDetails matchDetails, Battle battle)
    {
        var failure = new GuildWarBattleFailure { Waveid = WaveId(battleStartWaveIndex, enemyGamerId, matchDetails), Details = isQuit ? "Quit" : "" };
        LogEvent(WithEnemies(WithStatistics(WithBattle(failure, enemyGamerId, missionProvider), battle), missionProvider, failIndex), matchDetails);
    }

    public override void GuildWarBattleSuccess(string enemyGamerId, IBattleStartMissionProvider missionProvider,
        GuildWarMatchDetails matchDetails, Battle battle) =>
        LogEvent(WithStatistics(WithBattle(new GuildWarBattleSuccess(), enemyGamerId, missionProvider), battle), matchDetails);

    public override void GuildWarBattleReward(string enemyGamerId, List<Reward> rewards, IBattleStartMissionProvider missionProvider,
        GuildWarMatchDetails matchDetails)
    {
        _tallix.ResetSequenceNumber();
        foreach (var reward in rewards)
        {
            var won = new GuildWarBattleReward
            {
                Iid = missionProvider.MissionInstanceId,
                Itmtyp = $"{reward.Type}",
                Itmid = reward.Id,
                Itmqty = reward.Amount
            };
            _tallix.LogEvent(won, GuildWarSchemaId, matchDetails.GuildWarMatchId);
        }
    }

    public override void GuildWarSetTeam(List<string> profileHeroIds, List<string> relicIds)
    {
        var set = new AnalyticsEvents.GuildWarSetTeam();
        foreach (var (index, id) in profileHeroIds.Take(ReportedSlots).Index())
        {
            var hero = Me?.Heroes?.GetValueOrDefault(id);
            (set[$"Heroid{index + 1}"], set[$"Herolevel{index + 1}"]) = (hero?.ConfigHeroId ?? "nohero", (long)(hero?.Level ?? 0));
        }
        foreach (var (index, id) in relicIds.Take(ReportedSlots).Index())
        {
            var relic = Me?.Relics?.GetValueOrDefault(id);
            (set[$"Relicid{index + 1}"], set[$"Reliclevel{index + 1}"]) = (relic?.ConfigRelicId ?? "norelic", (long)(relic?.Level ?? 0));
        }
        set.Gvgdefenderteampowerasdouble = Me?.GuildWarDefenderTeamInfo?.PowerLevel ?? 0;
        LogEvent(set);
    }

    private static string WaveId(int battleStartWaveIndex, string enemyGamerId, GuildWarMatchDetails match) =>
        string.Create(CultureInfo.InvariantCulture,
            $"{battleStartWaveIndex + 1}|{match.GetPlayer(enemyGamerId, Side.Theirs)?.Heroes.Count ?? 0}");

    private static Record WithBattle(Record record, string enemyGamerId, IBattleStartMissionProvider mission)
    {
        (record["Gamerid"], record["Enemygamerid"], record["Iid"]) = (MyId, enemyGamerId, mission.MissionInstanceId);
        return record;
    }

    private static Record WithStatistics(Record record, Battle battle)
    {
        record["Playduration"] = SecondsSinceStart(battle);
        record["Movecount"] = (long)battle.MoveCount;
        record["Turnsmm"] = (long)battle.TurnsWithMultiMatchCount;
        record["Teamattacks"] = (long)battle.TeamAttackCount;
        record["Manualtargets"] = (long)battle.ManualTargetCount;
        return record;
    }

    private static Record WithEnemies(Record record, IBattleStartMissionProvider mission, int wave)
    {
        foreach (var (index, enemy) in (mission.GetMissionWaves().ElementAtOrDefault(wave)?.Enemies ?? []).Take(ReportedSlots).Index())
            (record[$"Heroid{index + 1}"], record[$"Herodetails{index + 1}"]) = (enemy.Enemy?.HeroAssetId, enemy.AnalyticsStats);
        return record;
    }

    /// <summary>Adds the state of the match, and reports the event under its id.</summary>
    private void LogEvent(Record record, GuildWarMatchDetails details)
    {
        var (ours, theirs) = (details.OurGuildInfo, details.TheirGuildInfo);
        (record["Gid"], record["Gtag"], record["Gwot"]) = (ours?.GuildId, ours?.DisplayTag, details.GetGuildSeasonScore(Side.Ours));
        (record["Gwtgid"], record["Gwtgtag"], record["Gwtt"]) = (theirs?.GuildId, theirs?.DisplayTag, details.GetGuildSeasonScore(Side.Theirs));
        (record["Gwoa"], record["Gwta"]) = ((long)details.GetRemainingAttacks(Side.Ours), (long)details.GetRemainingAttacks(Side.Theirs));
        (record["Gwok"], record["Gwtk"]) = ((long)details.GetGuildKillCount(Side.Ours), (long)details.GetGuildKillCount(Side.Theirs));
        (record["Actid"], record["Gwd"]) = (details.GuildWarActivity.GuildWarActivityId, $"{details.GuildWarActivity.Display}");
        (record["Mtchstrt"], record["Mtchend"]) = (details.StartTime?.UnixSeconds ?? 0, details.EndTime?.UnixSeconds ?? 0);
        var now = ServerTimeManager.Instance.GetUTC();
        record["Gwstate"] = details.StartTime <= now && now < details.EndTime ? "MatchReady" : "";
        _tallix.LogEvent(record, GuildWarSchemaId, details.GuildWarMatchId);
    }
}
