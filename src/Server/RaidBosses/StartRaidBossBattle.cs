using QV.Config;
using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Takes the energy for an attack on a raid boss, and starts the battle. Invited players see the boss from now on.</summary>
public sealed class StartRaidBossBattle : Handler<RBBattleStartRequest, RBBattleStartResponse>
{
    public override RBBattleStartResponse Answer(RBBattleStartRequest ask, Player player)
    {
        var shared = RaidBosses.Need(player, ask.InstanceId);
        var (boss, config) = (shared.Boss, shared.Boss.ConfigRaidBoss!);
        player.Battles.Enter(ask.GroupIndex, ask.TeamIndex, ask.ScrollIds, config.DerivedAttackCurrencyId, ask.IsPowerAttack ? config.DerivedPowerAttackCost : config.DerivedNormalAttackCost);
        var open = player.Battles.Open();
        open.RaidBoss = boss.Id;

        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        if (ask.IsPowerAttack) player.Count(QuestType.RaidBossAttackBoost, config.RaidBossId);

        boss.FirstStrikeGamer ??= player.Card;
        boss.TotalBattles++;
        boss.Revision++;
        shared.PartOf(player.Id)!.Battles++;
        (boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [])[player.Id] = 0;
        shared.Rally(player, ask.GamerIds ?? []);
        return new(open.InstanceId, shared.ShowTo(player)) { PowEvents = [.. Ledgers.Events], Participants = shared.Participants };
    }
}
