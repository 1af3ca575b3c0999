/*
 * Starts an attack on a shared raid boss. RaidBosses.Need first checks that the player may fight,
 * then the team, scrolls and energy are settled, and only after that do the shared counters
 * change. The player's copy of the boss is made last, so it includes these changes.
 */
using QV.Config;
using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Takes the energy for an attack on a raid boss, and starts the battle. Invited players see the boss from now on.</summary>
public sealed class StartRaidBossBattle : Handler<RBBattleStartRequest, RBBattleStartResponse>
{
    public override RBBattleStartResponse Answer(RBBattleStartRequest ask, Player player)
    {
        var realm = player.Realm;
        var shared = RaidBosses.Need(player, ask.InstanceId);
        var (boss, config) = (shared.Boss, shared.Boss.ConfigRaidBoss!);
        // The activity's energy and costs apply only if the boss's config names no energy.
        var (energy, cost, powerCost) = string.IsNullOrEmpty(config.BattleEnergyId) && boss.RaidBossActivity is { } activity
            ? (activity.BattleEnergyId, activity.BattleEnergyCost, activity.PowerAttackEnergyCost)
            : (config.BattleEnergyId, config.BattleEnergyCost, config.PowerAttackEnergyCost);
        player.Battles.Enter(ask.GroupIndex, ask.TeamIndex, ask.ScrollIds, energy, ask.IsPowerAttack ? powerCost : cost);
        // Opening also closes any earlier battle, so it waits until the price is paid.
        var open = player.Battles.Open();
        open.RaidBoss = boss.Id;

        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        if (ask.IsPowerAttack) player.Count(QuestType.RaidBossAttackBoost, config.RaidBossId);

        boss.FirstStrikeGamer ??= player.Card;
        boss.TotalBattles++;
        boss.Revision++;
        // From the first battle on, the player takes one of the boss's limited places.
        shared.PartOf(player.Id)!.Battles++;
        (boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [])[player.Id] = 0;
        // Invited players have 0 battles and so take no place yet.
        if (boss.IsShareable)
            foreach (var friend in (ask.GamerIds ?? []).Where(id => player.Friends.ContainsKey(id) || realm.IsBot(id)).Select(realm.Find).OfType<Player>()) shared.Invite(friend);
        return new(open.InstanceId, shared.ShowTo(player)) { PowEvents = [.. Ledgers.Events], Participants = shared.Participants };
    }
}
