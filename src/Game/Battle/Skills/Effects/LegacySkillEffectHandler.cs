using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Maps each type of effect to its handler, and to whether views are notified before. A battle has two
/// tables: one for the skills of the player's side and one for those of enemies. <see cref="SkillEffectBindings"/> fills them.
/// </summary>
public sealed partial class LegacySkillEffectHandler
{
    private readonly Battle _battle;
    private readonly BattleController _controller;
    private readonly Dictionary<SkillEffectType, Binding> _handlers = [];

    /// <param name="ProxyEvent">Whether the effect's view event is raised before the handler runs.</param>
    private readonly record struct Binding(EffectHandler Handler, bool ProxyEvent);

    private LegacySkillEffectHandler(Battle battle, BoardRenderController boardController)
    {
        _battle = battle;
        _controller = BattleController.Instance.Live() ?? throw new InvalidOperationException("effects of skills need a battle controller");
        SkillEffectBindings.BindCommon(this, _controller, boardController);
    }

    /// <summary>The types that have a handler.</summary>
    public IReadOnlyCollection<SkillEffectType> BoundTypes => _handlers.Keys;

    public static LegacySkillEffectHandler CreateHeroSkillsHandler(Battle battle, BoardRenderController boardController)
    {
        var table = new LegacySkillEffectHandler(battle, boardController);
        SkillEffectBindings.BindHeroSkills(table, table._controller);
        return table;
    }

    public static LegacySkillEffectHandler CreateEnemySkillsHandler(Battle battle, BoardRenderController boardController)
    {
        var table = new LegacySkillEffectHandler(battle, boardController);
        SkillEffectBindings.BindEnemySkills(table, table._controller);
        return table;
    }

    /// <summary>Executes an effect. Unknown types have no effect. Returns null if it has finished immediately.</summary>
    public IEnumerator? ResolveEffect(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (!_handlers.TryGetValue(effect.Type, out var binding)) return null;
        return binding.ProxyEvent
            ? ResolveWithEvent(binding.Handler, component, skill, effect, resolveThese)
            : binding.Handler(component, skill, effect, resolveThese);
    }

    private IEnumerator ResolveWithEvent(EffectHandler handler, Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return _controller.SkillEvents.ProxyEvent(skill, effect, null);
        if (handler(component, skill, effect, resolveThese) is { } steps) yield return steps;
    }

    internal void Bind(SkillEffectType effect, EffectHandler func, bool proxyEvent)
    {
        if (!_handlers.TryAdd(effect, new(func, proxyEvent)))
            throw new InvalidOperationException($"Cannot multiply bind handler for skill effect type: {effect}");
    }

    /// <summary>The handler for effects that only notify views. Their rules are applied elsewhere: on activation, or where active skills are read.</summary>
    internal static IEnumerator? NoopHandler(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => null;
}
