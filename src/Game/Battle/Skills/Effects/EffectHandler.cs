using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Executes one effect of a skill. Returns null if it has finished immediately.</summary>
/// <param name="component">The battle controller, which runs independent routines.</param>
/// <param name="resolveThese">Gets the skills that must be resolved because of the effect, such as dispelled ones.</param>
public delegate IEnumerator? EffectHandler(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese);
