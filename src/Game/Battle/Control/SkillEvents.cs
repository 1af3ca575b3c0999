using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Notifies the views of skill events. The dictionary contains the event's name ("eventname") and its targets ("heroes",
/// "enemies"). It may change between events, so views must not keep it.
/// </summary>
internal sealed partial class SkillEvents(BattleController controller) : BattlePart(controller)
{
    /// <summary>Raises the named event of a hero skill.</summary>
    internal IEnumerator HeroSkillEvent(BattleHeroSkill skill, SkillEffect effect) =>
        NotifyViews(skill, new()
        {
            ["eventname"] = effect.Event,
            ["heroes"] = ListOf(skill.HasHeroTarget ? skill.HeroTarget : skill.Owner),
            ["enemies"] = ListOf(skill.HasEnemyTarget ? skill.EnemyTarget : null),
        });

    /// <summary>Raises the named event of an enemy skill. The effect's value is the chance that it is skipped.</summary>
    internal IEnumerator EnemySkillEvent(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (skill is not BattleEnemySkill enemySkill || effect.Event == ConfigConstants.Activate) yield break;
        if (effect.Event == ConfigConstants.Deactivate)
        {
            yield return NotifyObservers(observer => observer.EnemyAttacksComplete());
            yield break;
        }
        float chance = effect.ExValue;
        if (chance < 0 || skill.RandomRoll(effect) <= chance) yield break;
        TriggerByEvent(enemySkill.Owner.Skills.Where(other => other != skill && !other.NeedsKill && (!other.Activated || other.MultiProc)),
            effect.Event, resolveThese);
        yield return NotifyViews(skill, new()
        {
            ["eventname"] = effect.Event,
            ["enemies"] = ListOf(skill.HasEnemyTarget ? skill.EnemyTarget : null),
            ["heroes"] = skill.HasHeroTarget ? ListOf(skill.HeroTarget) : Battle.TeamHeroes.ToList(),
        });
    }

    /// <summary>
    /// Offers a named event to those skills that wait for it. If they have weights, one of them is drawn by weight; otherwise
    /// all may trigger.
    /// </summary>
    internal void TriggerByEvent(IEnumerable<AbstractSkill> skills, string? eventName, List<AbstractSkill> triggered)
    {
        var (listeners, sum) = (new List<(AbstractSkill Skill, float Weight)>(), 0f);
        foreach (var skill in skills)
        {
            if (!skill.RespondsToEventTrigger(eventName ?? "", out var weight)) continue;
            listeners.Add((skill, weight));
            sum += weight;
        }
        if (sum != 0 && listeners.Count > 1)
        {
            var draw = Random.NextSingle() * sum;
            var drawn = listeners.FindIndex(listener => (draw -= listener.Weight) <= 0);
            listeners = [listeners[drawn < 0 ? ^1 : drawn]];
        }
        var context = SkillResolution.TriggerContext(SkillTriggerType.OnEvent);
        foreach (var (skill, _) in listeners)
            if (skill.TryTrigger(context)) triggered.Add(skill);
    }

    /// <summary>Notifies the views of an effect by the name of its type.</summary>
    /// <param name="infodict">Null for a new one.</param>
    public IEnumerator ProxyEvent(AbstractSkill skill, SkillEffect effect, Dictionary<string, object?>? infodict)
    {
        infodict ??= [];
        infodict["eventname"] = NameOf(effect.Type);
        infodict["proxy"] = true;
        infodict["heroes"] = ListOf(skill.HasHeroTarget ? skill.HeroTarget : (skill as BattleHeroSkill)?.Owner);
        infodict["enemies"] = ListOf(skill.HasEnemyTarget ? skill.EnemyTarget : (skill as BattleEnemySkill)?.Owner);
        return NotifyViews(skill, infodict);
    }

    /// <summary>Adds an icon to a hero, an enemy, the board or the health bar. The views choose its position.</summary>
    /// <param name="heroTarget">For skills that are not bound to a hero. Null for the owner.</param>
    /// <param name="enemyTarget">For skills of heroes that are not bound to an enemy.</param>
    internal IEnumerator PlaceIcon(AbstractSkill skill, SkillEffect effect, BattleTeamHero? heroTarget, BattleEnemy? enemyTarget)
    {
        if (Controller.SkillScreen is not { } screen) yield break;
        var hero = skill.HasHeroTarget ? skill.HeroTarget : heroTarget ?? (skill as BattleHeroSkill)?.Owner;
        var enemy = skill.HasEnemyTarget ? skill.EnemyTarget : (skill as BattleEnemySkill)?.Owner ?? enemyTarget;
        if (screen.FindIconContainer(effect, hero, enemy) is not { } container) yield break;
        var info = new Dictionary<string, object?>
        {
            ["eventname"] = NameOf(effect.Type),
            ["heroes"] = ListOf(hero),
            ["enemies"] = ListOf(enemy),
            ["Container"] = container,
            ["Alignment"] = (int)effect.Alignment,
            ["sprite"] = screen.FindPicture(string.IsNullOrEmpty(effect.Sprite) ? skill.GetIcon() : effect.SpriteAsset),
        };
        if (!string.IsNullOrEmpty(effect.ExprVar)) info["exprVar"] = effect.ExprVar;
        yield return NotifyViews(skill, info);
    }

    /// <summary>Places the icons of skills that were activated before their enemies entered the stage.</summary>
    public IEnumerator PlaceStatusIcons(BattleWave wave)
    {
        foreach (var skill in wave.Enemies.SelectMany(static enemy => enemy.GetAllSkills()).Where(static skill => skill.Activated).ToList())
            foreach (var effect in skill.BattleSkillEffects)
                if (effect.Type is SkillEffectType.BattleIcon or SkillEffectType.EnemyIcon) yield return PlaceIcon(skill, effect, null, null);
    }

    /// <summary>Ends active enemy skills of one type.</summary>
    internal IEnumerator DispelEnemySkills(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        int count = effect.ExCount;
        var info = new Dictionary<string, object?>
        {
            ["eventname"] = nameof(DispelEnemySkills),
            ["heroes"] = ListOf(skill.HasHeroTarget ? skill.HeroTarget : (skill as BattleHeroSkill)?.Owner),
        };
        // A positive count shows each of them, 0 none, and a negative one shows all at once.
        var left = count;
        foreach (var other in Battle.GetActiveEnemySkills().Cast<BattleEnemySkill>())
        {
            if (!LegacySkillEffectHandler.MayDispel(skill, other) || !LegacySkillEffectHandler.IsOfType(other, effect)) continue;
            if (count > 0) info["Icon"] = BattleView.Live()?.GetIconForEnemySkill(other);
            other.Dispel();
            resolveThese.Add(other);
            if (count <= 0) continue;
            info["enemy"] = other.Owner;
            yield return NotifyViews(skill, info);
            if (--left == 0) yield break;
        }
        if (count < 0) yield return NotifyViews(skill, info);
    }

    private IEnumerator NotifyViews(AbstractSkill skill, Dictionary<string, object?> info) => skill is BattleHeroSkill heroSkill
        ? NotifyObservers(observer => observer.FXSkillEvent(heroSkill, info))
        : NotifyObservers(observer => observer.FXEnemySkillEvent((BattleEnemySkill)skill, info));

    private static string NameOf(SkillEffectType type) => Enum.GetName(type) ?? "";

    private static List<T> ListOf<T>(T? one) where T : class => one is null ? [] : [one];
}
