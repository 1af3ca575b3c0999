using QV.Config;

namespace QV;

/// <summary>Handles an effect when its skill is activated. Most handlers queue it for the controller.</summary>
public delegate void SkillEffectImp(AbstractSkill skill, SkillEffect effect);
