using Vantorial.Engine;

namespace QV;

/// <summary>Plans which hero attacks which enemy, and in which order. The whole plan is made in one frame.</summary>
internal sealed partial class AttackPlan(BattleController controller) : BattlePart(controller)
{
    public List<BattleController.AttackSeq> PlanAttacks(List<BattleTeamHero> attackers, List<BattleEnemy> roster)
    {
        var steps = new List<BattleController.AttackSeq>();
        while (attackers is [{ TurnAttackAllEnemies: true } hero, ..] && PlanAttackOnAll(hero) is { } step)
        {
            attackers.RemoveAt(0);
            steps.Add(step);
        }

        var threats = roster.InThreatOrder();
        if (threats.Count == 0) return steps;
        var table = new OrderedMap<BattleTeamHero, Dictionary<BattleEnemy, GamerAttackData>>();
        foreach (var hero in attackers) table[hero] = threats.ToDictionary(static enemy => enemy, enemy => ComputeGamerAttackPoints(hero, enemy));

        if (Battle.SelectedEnemy is { AttackHealthPoints: > 0 } selected && threats.Contains(selected))
        {
            PlanAttackOn(selected);
            if (selected.AttackHealthPoints <= 0)
            {
                BattleView.Live()?.DeselectEnemies();
                Battle.SelectedEnemy = null;
            }
        }
        while (attackers.Count > 0) PlanAttackOn(threats.Count > 0 ? threats[0] : roster[0]);
        return steps;

        // Plans attacks until the target is dead. The remaining heroes attack the next one.
        void PlanAttackOn(BattleEnemy target)
        {
            foreach (var hero in OptimizeAttack(table, target))
            {
                var attack = table[hero][target];
                TriggerDamageDealtSkills(attack, Math.Min(attack.AttackPoints, target.AttackHealthPoints), _ => null);
                ApplyEnemyAttackEffects(attack, isAllEnemies: false, healing =>
                {
                    steps.Add(new([healing]));
                    PresimulateAttack(healing);
                });
                steps.Add(new([attack]));
                PresimulateAttack(attack);
                attackers.Remove(hero);
                table.Remove(hero);
                if (target.AttackHealthPoints > 0) continue;
                threats.Remove(target);
                return;
            }
        }
    }

    /// <returns>Null if no enemy is left for it.</returns>
    private BattleController.AttackSeq? PlanAttackOnAll(BattleTeamHero hero)
    {
        var (attacks, healings) = (new List<GamerAttackData>(), new List<GamerAttackData>());
        foreach (var enemy in Wave.Enemies)
        {
            if (enemy.AttackHealthPoints <= 0) continue;
            var attack = ComputeGamerAttackPoints(hero, enemy);
            attacks.Add(attack);
            ApplyEnemyAttackEffects(attack, isAllEnemies: true, healings.Add);
            TriggerDamageDealtSkills(attack, Math.Min(attack.AttackPoints, enemy.AttackHealthPoints), _ => null);
        }
        if (attacks.Count == 0) return null;
        attacks.AddRange(healings);
        PresimulateAttacks(attacks);
        return new(attacks);
    }
}

/// <summary>Sorts enemies by priority. The sort is stable, so that battles are reproducible.</summary>
internal static class EnemyOrders
{
    /// <summary>Sorts by the priority in the content, then by drops and health.</summary>
    public static List<BattleEnemy> InFocusOrder(this IEnumerable<BattleEnemy> enemies) =>
    [
        .. enemies
            .OrderByDescending(static enemy => enemy.Enemy.FocusPriority)
            .ThenByDescending(static enemy => enemy.WaveEnemy?.Rewards?.Count ?? 0)
            .ThenByDescending(static enemy => enemy.MaxHealthPoints)
            .ThenByDescending(static enemy => enemy.WaveEnemy?.Attack ?? 0)
            .ThenBy(static enemy => enemy.WaveEnemy?.Defense ?? 0),
    ];

    /// <summary>Sorts by remaining health, then by damage per turn.</summary>
    public static List<BattleEnemy> InThreatOrder(this IEnumerable<BattleEnemy> enemies) =>
    [
        .. enemies
            .OrderByDescending(static enemy => enemy.AttackHealthPoints)
            .ThenByDescending(static enemy => enemy.AttackPoints / enemy.TurnsUntilAttack),
    ];
}
