using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Carries out one effect of a skill. Returns null if it is done at once.</summary>
/// <param name="component">The battle controller, for routines that go on by themselves.</param>
/// <param name="resolveThese">Takes skills that have to be resolved because of the effect, such as those that it dispels.</param>
public delegate IEnumerator? EffectHandler(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese);
