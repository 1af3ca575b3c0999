using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles named events, creation of skills, texts and icons.</summary>
public sealed partial class LegacySkillEffectHandler
{
    /// <summary>The maximum size of a team, for icons on all heroes.</summary>
    private const int MostHeroes = 6;

    internal IEnumerator HeroSkillEvent(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (skill is not BattleHeroSkill heroSkill) yield break;
        yield return _controller.SkillEvents.HeroSkillEvent(heroSkill, effect);
        _controller.SkillEvents.TriggerByEvent(heroSkill.Owner.Skills.Where(other => other != skill && !other.Activated), effect.Event, resolveThese);
    }

    internal IEnumerator SubSkill(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        var subs = skill.CreateSubSkills(effect);
        // Process in reverse order, here and below.
        var uninitialized = subs.AsEnumerable().Reverse().Where(static sub => sub.Initialize()).ToList();
        if (uninitialized.Count > 0) yield return _controller.SkillTurns.InitializeSkills(uninitialized);
        for (var i = subs.Count - 1; i >= 0; i--)
        {
            if (_controller.SkillEvents.CreateSkillView(subs[i]) is { } view) yield return view;
            if (!subs[i].TryTrigger(new SkillTriggerContext(SkillTriggerType.OnInstance, Formulas))) subs.RemoveAt(i);
        }
        resolveThese.AddRange(subs);
    }

    /// <summary>The text is shown with the next damage of the skill.</summary>
    internal IEnumerator? FlyOff(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        skill.Flyoff = effect.Announce?.LocalizedValue ?? "";
        return null;
    }

    internal IEnumerator? PlaceIcon(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => effect.Type switch
    {
        SkillEffectType.HeroIcon => PlaceHeroIcons(skill, effect),
        SkillEffectType.EnemyIcon => PlaceEnemyIcons(skill, effect),
        SkillEffectType.BattleIcon or SkillEffectType.HealthIcon => _controller.SkillEvents.PlaceIcon(skill, effect, null, null),
        _ => null,
    };

    private IEnumerator PlaceHeroIcons(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.HasHeroTarget)
        {
            yield return _controller.SkillEvents.PlaceIcon(skill, effect, skill.HeroTarget, null);
            yield break;
        }
        int count = effect.ExCount;
        // A single icon stands for what the skill does to its owner.
        List<BattleTeamHero> heroes = count == 1 && skill is BattleHeroSkill { Owner: { IsProxy: false } owner }
            ? [owner]
            : _battle.GetHeroCandidatesForSkill(effect, skill, count > 0 ? count : MostHeroes, allowKO: false);
        foreach (var hero in heroes) yield return _controller.SkillEvents.PlaceIcon(skill, effect, hero, null);
    }

    private IEnumerator PlaceEnemyIcons(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.HasEnemyTarget)
        {
            yield return _controller.SkillEvents.PlaceIcon(skill, effect, null, skill.EnemyTarget);
            yield break;
        }
        foreach (var enemy in Wave)
            if (enemy.CurrentHealthPoints > 0 && skill.CanApplyToEnemy(enemy)) yield return _controller.SkillEvents.PlaceIcon(skill, effect, null, enemy);
    }
}
