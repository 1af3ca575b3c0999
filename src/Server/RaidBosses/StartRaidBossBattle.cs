using QV.Config;
using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Takes the energy for an attack on a raid boss, and starts the battle. Invited players see the boss from now on.</summary>
public sealed class StartRaidBossBattle : Handler<RBBattleStartRequest, RBBattleStartResponse>
{
    public override RBBattleStartResponse Handle(RBBattleStartRequest request, Player player)
    {
        var shared = RaidBosses.Require(player, request.InstanceId);
        var (boss, config) = (shared.Boss, shared.Boss.ConfigRaidBoss!);
        player.Battles.Enter(request.GroupIndex, request.TeamIndex, request.ScrollIds, boss, config.DerivedAttackCurrencyId, request.IsPowerAttack ? config.DerivedPowerAttackCost : config.DerivedNormalAttackCost);
        var open = player.Battles.Open();
        open.RaidBoss = boss.Id;

        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        if (request.IsPowerAttack) player.Count(QuestType.RaidBossAttackBoost, config.RaidBossId);

        boss.FirstStrikeGamer ??= player.Card;
        boss.TotalBattles++;
        boss.Revision++;
        shared.FindParticipant(player.Id)!.Battles++;
        (boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [])[player.Id] = 0;
        shared.Rally(player, request.GamerIds ?? []);
        return new(open.InstanceId, shared.CopyTo(player)) { PowEvents = [.. Ledgers.Events], Participants = shared.Participants };
    }
}
