using QV.Config;
using QV.Profile;
using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Takes the energy for an attack on a raid boss, and starts the battle. Invited players see the boss from now on.</summary>
public sealed class StartRaidBossBattle : Handler<RBBattleStartRequest, RBBattleStartResponse>
{
    public override RBBattleStartResponse Handle(RBBattleStartRequest request, Player player)
    {
        var shared = RaidBosses.Require(player, request.InstanceId);
        var (boss, config) = (shared.Boss, shared.Boss.ConfigRaidBoss!);
        var cost = request.IsPowerAttack ? config.DerivedPowerAttackCost : config.DerivedNormalAttackCost;
        player.Battles.Enter(request.GroupIndex, request.TeamIndex, request.ScrollIds, boss, config.DerivedAttackCurrencyId, cost);
        var team = player.Profile.TeamGroups![request.GroupIndex].Teams[request.TeamIndex];
        if (config.IsMultiBoss) UseTeam(boss.Id, team, player);
        if (config.GuildOnly) player.Notes.GuildBossDays[config.RaidBossId] = DateOnly.FromDateTime(boss.SpawnTime.ToDateTime()).DayNumber;
        var open = player.Battles.Open();
        (open.RaidBoss, open.Strength) = (boss.Id, StrengthOf(team, request, player));
        if (request.IsPowerAttack) open.Strength *= config.DerivedPowerAttackDamageMultiplier;

        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);
        if (request.IsPowerAttack) player.Count(QuestType.RaidBossAttackBoost, config.RaidBossId);
        shared.CountBattle(player.Card);
        shared.Rally(player, request.GamerIds ?? []);
        return new(open.InstanceId, shared.CopyTo(player)) { PowEvents = [.. Ledgers.Events], Participants = shared.Participants };
    }

    private static double StrengthOf(Team team, RBBattleStartRequest request, Player player)
    {
        var scrolls = (request.ScrollIds ?? []).ConvertAll(id => player.Game.Config.Scrolls[id]);
        return RaidStrikes.StrengthOf(player.Game.Config, team.GetEquippedHeroes(player.Heroes), team.GetEquippedRelics(player.Relics), scrolls);
    }

    /// <summary>In a series, each hero and relic can be used only once, and the bosses come one after the other.</summary>
    /// <exception cref="Refusal">One of them was used already, or it isn't this boss's turn.</exception>
    private static void UseTeam(string bossId, Team team, Player player)
    {
        if (player.Profile.MultiBosses?.Find(group => group.RaidBosses.Contains(bossId)) is not { } group) return;
        if (group.RaidBosses.TakeWhile(id => id != bossId)
            .Any(id => player.Game.FindShared<SharedRaidBoss>(id)?.Boss.CurrentHealthAsDouble > 0))
            throw new Refusal("another boss of the series comes first");
        var blocked = player.Profile.MultiBossBlockedItems ??= [];
        if (!blocked.TryGetValue(group.Id, out var used)) blocked[group.Id] = used = new([], []);
        var (heroes, relics) = (team.HeroIds.Where(player.Heroes.ContainsKey).ToList(), team.RelicIds.Where(player.Relics.ContainsKey).ToList());
        if (heroes.Exists(used.HeroIds.Contains) || relics.Exists(used.RelicIds.Contains))
            throw new Refusal("a hero or relic of the team was used against this series already");
        used.HeroIds.UnionWith(heroes);
        used.RelicIds.UnionWith(relics);
    }
}
