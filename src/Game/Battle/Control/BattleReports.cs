using System.Collections;
using QV.Config;
using QV.Protocol;
using QV.Protocol.GuildWar;
using QV.Protocol.POW;
using QV.Protocol.RB;

namespace QV;

/// <summary>
/// Reports the battle to the server: damage to raid bosses, cleared waves of guild wars, victories and defeats. Raid battles and practice
/// end without a report.
/// </summary>
internal sealed class BattleReports(BattleController controller) : BattlePart(controller)
{
    /// <summary>The last wave that was reported as cleared. The server pays each once.</summary>
    private int _reportedWave = -1;

    /// <summary>Reports that the battle was lost, or left by the player.</summary>
    /// <returns>Null without a server, and in modes without such a report.</returns>
    public ThriftServer.BaseResponse? ReportDefeat() => GameMode switch
    {
        _ when !Controller.HasServer => null,
        MissionParentType.Region or MissionParentType.DungeonQuest => ThriftServer.Instance.Send(new DefeatMissionRequest(Battle.MissionInstanceId)),
        MissionParentType.GuildWar when Model.GuildWarError is null =>
            Model.GuildWarDefeatResponse = ThriftServer.Instance.SendWithErrors(new GuildWarBattleDefeatRequest(Battle.MissionInstanceId)),
        _ => null,
    };

    /// <summary>Reports the victory of a mission.</summary>
    /// <returns>The results to show. Null without a server, and in modes without such a report.</returns>
    public MissionSuccessSceneModel? ReportVictory()
    {
        if (!Controller.HasServer || GameMode is MissionParentType.GuildWar or MissionParentType.Practice) return null;
        var start = Model.MissionProvider!;
        var results = new MissionSuccessSceneModel(start.MissionInstanceId, Battle.Mission, Model.Helper, Battle.MoveCount, Battle.Pow);
        results.AddFirstVictoryRewards(start.FirstVictoryRewards);
        results.AddDroppedRewards(start.GetMissionWaves());
        return results;
    }

    /// <summary>Reports a cleared wave, in guild wars only.</summary>
    public IEnumerator ReportWaveClear()
    {
        if (!Controller.HasServer || GameMode != MissionParentType.GuildWar || _reportedWave == Battle.CurrentWaveIdx) yield break;
        _reportedWave = Battle.CurrentWaveIdx;
        var request = new GuildWarBattleWaveClearRequest(Battle.MissionInstanceId) { ProofOfWork = ChopLedger(), WaveNumber = Wave.WaveNumber };
        var response = ThriftServer.Instance.SendWithErrors(request);
        yield return response;
        if (response.Error is { } error)
        {
            // The pause menu must neither stay open nor open again: it stops the clock that the way out of the battle needs.
            Controller.GameInProgress = false;
            if (Scene is { } scene)
            {
                scene.ClearModals();
                yield return scene.ShowGuildWarError(error);
            }
            // The server has ended the battle, so no further wave starts.
            while (true) yield return null;
        }
        Model.GuildWarMatchDetails!.SetWithResponse(response.Payload!);
        Analytics.Instance.GuildWarBattleWaveClear(Model, Battle);
    }

    public IEnumerator ReportRaidBossDamage(double damage, GemType? gemType)
    {
        var request = new RBBattleAttackRequest(Battle.MissionInstanceId) { DamageAsDouble = damage, ProofOfWork = ChopLedger() };
        if (gemType is not null) request.AttackType = gemType.GemTypeId;
        var response = ThriftServer.Instance.SendWithErrors(request);
        yield return response;
        if (response.Error is { } error)
        {
            Battle.MoveClock = 0;
            Scene?.ShowRaidBossError(error);
            yield break;
        }
        var answer = response.Payload!;
        Model.RaidBossObservable!.RaidBossDidChange(answer.RaidBoss, answer.Participants, null, null);
        var damages = answer.RaidBoss.CurrentTotalDamageAsDoublePerBattleByPlayer;
        Raid.CurrentBattleDamage = damages?.GetValueOrDefault(ProfileManager.Player?.BasicInfo?.GamerId ?? "") ?? 0;
        if (damage != 0) Analytics.Instance.RaidBossBattleAttack(answer.RaidBoss, damage);
        Scene?.RememberPreviousAttack(answer);
    }

    /// <summary>Returns the ledger since the last report. The next part begins with the team's stats.</summary>
    private ProofOfWork ChopLedger()
    {
        var part = Battle.POWChop();
        foreach (var hero in Battle.TeamHeroes)
            foreach (var stat in (HeroStat[])[HeroStat.ATK, HeroStat.HP, HeroStat.RCV, HeroStat.RES]) Battle.POWEmitStat(stat, hero);
        return part;
    }
}
