using System.Collections.Frozen;
using QV.Config;

namespace QV;

/// <summary>Handles an effect when its skill is activated. Most handlers queue it for the controller.</summary>
public delegate void SkillEffectImp(AbstractSkill skill, SkillEffect effect);

/// <summary>Builds the table of one kind of skill. Every effect type has at most one handler.</summary>
internal sealed class SkillEffectMap
{
    private readonly Dictionary<SkillEffectType, SkillEffectImp> _handlers = [];

    public SkillEffectMap Bind(SkillEffectImp handler, params ReadOnlySpan<SkillEffectType> types)
    {
        foreach (var type in types)
            if (!_handlers.TryAdd(type, handler)) throw new InvalidOperationException($"Multiply defined handlers for {type}");
        return this;
    }

    public FrozenDictionary<SkillEffectType, SkillEffectImp> Build() => _handlers.ToFrozenDictionary();
}
