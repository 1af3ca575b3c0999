using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Attacks that skills of the player's side make.</summary>
internal sealed partial class SkillActions
{
    /// <summary>The number of targets of attacks on all enemies: the maximum size of a wave.</summary>
    private const int MostTargets = 5;

    /// <summary>Attacks the selected enemy first, then others by health. Ends when all views and deaths have finished.</summary>
    public IEnumerator ApplySkillAttack(BattleController.SkillAttack attack)
    {
        var (skill, selected) = (attack.Skill, Battle.SelectedEnemy);
        var candidates = FindTargets(selected);
        if (candidates.Count == 0 || skill.LastTarget is { CurrentHealthPoints: <= 0 }) yield break;
        if (skill is { HasEnemyTarget: true, EnemyTarget: { } bound }) candidates = candidates.FindAll(enemy => enemy == bound);

        var hits = ChooseHits(attack, candidates.ConvertAll(enemy => ComputeHit(attack, enemy)), skill.HasEnemyTarget ? null : selected);
        if (GameMode == MissionParentType.RaidBoss)
        {
            yield return StrikeRaidBossUntilDead(hits);
            yield break;
        }
        var (routines, killWaits) = (new List<Routine>(), new Dictionary<BattleEnemy, List<Routine>>());
        foreach (var hit in hits)
        {
            var isDead = Attacks.ApplyGamerAttackData(hit);
            var hitRoutines = isDead ? killWaits[hit.Enemy!] = [] : routines;
            Launch(NotifyObservers(observer => observer.GamerSkillAttack(skill, hit)), hitRoutines);
        }

        var deadEnemies = candidates.FindAll(static enemy => enemy.CurrentHealthPoints <= 0);
        for (var i = deadEnemies.Count - 1; i >= 0; i--)
        {
            Launch(EnemyTurn.KillEnemyRoutine(deadEnemies[i], killWaits.GetValueOrDefault(deadEnemies[i]), null), routines);
            Battle.AddDefeatEnemy(deadEnemies[i].Enemy);
        }
        yield return WaitForAll(routines);
        if (deadEnemies.Count > 0 && !Skills.HasLivingEnemies && !Endings.IsLastWave)
            StartRoutineFast(NotifyObservers(observer => observer.OpenPortal()));
    }

    /// <summary>Sorts the selected enemy first, then by health and by attack.</summary>
    private List<BattleEnemy> FindTargets(BattleEnemy? selected) =>
    [
        .. from enemy in Battle.CurrentWave?.Enemies ?? []
           where enemy.CurrentHealthPoints > 0
           orderby enemy == selected descending, enemy.CurrentHealthPoints descending, enemy.AttackPoints / enemy.TurnsUntilAttack descending
           select enemy,
    ];

    private GamerAttackData ComputeHit(BattleController.SkillAttack attack, BattleEnemy enemy)
    {
        var hit = new GamerAttackData
        {
            Hero = attack.Hero,
            Enemy = enemy,
            StartingHP = enemy.CurrentHealthPoints,
            Affinity = attack.Hero.AttackAffinity,
            IsSkill = true,
            MatchComboAttackMultiplier = 1,
            GemsMultiplier = 1,
            AffinityAttackMultiplier = attack.Exact ? 1 : ConfigManager.Data.AffinityDamageMultiplierAgainst(attack.Hero.AffinityId, enemy.AffinityId),
            IgnoresAffinities = attack.Exact,
            BuffMultiplier = attack.Exact ? 1 : Math.Max(0, enemy.Resistance),
            Source = attack.Skill,
            Flyoff = attack.Flyoff,
            AttackPointsPoW = attack.EffectSnapshot,
            AttackCoefficient = attack.Type == BattleController.SkillAttackType.Health ? enemy.CurrentHealthPoints : attack.EffectCoefficient,
        };
        // Formulas read the target from the skill.
        attack.Skill.SetTarget(enemy);
        var amount = GetAmount(attack, enemy);
        if (attack.Exact) hit.AttackPoints = Math.Floor(amount);
        else
        {
            hit.BuffMultiplier *= Battle.PowerAttackMultiplier;
            if (attack.Pierce)
            {
                hit.IgnoresAffinities = hit.AffinityAttackMultiplier < 1;
                hit.AffinityAttackMultiplier = Math.Max(1, hit.AffinityAttackMultiplier);
                hit.AttackPoints = Math.Floor(amount * hit.BuffMultiplier * hit.AffinityAttackMultiplier);
            }
            else if (attack.Type != BattleController.SkillAttackType.Debuff) Defend(hit, amount, enemy.WaveEnemy?.Defense ?? 0);
            if (!Reaches(attack, enemy))
            {
                hit.BlockedDamage += hit.AttackPoints;
                hit.AttackPoints = 0;
                hit.BuffMultiplier = 0;
                hit.IsDefended = true;
            }
        }
        hit.FlyoffPoints = hit.AttackPoints;
        // The text of the skill would hide why a hit does no damage.
        if (hit is { Flyoff: not null, AttackPoints: > 0 }) hit.FlyoffStyle = GamerAttackData.OldFlyoff;
        return hit;
    }

    private static double GetAmount(BattleController.SkillAttack attack, BattleEnemy enemy) => attack.Type switch
    {
        BattleController.SkillAttackType.Expression => EvaluateFor(attack.Skill, attack.EffectAmount),
        BattleController.SkillAttackType.HeroAttack => attack.Flat ? attack.Amount : attack.Amount * attack.Hero.AttackPoints,
        BattleController.SkillAttackType.Health => attack.Amount * enemy.CurrentHealthPoints,
        BattleController.SkillAttackType.Gems => attack.Amount,
        _ => 0,
    };

    private static double EvaluateFor(BattleHeroSkill skill, Expression amount)
    {
        using (Formulas.Push(skill)) return amount.Evaluated;
    }

    /// <summary>Subtracts the defence from a hit. A minimum of damage always remains.</summary>
    private static void Defend(GamerAttackData hit, double amount, double defense)
    {
        var damage = Math.Floor(amount * hit.BuffMultiplier * hit.AffinityAttackMultiplier - defense);
        double least = ConfigManager.Data.Settings.ChipDamage;
        hit.IsBlocked = damage < least;
        hit.AttackPoints = hit.IsBlocked ? least : damage;
        hit.BlockedDamage = hit.IsBlocked ? defense + damage + least : defense;
    }

    private static bool Reaches(BattleController.SkillAttack attack, BattleEnemy enemy)
    {
        if (attack.LimitTargetAffinity != AffinityID.Any && attack.LimitTargetAffinity != enemy.Enemy.AffinityId) return false;
        if (!attack.Skill.CanApplyToEnemy(enemy)) return false;
        var type = attack.LimitTargetHeroType;
        return type == 0 || enemy.Enemy.HeroTypeIds.Contains(type) || enemy.Enemy.ConfigHero.HeroTypeIds.Contains(type);
    }

    private static List<GamerAttackData> ChooseHits(BattleController.SkillAttack attack, List<GamerAttackData> hits, BattleEnemy? first)
    {
        var left = attack.Single ? attack.Count : MostTargets;
        var chosen = new List<GamerAttackData>();
        if (first is { CurrentHealthPoints: > 0 } && hits.Find(hit => hit.Enemy == first) is { } onSelected)
        {
            hits.Remove(onSelected);
            chosen.Add(onSelected);
            left--;
        }
        chosen.AddRange(hits
            .Where(hit => attack.Skill.CanApplyToEnemy(hit.Enemy))
            .OrderByDescending(static hit => Math.Min(hit.AttackPoints, hit.Enemy!.CurrentHealthPoints))
            .Take(left));
        return chosen;
    }

    private IEnumerator StrikeRaidBossUntilDead(List<GamerAttackData> hits)
    {
        foreach (var hit in hits)
        {
            yield return StrikeRaidBossBySkill(hit);
            if (Model.RaidBoss is not { CurrentHealthAsDouble: <= 0 }) continue;
            yield return NotifyObservers(observer => observer.GamerAttackEnd());
            Raid.ExitRaidBoss();
            yield break;
        }
    }

    /// <summary>The server decides whether the boss dies.</summary>
    private IEnumerator StrikeRaidBossBySkill(GamerAttackData hit)
    {
        var boss = Model.RaidBoss!;
        var (attacks, health) = (boss.TotalAttacks, boss.CurrentHealthAsDouble);
        if (Attacks.ApplyGamerAttackData(hit)) hit.Enemy!.CurrentHealthPoints = 1;
        var report = StartRoutine(Raid.StartRaidBossDamage(hit.AttackPoints, null));
        yield return NotifyObservers(observer => observer.GamerSkillAttack(hit.Source!, hit));
        yield return report;
        var animation = StartRoutineFast(Raid.AnimateRaidBossDamage(hit.AttackPoints, attacks, health));
        if (animation is not null && (Turns.IsMoveClockOver || Model.RaidBoss is { CurrentHealthAsDouble: <= 0 })) yield return animation;
    }
}
