using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Maps each type of effect to its handler, and to whether views are notified before. A battle has two
/// tables: one for the skills of the player's side and one for those of enemies. <see cref="SkillEffectTable"/> fills them.
/// </summary>
public sealed partial class LegacySkillEffectHandler
{
    private readonly Battle _battle;
    private readonly BattleController _controller;
    private readonly Dictionary<SkillEffectType, Binding> _handlers = [];

    /// <param name="ProxyEvent">Whether the effect's view event is raised before the handler runs.</param>
    private readonly record struct Binding(EffectHandler Handler, bool ProxyEvent);

    private LegacySkillEffectHandler(Battle battle, BoardRenderController boardController, bool forEnemies)
    {
        _battle = battle;
        _controller = BattleController.Instance.Live() ?? throw new InvalidOperationException("effects of skills need a battle controller");
        var handlers = new EffectHandlers(this, _controller, boardController);
        foreach (var row in SkillEffectTable.Rows)
        {
            var handler = ((forEnemies ? row.EnemyHandler : null) ?? row.Handler)(handlers);
            foreach (var type in row.Types) _handlers.Add(type, new(handler, ProxyEvent: !row.IsQuiet));
        }
    }

    /// <summary>The types that have a handler.</summary>
    public IReadOnlyCollection<SkillEffectType> BoundTypes => _handlers.Keys;

    public static LegacySkillEffectHandler CreateHeroSkillsHandler(Battle battle, BoardRenderController boardController) =>
        new(battle, boardController, forEnemies: false);

    public static LegacySkillEffectHandler CreateEnemySkillsHandler(Battle battle, BoardRenderController boardController) =>
        new(battle, boardController, forEnemies: true);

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

    /// <summary>The handler for effects that only notify views. Their rules are applied elsewhere: on activation, or where active skills are read.</summary>
    internal static IEnumerator? NoopHandler(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => null;
}
