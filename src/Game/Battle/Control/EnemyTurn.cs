using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Runs the enemies' turn, and applies the damage and healing by the board.</summary>
internal sealed partial class EnemyTurn(BattleController controller) : BattlePart(controller)
{
    /// <summary>Seconds between the attacks of two enemies.</summary>
    private const float EnemyAttackSpacing = 0.35f;

    /// <summary>The health values for the bars, in the order of the damage, independent of the length of attack animations.</summary>
    private readonly Queue<HealthChange> _healthChanges = new();

    private long _healthChangeCount;

    /// <summary>Notifies views of an attack, and of the team's health after it.</summary>
    public IEnumerator DispatchEnemyAttack(BattleEnemy enemy, double toHealth)
    {
        // A later event has already lowered the health further.
        var isOutdated = toHealth > Battle.CurrentTeamHealthPoints;
        if (!isOutdated) _healthChanges.Enqueue(new(toHealth));
        yield return NotifyObservers(observer => observer.EnemyAttack(enemy));
        if (!isOutdated) yield return NotifyTeamHealth(_healthChanges.Dequeue().Amount);
    }

    /// <summary>Applies the damage of gems and tiles to the team at the start of a turn.</summary>
    public IEnumerator TakeGemDamage(double damage, List<BoardGem> damageGems)
    {
        World.Log.Info($"Taking {damage} Gem Damage");
        Battle.ApplyTeamHealthChange(-damage, damageGems, null, null, null);
        yield return NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
        yield return NotifyObservers(observer => observer.EnemyAttacksComplete());
    }

    /// <summary>Applies the healing of enemies by gems and tiles.</summary>
    public IEnumerator GiveGemHeal(double heal, AbstractSkill? source)
    {
        var healed = Wave.Enemies.FindAll(static enemy => enemy.CurrentHealthPoints > 0);
        foreach (var enemy in healed)
        {
            Battle.POWEnemyHealthChange(enemy, enemy.CurrentHealthPoints, heal, source, null);
            enemy.CurrentHealthPoints = Math.Clamp(enemy.CurrentHealthPoints + heal, 0, enemy.MaxHealthPoints);
        }
        var info = new Dictionary<string, object?> { ["eventname"] = "Heal", ["enemies"] = healed };
        if (source is BattleEnemySkill enemySkill) yield return NotifyObservers(observer => observer.FXEnemySkillEvent(enemySkill, info));
        else if (source is BattleHeroSkill heroSkill) yield return NotifyObservers(observer => observer.FXSkillEvent(heroSkill, info));
    }

    public void POWGemTileStatus(IReadOnlyDictionary<GemStatus, int> gemEffects, IReadOnlyDictionary<TileStatus, int> tileEffects)
    {
        foreach (var (status, count) in gemEffects) Battle.POWGemStatusEffect(status, count);
        foreach (var (status, count) in tileEffects) Battle.POWTileStatusEffect(status, count);
    }

    /// <summary>Shows the team's health without waiting.</summary>
    public void AnimateTeamHealthUpdate(double targetHP) => StartRoutineFast(NotifyTeamHealth(targetHP));

    public IEnumerator NotifyTeamHealth(double health)
    {
        var order = ++_healthChangeCount;
        return NotifyObservers(observer => observer.TeamHealthChanged(health, order));
    }

    public IEnumerator EnemyAttackHandler()
    {
        if (Turns.IsMoveClockOver)
        {
            StateMachine.Send("modeTimeout");
            yield break;
        }
        var attackers = CountDown();
        var (charged, activatedEnemySkills, announcements) = (new List<BattleHeroSkill>(), new List<AbstractSkill>(), new List<Routine>());
        // Hero skills that trigger from here on are resolved after all attacks.
        if (attackers.Count > 0) Skills.TriggeredHeroSkills(SkillResolution.TriggerContext(SkillTriggerType.EnemyAttack));
        foreach (var attacker in attackers)
        {
            // The attacker's own reactions change only its later attacks.
            var damage = attacker.AttackPoints;
            var isMuted = attacker.GetActiveSkills().Exists(MutesAttack);
            if (!isMuted)
            {
                var reactions = TriggerSelfAttack(attacker, damage);
                yield return Skills.ResolveEnemySkills(reactions, true);
                isMuted = reactions.Exists(MutesAttack);
            }
            if (!isMuted) yield return Strike(attacker, damage, charged, activatedEnemySkills, announcements);
            yield return Wait.Seconds(EnemyAttackSpacing);
            attacker.TurnsUntilAttack = attacker.Enemy.Turn;
        }
        yield return WaitForAll(announcements);
        foreach (var skill in charged) StartRoutineFast(SkillTurns.NotifyTeamHeroSkillChargeChanged(skill));
        yield return Skills.ResolvePendingHeroSkills();
        yield return NotifyObservers(observer => observer.EnemyAttacksComplete());
        yield return Skills.ResolveEnemySkills(activatedEnemySkills, true);
        Endings.EndIfTeamDied();
    }

    /// <summary>Counts down the turns of all living enemies.</summary>
    /// <returns>Those that attack now.</returns>
    private List<BattleEnemy> CountDown()
    {
        var attackers = new List<BattleEnemy>();
        foreach (var enemy in Wave.Enemies)
        {
            if (enemy.CurrentHealthPoints <= 0) continue;
            if (enemy.TurnsUntilAttack == 1) attackers.Add(enemy);
            else enemy.TurnsUntilAttack--;
        }
        return attackers;
    }

    /// <summary>Triggers the skills that react to attacks of this enemy: its own, those that are bound to it, and the mission's.</summary>
    private List<AbstractSkill> TriggerSelfAttack(BattleEnemy attacker, double damage) =>
        Skills.EachEnemySkillByPriority((_, skill) => (skill.EnemyTarget == attacker || skill.EnemyTarget is { IsProxy: true })
            && skill.TryTrigger(SkillResolution.TriggerContext(EnemySkillTriggerType.SelfAttack, vs: attacker, lastDamage: damage)), allowDead: false);

    private IEnumerator Strike(
        BattleEnemy attacker, double initialDamage, List<BattleHeroSkill> charged, List<AbstractSkill> activatedEnemySkills, List<Routine> announcements)
    {
        var damage = initialDamage;
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true).ToList())
        {
            foreach (var skill in hero.Skills.ToArray())
            {
                using var context = Formulas.Push(skill);
                if (skill.ChargeOnDamage(Battle, attacker) && !charged.Contains(skill)) charged.Add(skill);
                skill.DamageReceived(Battle, attacker);
                if (skill.Activated) skill.MitigateDamage(ref damage, attacker);
            }
        }
        activatedEnemySkills.AddRange(Skills.TriggeredEnemySkills(SkillResolution.TriggerContext(EnemySkillTriggerType.PlayerDamaged, lastDamage: damage)));

        if (Battle.CurrentTeamShieldPoints > 0)
        {
            var blocked = Math.Min(Battle.CurrentTeamShieldPoints, damage);
            yield return NotifyObservers(observer => observer.ShieldBlock(blocked));
            Battle.CurrentTeamShieldPoints -= blocked;
            damage -= blocked;
        }
        if (TeamResistance is { } resistance) damage = Math.Round(resistance * damage);
        Battle.POWEnemyAttack(attacker, damage, initialDamage == 0 ? 1 : damage / initialDamage, null);
        Battle.ApplyTeamHealthChange(-damage, null, null, null, attacker);
        Launch(DispatchEnemyAttack(attacker, Battle.CurrentTeamHealthPoints), announcements);
    }

    /// <summary>
    /// The factor for damage to the team: the average of the heroes' resistances, weighted by their health. 1 means full damage.
    /// Null if all heroes are knocked out.
    /// </summary>
    public double? TeamResistance
    {
        get
        {
            var (weighted, total) = (0.0, 0.0);
            foreach (var hero in Battle.TeamHeroes)
            {
                if (hero.IsKOd) continue;
                weighted += hero.Resistance * hero.HealthPoints;
                total += hero.HealthPoints;
            }
            return total > 0 ? weighted / Math.Max(total, 1) : null;
        }
    }

    private static bool MutesAttack(AbstractSkill skill)
    {
        foreach (var effect in skill.BattleSkillEffects)
            if (effect.Type == SkillEffectType.MuteAttack) return true;
        return false;
    }
}
