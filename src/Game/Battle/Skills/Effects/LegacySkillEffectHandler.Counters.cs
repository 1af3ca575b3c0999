using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counters: the turns until enemies attack, the team's shield, and the cooldown of the skill itself.</summary>
public sealed partial class LegacySkillEffectHandler
{
    internal IEnumerator TurnIncreaseMultiple(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        foreach (var enemy in Wave)
            if (skill.CanApplyToEnemy(enemy)) yield return IncreaseTurns(enemy, effect);
    }

    /// <summary>Delays the attack of the enemy that the skill has attacked last, or else of the selected one or the one with the most health.</summary>
    internal IEnumerator? TurnIncreaseSingle(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        var target = skill.LastTarget ?? (_battle.SelectedEnemy is { CurrentHealthPoints: > 0 } selected ? selected : null);
        if (target is null)
        {
            var most = 0.0;
            foreach (var enemy in Wave)
                if (enemy.CurrentHealthPoints > most && skill.CanApplyToEnemy(enemy)) (target, most) = (enemy, enemy.CurrentHealthPoints);
        }
        return target is null ? null : IncreaseTurns(target, effect);
    }

    internal IEnumerator? DefenseFlat(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        _battle.CurrentTeamShieldPoints += (long)effect.ExValue;
        return null;
    }

    internal IEnumerator? Cooldown(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        skill.Cooldown = effect.ExTurns;
        return null;
    }

    /// <summary>Returns a copy of the wave, since enemies may be added while views show the change.</summary>
    private List<BattleEnemy> Wave => [.. _battle.CurrentWave?.Enemies ?? []];

    private IEnumerator IncreaseTurns(BattleEnemy enemy, SkillEffect effect)
    {
        enemy.TurnsUntilAttack = (int)Math.Clamp(enemy.TurnsUntilAttack + (long)effect.ExValue, 1, int.MaxValue);
        return _controller.Turns.UpdateTurnCount(enemy);
    }
}
