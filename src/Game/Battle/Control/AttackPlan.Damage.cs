using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Converts the points of a turn to attacks, and selects the heroes for each enemy.</summary>
internal sealed partial class AttackPlan
{
    /// <summary>All subsets of the attackers are tried.</summary>
    private const int MostAttackers = 30;

    private double _lastTapTime = double.NegativeInfinity;

    /// <param name="enemy">Null for the damage without a specific target.</param>
    public GamerAttackData ComputeGamerAttackPoints(BattleTeamHero hero, BattleEnemy? enemy)
    {
        var attack = new GamerAttackData
        {
            Hero = hero,
            Enemy = enemy,
            Affinity = hero.AffinityId,
            AttackType = hero.TurnAttackType,
            IsCritical = hero.TurnAttackIsCritical,
            StartingHP = enemy?.CurrentHealthPoints ?? 0,
            GemsMultiplier = hero.TurnAttackPoints,
            MatchComboAttackMultiplier = Scoring.GetComboAttackMultiplier(Battle.TurnMatchComboCount),
            AffinityAttackMultiplier = enemy is null ? 1 : ConfigManager.Data.AffinityDamageMultiplierAgainst(hero.AffinityId, enemy.Enemy.AffinityId),
            BuffMultiplier = Math.Clamp(enemy?.Resistance ?? 1, 0, double.MaxValue) * Battle.PowerAttackMultiplier,
        };
        var defense = GetDefense(hero, enemy);
        var (flat, ignoreFlat) = ApplyHeroSkills(attack, ref defense);
        if (enemy is not null && enemy.Resistance != 1 && attack.FlyoffStyle is null) enemy.GetResistanceFlyoff(attack);

        attack.BlockedDamage = Math.Clamp(Math.Floor(defense) - ignoreFlat, 0, double.MaxValue);
        var points = hero.AttackPoints * hero.TurnAttackPoints;
        attack.AttackPoints = Math.Floor(points * attack.AffinityAttackMultiplier * attack.MatchComboAttackMultiplier * attack.BuffMultiplier)
            + flat - attack.BlockedDamage;
        var health = (enemy ?? Wave.Enemies[0]).CurrentHealthPoints;
        // The damage may be too small to change the health, given the precision of the number.
        if (health - attack.AttackPoints == health) attack.AttackPoints = 0;
        ApplyChipDamage(attack);
        attack.FlyoffPoints = attack.AttackPoints;
        if (enemy is { CurrentHealthPoints: <= 0 }) attack.AttackPoints = 0;
        return attack;
    }

    /// <summary>Returns the enemy's defence with armour on the board and the skills of enemies.</summary>
    private double GetDefense(BattleTeamHero hero, BattleEnemy? enemy)
    {
        var defense = (enemy?.WaveEnemy?.Defense ?? 0) * (BoardArmor() + 1);
        var skills = Battle.GetActiveEnemySkills();
        foreach (var skill in skills) defense += ((BattleEnemySkill)skill).GetDefenseFlat(hero, enemy);
        foreach (var skill in skills) defense *= ((BattleEnemySkill)skill).GetDefensePercent(hero, enemy);
        return defense;
    }

    /// <summary>Applies the multipliers of the team's skills.</summary>
    /// <returns>The additional damage, and the part of the defence that is ignored.</returns>
    private (int Flat, int IgnoreFlat) ApplyHeroSkills(GamerAttackData attack, ref double defense)
    {
        var (hero, enemy) = (attack.Hero!, attack.Enemy);
        var (flat, ignoreFlat) = (0, 0);
        var buff = attack.IsCritical ? BuffAttackType.Critical : BuffAttackType.Base;
        foreach (var skill in Battle.GetActiveHeroSkills())
        {
            var (attackPercent, attackFlat) = (skill.GetAttackPercent(hero, enemy, buff), skill.GetAttackFlat(hero, enemy, buff));
            var (ignoredPercent, ignoredFlat) = (skill.GetIgnorePercent(hero, enemy), skill.GetIgnoreFlat(hero, enemy));
            var affinityMultiplier = skill.GetAffinityMultiplier(hero, enemy);
            attack.BuffMultiplier *= attackPercent;
            attack.AffinityAttackMultiplier *= affinityMultiplier;
            defense *= ignoredPercent;
            flat += attackFlat;
            ignoreFlat += ignoredFlat;
            if (attackPercent != 1 || attackFlat != 0 || ignoredPercent != 1 || ignoredFlat != 0 || affinityMultiplier != 1) ChooseFlyoff(attack, skill);
        }
        return (flat, ignoreFlat);
    }

    /// <summary>Raises the damage to the minimum that every attack does.</summary>
    private static void ApplyChipDamage(GamerAttackData attack)
    {
        var chip = ConfigManager.Data.Settings.ChipDamage;
        if (attack.AttackPoints >= chip) return;
        attack.BlockedDamage += attack.AttackPoints + chip;
        attack.AttackPoints = chip;
        attack.IsBlocked = true;
    }

    /// <summary>Returns a preview of this turn's attacks, for the numbers on the heroes' cards.</summary>
    public Dictionary<BattleTeamHero, GamerAttackData> GetProxyAttacks()
    {
        var target = GameMode == MissionParentType.RaidBoss ? Wave.Enemies[0] : null;
        return Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: false).Where(static hero => hero.TurnShouldAttack)
            .ToDictionary(static hero => hero, hero => ComputeGamerAttackPoints(hero, target));
    }

    /// <summary>
    /// Selects heroes that kill the enemy and leave the most damage for others. If none can, selects those that do the most damage.
    /// The weakest hero attacks first.
    /// </summary>
    public List<BattleTeamHero> OptimizeAttack(OrderedMap<BattleTeamHero, Dictionary<BattleEnemy, GamerAttackData>> attacks, BattleEnemy enemy)
    {
        var heroes = attacks.Keys.ToArray();
        if (heroes.Length > MostAttackers) throw new InvalidOperationException("Implementation doesn't support more than 30 heroes attacking");
        Span<double> dealt = stackalloc double[heroes.Length];
        Span<double> elsewhere = stackalloc double[heroes.Length];
        for (var i = 0; i < heroes.Length; i++)
        {
            dealt[i] = attacks[heroes[i]][enemy].AttackPoints;
            foreach (var (other, attack) in attacks[heroes[i]])
                if (other != enemy) elsewhere[i] = Math.Max(elsewhere[i], Math.Min(attack.AttackPoints, other.AttackHealthPoints));
        }
        var (best, bestLeft, bestSpare) = (0u, double.MaxValue, 0.0);
        for (var mask = 1u; mask < 1u << heroes.Length; mask++)
        {
            var (left, spare) = (enemy.AttackHealthPoints, 0.0);
            for (var i = 0; i < heroes.Length; i++)
            {
                if ((mask & 1u << i) != 0) left -= dealt[i];
                else spare += elsewhere[i];
            }
            var isBetter = bestLeft > 0 ? left <= 0 || left < bestLeft || (left == bestLeft && spare > bestSpare) : left <= 0 && spare > bestSpare;
            if (isBetter) (best, bestLeft, bestSpare) = (mask, left, spare);
        }
        return [.. heroes.Where((_, i) => (best & 1u << i) != 0).OrderBy(hero => attacks[hero][enemy].AttackPoints)];
    }

    /// <summary>
    /// Distributes all heroes over the enemies so that they do the most damage together. Damage beyond an enemy's health doesn't count.
    /// Tries every distribution; the first of equal ones is chosen.
    /// </summary>
    public Dictionary<BattleTeamHero, BattleEnemy> MaximizeAttack(
        OrderedMap<BattleTeamHero, Dictionary<BattleEnemy, GamerAttackData>> attacks, List<BattleEnemy> enemies)
    {
        var (heroes, targets) = (attacks.Keys.ToArray(), new BattleEnemy[attacks.Count]);
        var (best, most) = (Array.Empty<BattleEnemy>(), -1.0);
        RecursiveMaximumDamage(heroes.Length - 1);
        return heroes.Zip(best).ToDictionary(static pair => pair.First, static pair => pair.Second);

        void RecursiveMaximumDamage(int hero)
        {
            if (hero >= 0)
            {
                foreach (var enemy in enemies)
                {
                    targets[hero] = enemy;
                    RecursiveMaximumDamage(hero - 1);
                }
            }
            else if (CalculateTeamAttack() is var damage && damage > most) (best, most) = ([.. targets], damage);
        }

        double CalculateTeamAttack() => heroes.Zip(targets, (hero, enemy) => attacks[hero][enemy]).GroupBy(static attack => attack.Enemy!)
            .Sum(static group => Math.Min(group.Key.AttackHealthPoints, group.Sum(static attack => attack.AttackPoints)));
    }

    public void PresimulateAttack(GamerAttackData attack) =>
        attack.Enemy!.AttackHealthPoints = Math.Min(attack.Enemy.AttackHealthPoints - attack.AttackPoints, attack.Enemy.MaxHealthPoints);

    public void PresimulateAttacks(List<GamerAttackData> attacks)
    {
        foreach (var attack in attacks) PresimulateAttack(attack);
    }

    /// <returns>Whether the target is dead now.</returns>
    public bool ApplyGamerAttackData(GamerAttackData attack)
    {
        var enemy = attack.Enemy!;
        if (attack.Hero is { } hero) Battle.POWEmitStat(HeroStat.ATK, hero);
        Battle.POWHeroAttack(attack);
        attack.StartingHP = enemy.CurrentHealthPoints;
        attack.Source?.SetTarget(enemy);
        Battle.POWEnemyHealthChange(enemy, attack.StartingHP, -attack.AttackPoints, attack.Source, attack.Hero);
        // Some enemies turn attacks into healing.
        enemy.CurrentHealthPoints = Math.Clamp(enemy.CurrentHealthPoints - attack.AttackPoints, 0, enemy.MaxHealthPoints);
        return enemy.CurrentHealthPoints <= 0;
    }

    public void ApplyGamerMultiAttackData(List<GamerAttackData> data)
    {
        foreach (var attack in data) ApplyGamerAttackData(attack);
    }

    /// <summary>Handles taps on the stage: one selects an enemy as the target, two show it closely.</summary>
    public void SelectTarget(Vector2 position, int clickCount)
    {
        if (Scene is { IsSkipButtonShown: true })
        {
            Controller.SkipToEnd();
            return;
        }
        if (GameMode is MissionParentType.RaidBoss or MissionParentType.GuildWar or MissionParentType.Practice || BattleView.Live() is not { } view) return;
        var isDouble = clickCount > 1 || Clock.RealTime - _lastTapTime < Controller.DoubleTapTime;
        _lastTapTime = Clock.RealTime;
        if (!Moves.IsWaitingForMatch || view.PickEnemy(position.X, position.Y) is not { } enemy) return;
        if (!isDouble || Battle.SelectedEnemy != enemy) view.SelectEnemy(enemy);
        if (isDouble) StartRoutineFast(EnemyTurn.FocusOnEnemy(view, enemy));
    }

    /// <summary>Armour tiles on the board increase the defence of all enemies.</summary>
    private double BoardArmor()
    {
        var armor = 0.0;
        if (Moves.MatchBoard is not { } board) return armor;
        foreach (var status in board.BoardStatus)
            if (status is { Status: TileStatus.Armor, TurnsRemaining: > 0, OwnerSkill: not null }) armor += status.Value;
        return armor;
    }

    private static void ChooseFlyoff(GamerAttackData attack, BattleHeroSkill skill)
    {
        foreach (var effect in skill.SkillDesc.SkillEffects ?? [])
        {
            if (effect.Type != SkillEffectType.FlyOff) continue;
            if (!string.IsNullOrEmpty(effect.FlyoffId)) attack.FlyoffStyle = effect.FlyoffId;
            else attack.Flyoff = string.IsNullOrEmpty(effect.Event) ? skill.Description : effect.Event;
        }
    }
}
